#pragma once
#include "slot/kit/ClassicInformation.h"

namespace tessarine {

// A bar that shows the machine's title between its messages, instead of a prompt.
class TitleInformation : public ClassicInformation {
 public:
  enum class State { Off, Welcome, Title };

  void created() override;
  void shown() override;
  void step() override;
  void HideAll() override;
  void Welcome() override;
  void PressSpin() override { TitleInfo(); }
  void SpinStarts() override;
  void TitleInfo();
  void ChangeInfoAnimator(State state);

  float welcome = 6.1f;  // seconds until the title follows
  engine::Ref<engine::Animator> ani;
  State state = State::Off;
  engine::Ref<engine::Mask> mask;
  bool maskCheck = false;  // a popup covers the bar

 private:
  void animate();
};

}  // namespace tessarine
