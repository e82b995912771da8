#pragma once
#include "slot/kit/Look.h"

namespace tessarine {

// The sign above the table.
class S015NeonsignEffect : public Look {
 public:
  enum class State { None, BonusWin, Pickgame, PickWin, Win, FreeSpin, FreeWin, JackpotSymbol, BigWin };
  S015NeonsignEffect();
};

}  // namespace tessarine
