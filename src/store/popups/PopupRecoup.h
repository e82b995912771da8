#pragma once
#include "protocol/BonusMessages.h"
#include "shell/ProcPopup.h"

namespace tessarine {

// "Recoup": who leaves a machine after losses may buy them back, and then stays.
class PopupRecoup {
 public:
  static void Set(const WebRecoup::Response& offers);
  static ProcPopup::Done Init();
};

}  // namespace tessarine
