#pragma once
#include "engine/Static.h"

#include "slot/WinType.h"

namespace tessarine {

// From which multiple of the line bet a win is big, on the current machine. The class of a round is
// always the server's, never derived from the amount.
class WinRange {
 public:
  static inline engine::Static<int> Win{0}, BigWin{0}, SuperBigWin{0};
  static void Set(int noWin, int win, int bigWin, int superBigWin);
  static WinType CheckWin(int dividend);
  static int GetWinDividend(WinType type);  // the class's lower bound
};

}  // namespace tessarine
