#pragma once
#include "shell/ProcPopup.h"

namespace tessarine {

// What the player's VIP level grants, and on a second page what all levels do.
class PopupVipInfo {
 public:
  // What follows; after any other number nothing does.
  static constexpr int ToStore = 0, ToProfile = 1, ToVipUpdate = 2, ToStoreFromAllin = 3;
  static ProcPopup::Done Init(int go_close);
};

}  // namespace tessarine
