#pragma once
#include "slot/kit/Look.h"

namespace tessarine {

// The sign above the reels.
class S001NeonsignEffect : public Look {
 public:
  enum class States {
    None,
    BonusSymbol,
    BonusSymbolWin,
    FreeSymbol,
    FreeSymbolWin,
    Win,
    BonusSpin,
    FreeSpin,
    BigWin
  };
  S001NeonsignEffect();
};

}  // namespace tessarine
