#pragma once
#include "shell/ProcPopup.h"

namespace tessarine {

// What Jackpot Rush is, on three pages.
class PopupJrInfo {
 public:
  static ProcPopup::Done Init();
};

}  // namespace tessarine
