#pragma once
#include "shell/ProcPopup.h"

namespace tessarine {

// What the player's VIP level grants, and on a second page what all levels do.
class PopupVipInfo {
 public:
  enum { ToStore, ToProfile, ToVipUpdate, ToStoreFromAllin };  // what follows; any other number: nothing
  static ProcPopup::Done Init(int go_close);
};

}  // namespace tessarine
