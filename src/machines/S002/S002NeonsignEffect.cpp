#include "machines/S002/S002NeonsignEffect.h"

#include "engine/Class.h"

namespace tessarine {

S002NeonsignEffect::S002NeonsignEffect()
    : Look({{State::None, ClearsAll},
            {State::FreeSymbol, Adds, 0, "IsFreeSymbol"},
            {State::FreeSymbolWin, Adds, 0, "IsFreeSymbolWin"},
            {State::JackpotSymbol, ClearsAll, 1, "IsJackpotSymbol"},
            {State::Win, Adds, 0, "IsWin"},
            {State::FreeSpin, ClearsAll, 0, "IsFreeSpin"},
            {State::FreeWin, Adds, 0, "IsFreeWin"},
            {State::BigWinOrJackpotWin, ClearsAll, 1, "IsBigWinOrJackpotWin"}}) {}

static const engine::Class<S002NeonsignEffect, Look> declared("S002NeonsignEffect");

}  // namespace tessarine
