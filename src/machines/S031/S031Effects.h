/*
 * Declares the states that a reel's frame and the neon sign can show; their constructors attach
 * flags to each.
 */
#pragma once
#include "slot/kit/Look.h"

namespace tessarine {

// Round a reel.
class S031ReelLineEffect : public Look {
 public:
  enum class EffectType { None, Bonus, Free, Rainbow };
  S031ReelLineEffect();
};

class S031NeonsignEffect : public Look {
 public:
  enum class States { None, Win, Bonus, BonusWin, BonusSpin, Free, FreeWin, FreeSpin, BigWin };
  S031NeonsignEffect();
};

}  // namespace tessarine
