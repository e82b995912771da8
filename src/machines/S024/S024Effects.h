#pragma once
#include "slot/kit/Look.h"

namespace tessarine {

// The sign above the reels.
class S024NeonsignEffect : public Look {
 public:
  enum class States { None, SpecialSymbol, SpecialSymbolWin, FreeSelect, FreeSpin, Win, BigWin };
  S024NeonsignEffect();
};

// The light round a reel: while purses or coins may come, and once they have.
class S024ReelLineEffect : public Look {
 public:
  enum class EffectType { None, FreeGameRainbow, FreeGameOn, JackpotRainbow, JackpotOn };
  S024ReelLineEffect();
};

}  // namespace tessarine
