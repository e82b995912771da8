#pragma once
#include "shell/ProcPopup.h"

namespace tessarine {

// Offers a video for free coins.
class PopupFreeCoin {
 public:
  static ProcPopup::Done Init(int type_ad);  // Def::Ad
};

}  // namespace tessarine
