/*
 * Names the states of the neon sign; their looks are set in the constructor's table.
 */
#pragma once
#include "slot/kit/Look.h"

namespace tessarine {

class S016NeonsignEffect : public Look {
 public:
  enum class States {
    None,
    FreeSymbol,
    FreeSymbolWin,
    Win,
    FreeWin,
    FreeSpin,
    FreeGameWin,
    JackpotSymbol,
    BigWin
  };
  S016NeonsignEffect();
};

}  // namespace tessarine
