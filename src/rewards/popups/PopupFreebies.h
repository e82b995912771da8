#pragma once
#include "shell/ProcPopup.h"

namespace tessarine {

// The gift post of the game's page: who shares it is given coins.
class PopupFreebies {
 public:
  static ProcPopup::Done Init();
};

}  // namespace tessarine
