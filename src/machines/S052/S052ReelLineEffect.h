#pragma once
#include "slot/kit/Look.h"

namespace tessarine {

// The frame round a reel, which shines while something may come on it.
class S052ReelLineEffect : public Look {
 public:
  enum class EffectType { None, Rainbow };
  S052ReelLineEffect() : Look({{EffectType::None, {}}, {EffectType::Rainbow, on("IsRainbow")}}, ClearsAll) {}
};

}  // namespace tessarine
