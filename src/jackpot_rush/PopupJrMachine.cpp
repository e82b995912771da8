#include "jackpot_rush/PopupJrMachine.h"

namespace tessarine {

ProcPopup::Done PopupJrMachine::Init() {
  return [] { return true; };
}

}  // namespace tessarine
