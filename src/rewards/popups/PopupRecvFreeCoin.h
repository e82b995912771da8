#pragma once
#include "rewards/WaitingCoins.h"
#include "shell/ProcPopup.h"

namespace tessarine {

// Counts the coins of a video up, once more when they are multiplied, and pays them.
class PopupRecvFreeCoin {
 public:
  static ProcPopup::Done Init(WaitingCoins coins, int multiple);
};

}  // namespace tessarine
