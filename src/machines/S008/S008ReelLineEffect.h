#pragma once
#include "slot/kit/Look.h"

namespace tessarine {

// The frame of light around a reel.
class S008ReelLineEffect : public Look {
 public:
  enum class EffectType { None, Rainbow, Blue, JackpotSymbol };
  S008ReelLineEffect();
};

}  // namespace tessarine
