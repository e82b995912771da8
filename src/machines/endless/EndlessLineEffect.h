#pragma once
#include "slot/kit/Look.h"

namespace tessarine {

// The frame round a reel. In free games another light lies on the reel, whatever the frame shows.
class EndlessLineEffect : public Look {
 public:
  enum class EffectType { None, Landed = None, HoldEffect, NormalWin, BigWin, Spin, Rainbow, FreeOpen };
  EndlessLineEffect();
  void Show(StateValue effect) override;
};

}  // namespace tessarine
