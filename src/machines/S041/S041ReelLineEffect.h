#pragma once
#include "slot/kit/Look.h"

namespace tessarine {

// The light round a box.
class S041ReelLineEffect : public Look {
 public:
  enum class EffectType { None, Hold, Respin, Rainbow, Win };
  S041ReelLineEffect();
  void Show(StateValue effect) override;
};

}  // namespace tessarine
