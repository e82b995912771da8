#pragma once
#include "slot/kit/KitSlot.h"

namespace tessarine {

class S057UiAnimator_Intro;

// Wild Savanna: a herd that pays wherever it stands, and in free games takes in the other animals.
class S057 : public KitSlot {
 public:
  enum class States {
    None,
    Init,
    Intro,
    DelayAuto,
    AutoPlay,
    Spin,
    BigWin,
    FreeGamesResult,
    FreeGamesBigWin,
    ReadyPopup = 1000
  };
  S057() : KitSlot(data()) {}
  static const RoundData& data();

  void Init() override;
  void UpdateCredits() override;
  void OnSpinButtonDown() override;
  void OnClickBetButton() override;
  bool IsIntro() const { return EqualsState(States::Intro); }

  engine::Ref<S057UiAnimator_Intro> ani_mode_intro;

 protected:
  void play() override;
  void checkLevelUp() override;
  void showTotal() override;
};

}  // namespace tessarine
