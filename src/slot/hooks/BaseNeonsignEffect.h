#pragma once
#include "slot/kit/Look.h"

namespace tessarine {

// The sign above the reels of a hook-based machine.
class BaseNeonsignEffect : public Look {
 public:
  enum class State {
    None,
    FreeSymbol,
    FreeSymbolWin,
    JackpotSymbol,
    Win,
    PickGame,
    PickSelect,
    FreeSpin,
    FreeWin,
    BigWinOrJackpotWin
  };
  BaseNeonsignEffect();
};

}  // namespace tessarine
