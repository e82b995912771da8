#pragma once
#include "engine/Animation.h"

namespace tessarine {

// The banner round the jackpot. It counts the jackpot symbols that have landed.
class S007JackpotEffect : public engine::Component {
 public:
  void Spin();  // the jackpot has changed
  void ShowJackpot(int symbolCount);
  void WinJackpot();
  void End();

  void OnSpinEnd();  // for clips of the banner

  engine::Ref<engine::Animator> animator;
};

}  // namespace tessarine
