#include "jackpot_rush/PopupJrInfo.h"

namespace tessarine {

ProcPopup::Done PopupJrInfo::Init() {
  return [] { return true; };
}

}  // namespace tessarine
