/*
 * Lists the looks of the neon sign from which reels and round choose.
 */
#pragma once
#include "slot/kit/Look.h"

namespace tessarine {

class S013NeonsignEffect : public Look {
 public:
  enum class States {
    None,
    FreeSymbol,
    FreeSymbolWin,
    AngryFree,
    Win,
    FreeWin,
    FreeSpin,
    JackpotSymbol,
    BigWin
  };
  S013NeonsignEffect();
};

}  // namespace tessarine
