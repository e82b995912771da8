/*
 * Keeps three limits and looks them up by win type. Each limit is stored under the name of the
 * class below it: after Set(0, 10, 25, 50), BigWin gives 10, SuperBigWin 25, MegaBigWin 50 and
 * other types 0.
 */
#include "slot/WinRange.h"

#include "slot/SpinInfo.h"

namespace tessarine {

void WinRange::Set(int, int win, int bigWin, int superBigWin) {
  Win = win;
  BigWin = bigWin;
  SuperBigWin = superBigWin;
}

WinType WinRange::CheckWin(int) {
  return SpinInfo::GetSpinWinType();
}

int WinRange::GetWinDividend(WinType type) {
  switch (type) {
    case WinType::BigWin:
      return *Win;
    case WinType::SuperBigWin:
      return *BigWin;
    case WinType::MegaBigWin:
      return *SuperBigWin;
    default:
      return 0;
  }
}

}  // namespace tessarine
