#pragma once
#include "slot/kit/Look.h"

namespace tessarine {

// The frame round a reel of a classic machine. A template shows what it has flags for; a machine adds what
// only its frames do.
class ReelLineEffect : public Look {
 public:
  enum class EffectType { None, Landed = None, Hold, HoldEffect, NormalWin, BigWin, Spin, Rainbow, Jackpot };
  explicit ReelLineEffect(std::vector<Row> own = {});
};

}  // namespace tessarine
