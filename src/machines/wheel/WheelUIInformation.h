#pragma once
#include "slot/UIInformation.h"

namespace tessarine {

class WheelUIFreeSpin;

// The ticker. The panel counts the free spins with it.
class WheelUIInformation : public UIInformation {
 public:
  WheelUIInformation() { totalLength = 15; }
  void WheelActivated() { line(aniBlinkText, textBlink, 3, "Wheel Activated"); }
  void SpinTheWheel() { line(aniBlinkText, textBlink, 3, "SPIN THE WHEEL"); }

  engine::Ref<WheelUIFreeSpin> uiFreeSpin;

 protected:
  void showFreeCount(int count) override;
};

}  // namespace tessarine
