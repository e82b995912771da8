#pragma once
#include "slot/UIInformation.h"
#include "slot/kit/CountUp.h"

namespace tessarine {

class S016Animator;

// The ticker. The father's counter shows each number of free games with it.
class S016UIInformation : public UIInformation {
 public:
  S016UIInformation() { totalLength = 9; }

  void HideAll() override;
  void Pick();
  void DadAttack();
  void WheelActivated();
  void SpinTheWheel();
  void FreeWin(std::uint64_t win, float duration, const std::string& countingSound);
  using UIInformation::FreeWin;
  void FreeSpinResult(std::uint64_t win);  // counts up, and doubles with a booster
  void CopyMultiLineText(engine::Text& win, engine::Text& freecount);

  engine::Ref<S016Animator> uiAnimator;
  engine::Ref<engine::Animator> ani_multiply;

 protected:
  void showFreeCount(int count) override;

 private:
  CountUp total_{*this};
};

}  // namespace tessarine
