#pragma once
#include <functional>
#include <vector>

#include "engine/Animation.h"
#include "engine/Draw.h"

#include "slot/hooks/BaseSlot.h"

namespace tessarine {

// A cabaret: its symbols are cards, which are thrown off the reels and dealt anew when free games are won.
// There lights run over the girls until it is known where a wild comes.
class CardSlot : public BaseSlot {
 public:
  using BaseSlot::BaseSlot;
  void OnSlotSpinStart() override;
  void OnSlotWinFreeSpin() override;
  void OnSlotResultFreeSpin() override;
  void OnShowNormalWin(std::uint64_t price) override;
  void OnCloseWinPopup() override;

  void HideGirl(int reel);  // with whom the reel has turned wild

  std::vector<engine::Ref<engine::Object>> GirlGlow, GirlImage, GirlEffect;  // by reel
  engine::Ref<engine::Animator> FreeGameAnimation, JackpotAnimation;
  engine::Ref<engine::Text> freeGamePrice;  // what free games have won
  engine::Ref<engine::Object> FreeGameBG;

 protected:
  void later(float seconds, std::function<void()> what);
  void ShowWildGirl();         // on the reels that will land with a wild
  void HideGirls();            // and end the lights' run
  virtual void showTotal() {}  // of free games, as the last clip begins
  void failReels() override;

 private:
  template <class F>
  void eachReel(F&& visit) const;
  void letCardsFly(bool fly);
  void EndGirlSuffle();
  engine::Routine SuffleRoutine();

  engine::RoutineHandle suffle_;
};

}  // namespace tessarine
