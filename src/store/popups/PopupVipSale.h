#pragma once
#include "shell/ProcPopup.h"

namespace tessarine {

// One product for VIP players only, at about the highest price that the player has paid.
class PopupVipSale {
 public:
  static ProcPopup::Done Init();
};

}  // namespace tessarine
