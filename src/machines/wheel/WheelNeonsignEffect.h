#pragma once
#include "slot/kit/Look.h"

namespace tessarine {

// The sign above the reels.
class WheelNeonsignEffect : public Look {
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
  WheelNeonsignEffect();
};

}  // namespace tessarine
