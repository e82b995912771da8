#pragma once
#include "slot/kit/Look.h"

namespace tessarine {

// The frame of light around a reel. During free spins it runs on between other lights.
class WheelReelLineEffect : public Look {
 public:
  enum class EffectType { None, FreeGames, BonusGames, RunFreeGames, Rainbow };
  WheelReelLineEffect();
  void started() override { HideAll(); }
  void Show(StateValue effect) override;
};

}  // namespace tessarine
