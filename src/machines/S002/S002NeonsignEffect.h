#pragma once
#include "slot/kit/Look.h"

namespace tessarine {

// The sign above the reels.
class S002NeonsignEffect : public Look {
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
  S002NeonsignEffect();
};

}  // namespace tessarine
