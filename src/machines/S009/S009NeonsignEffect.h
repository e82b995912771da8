#pragma once
#include "slot/kit/Look.h"

namespace tessarine {

// The sign above the street.
class S009NeonsignEffect : public Look {
 public:
  enum class State { None, BonusNormal, BonusWin, Move, Win, FreeSpin, JackpotSymbol, BigWinOrJackpotWin };
  S009NeonsignEffect();
};

}  // namespace tessarine
