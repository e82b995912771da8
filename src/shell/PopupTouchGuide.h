#pragma once
#include "shell/ProcPopup.h"

namespace tessarine {

// Shows once how a held finger spins.
class PopupTouchGuide {
 public:
  static ProcPopup::Done Init();
};

}  // namespace tessarine
