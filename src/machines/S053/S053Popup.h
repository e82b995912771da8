#pragma once
#include <cstdint>

#include "machines/S053/S053ReelMachine.h"
#include "slot/kit/CountUp.h"

namespace tessarine {

// The board of the free games: how many are left and what they have won. And the popups that begin them, and
// their first respin: the reels wait until these are over.
class S053Popup : public engine::Component {
 public:
  void created() override;
  void step() override;

  void InitFreeGame();
  void ShowFreeCount(int freeCount);
  void ShowFreeCountSpin(bool on);
  void ShowFreePopup();
  void ShowReSpinPopup();
  void ShowWinFreeBoard(bool on);
  void UpdateFreeSpinResultMoney(std::uint64_t totalWinChip);
  void ShowFreeTotalWin(std::uint64_t totalWinChip);  // at their end; a booster doubles it
  void FreeWinSkip();

  // For clips and buttons: what the reels go on with.
  void ChangeReelMachineState(S053ReelMachine::States state);
  void OnClickPopupSkip(S053ReelMachine::States state);

  engine::Ref<engine::Animator> freeBoard_ani, freeCount_ani, ani_multiply;
  engine::Ref<engine::Text> freeGame_text, FreeTotalWin_Text;
  engine::Ref<S053ReelMachine> reelMachine;

 private:
  void open(const std::string& popup);

  engine::Ref<engine::Animator> ani;
  bool isOpen_ = false;  // the reels wait
  CountUp total_{*this};
  std::uint64_t shownTotal_ = 0;
  int oldFreeCount = 0, freeCount = 0, tempcount = 0;  // shown, counted to, shown meanwhile
  float countTimer_ = 0;
};

}  // namespace tessarine
