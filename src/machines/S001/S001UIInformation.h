#pragma once
#include "slot/UIInformation.h"

namespace tessarine {

class S001UIFreeSpin;

// The ticker. All its messages stand in one place, and the panel counts the free spins with it.
class S001UIInformation : public UIInformation {
 public:
  S001UIInformation() {
    totalLength = 15;
    isStill = true;
  }
  void WheelActivated() { singleLine("Wheel Activated", 3); }
  void SpinTheWheel() { singleLine("SPIN THE WHEEL", 3); }

  engine::Ref<S001UIFreeSpin> uiFreeSpin;

 protected:
  void showFreeCount(int count) override;
};

}  // namespace tessarine
