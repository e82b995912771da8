#pragma once
#include "slot/kit/Look.h"

namespace tessarine {

// The sign above the reels as most machines have it. A template shows what it has words for.
class NeonSign : public Look {
 public:
  enum class State {
    None,
    FreeSymbol,
    FreeSymbolWin,
    BonusSymbol,
    BonusSymbolWin,
    JackpotSymbol,
    Win,
    FreeSpin,
    FreeWin,
    BigWinOrJackpotWin
  };
  NeonSign();
};

}  // namespace tessarine
