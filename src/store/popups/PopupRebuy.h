#pragma once
#include "shell/ProcPopup.h"

namespace tessarine {

// "ReBuyBonus": for some hours after a purchase the store gives more coins.
class PopupRebuy {
 public:
  static ProcPopup::Done Init();
};

}  // namespace tessarine
