#pragma once
#include "shell/ProcPopup.h"

namespace tessarine {

// Coins that a change of the VIP rules brings, once.
class PopupVipUpdate {
 public:
  static ProcPopup::Done Init();
};

}  // namespace tessarine
