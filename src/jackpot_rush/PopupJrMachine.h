#pragma once
#include "shell/ProcPopup.h"

namespace tessarine {

// The rooms of the event's machine: the player picks one and enters it.
class PopupJrMachine {
 public:
  static ProcPopup::Done Init();
};

}  // namespace tessarine
