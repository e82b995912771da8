#pragma once
#include "shell/ProcPopup.h"

namespace tessarine {

// A new player level: its coins wait in info_game until they are collected here.
class PopupUserLvUp {
 public:
  static ProcPopup::Done Init();
};

}  // namespace tessarine
