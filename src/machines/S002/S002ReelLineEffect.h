#pragma once
#include "slot/kit/Look.h"

namespace tessarine {

// The frame of light around a reel.
class S002ReelLineEffect : public Look {
 public:
  enum class EffectType { None, Freegame, Jackpot, Rainbow };
  S002ReelLineEffect();
  void started() override { HideAll(); }
};

}  // namespace tessarine
