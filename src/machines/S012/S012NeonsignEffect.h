#pragma once
#include "slot/kit/Look.h"

namespace tessarine {

// The sign above the counter.
class S012NeonsignEffect : public Look {
 public:
  enum class State {
    None,
    FreeSymbol,
    FreeSymbolWin,
    JackpotSymbol,
    Win,
    FreeSpin,
    FreeWin,
    BigWinOrJackpotWin
  };
  S012NeonsignEffect();
};

}  // namespace tessarine
