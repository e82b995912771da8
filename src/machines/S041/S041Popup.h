#pragma once
#include <cstdint>

#include "slot/kit/CountUp.h"

namespace tessarine {

// What the features say over the boxes: free games won and left, respins, what the free games have brought.
// And the total that grows below the boxes meanwhile.
class S041Popup : public engine::Component {
 public:
  enum class PopupType { None, FreeSpin, Remaining, NormalWin, BonusWin, ReSpin };

  void created() override;
  void ShowPopup(PopupType type);
  void HideAll();
  void HideWinPopup(bool bonus);

  void ShowFreeSpinResult(std::uint64_t winChip);
  void StartShowWin();  // of the result, once its board stands: told by the clip
  void WinCountSkip();  // a tap on it

  void ShowFreeTotalWin(std::uint64_t totalWinChip);
  void FreeWinSkip();
  void SwapMachineBotton();  // to free games, or back

  engine::Ref<engine::Text> freeGame_text, Remaining_text, BonusWin_text, Win_Text, FreeTotalWin_Text;
  engine::Ref<engine::Animator> FreeGameSwap_ani, ani_multiply;

 private:
  engine::Ref<engine::Animator> ani;
  CountUp result_{*this}, total_{*this};
  std::uint64_t won_ = 0, shownTotal_ = 0;
  bool isCountDue_ = false;
};

}  // namespace tessarine
