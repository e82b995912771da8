#pragma once
#include "shell/ProcPopup.h"

namespace tessarine {

// Who can't pay for a spin is shown every way to play on: free coins, a lower bet, and three offers that
// suit what he has paid before.
class PopupAllinBonus {
 public:
  static ProcPopup::Done Init(bool is_dir);  // a notice slides through first
};

}  // namespace tessarine
