#pragma once
#include "shell/ProcPopup.h"

namespace tessarine {

// Coins for who has been away for some days.
class PopupWelcomeBack {
 public:
  static ProcPopup::Done Init();
};

}  // namespace tessarine
