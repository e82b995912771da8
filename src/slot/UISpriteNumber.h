#pragma once
#include "slot/UIImageNumber.h"

namespace tessarine {

// The same on the reels, where pictures are placed by their centres.
class UISpriteNumber : public UIImageNumber {
 protected:
  bool isCentredByMiddles() const override { return true; }
};

}  // namespace tessarine
