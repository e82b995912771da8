/*
 * Turns the BigWinType code into a WinType by shifting it into a table: -1 gives None, 3 gives
 * MegaBigWin, and codes outside that range give None.
 */
#include "slot/SpinInfo.h"

#include <array>

namespace tessarine {

WinType SpinInfo::GetSpinWinType() {
  static constexpr std::array BigWin{WinType::None, WinType::Win, WinType::BigWin, WinType::SuperBigWin,
                                     WinType::MegaBigWin};
  const int entry = *BigWinType + 1;
  return entry >= 0 && entry < static_cast<int>(BigWin.size()) ? BigWin[entry] : WinType::None;
}

}  // namespace tessarine
