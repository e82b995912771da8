#pragma once
#include "shell/ProcPopup.h"

namespace tessarine {

// A new VIP level: its coins wait in info_game until they are collected here.
class PopupVipLvUp {
 public:
  static ProcPopup::Done Init();
};

}  // namespace tessarine
