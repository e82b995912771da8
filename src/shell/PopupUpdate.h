#pragma once
#include "shell/ProcPopup.h"

namespace tessarine {

// A newer version is needed: its only way out leads to the store and ends the game.
class PopupUpdate {
 public:
  static ProcPopup::Done Init();

 private:
  static void showPage(engine::Object& popup, int page);
};

}  // namespace tessarine
