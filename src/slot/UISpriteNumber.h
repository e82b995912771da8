#pragma once
#include "slot/UIImageNumber.h"

namespace tessarine {

// The same on the reels, where pictures are placed by their centres.
class UISpriteNumber : public UIImageNumber {
 protected:
  int centredSigns(int signs) const override { return signs - 1; }
};

}  // namespace tessarine
