#pragma once
#include "slot/kit/Look.h"

namespace tessarine {

// The sign above the auction.
class S008NeonsignEffect : public Look {
 public:
  enum class State {
    None,
    BonusSymbol,
    BonusSymbolWin,
    JackpotSymbol,
    Win,
    FreeSpin,
    FreeSymbol,
    FreeWin,
    BigWinOrJackpotWin
  };
  S008NeonsignEffect();
};

}  // namespace tessarine
