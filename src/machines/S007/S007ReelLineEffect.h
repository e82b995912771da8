#pragma once
#include "slot/kit/Look.h"

namespace tessarine {

// The light round a reel.
class S007ReelLineEffect : public Look {
 public:
  enum class EffectType { None, Spin, Win, FreeSymbol, FreeSymbolWin, JackpotSymbol, Rainbow, Free, FreeWin };
  S007ReelLineEffect();
  void HideFreeSpin();  // what one free game has lit, not that they run
};

}  // namespace tessarine
