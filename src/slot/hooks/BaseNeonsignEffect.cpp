/*
 * Hands Look a table that ties each State to the setting it turns on; None has none. Two names
 * differ from their states: PickGame uses IsBonusSymbol and PickSelect uses IsBonusSymbolWin.
 */
#include "slot/hooks/BaseNeonsignEffect.h"

#include "engine/Class.h"

namespace tessarine {

BaseNeonsignEffect::BaseNeonsignEffect()
    : Look({{State::None, {}},
            {State::FreeSymbol, on("IsFreeSymbol"), Adds},
            {State::FreeSymbolWin, on("IsFreeSymbolWin"), Adds},
            {State::JackpotSymbol, on("IsJackpotSymbol", 1)},
            {State::Win, on("IsWin")},
            {State::PickGame, on("IsBonusSymbol")},
            {State::PickSelect, on("IsBonusSymbolWin")},
            {State::FreeSpin, on("IsFreeSpin")},
            {State::FreeWin, on("IsFreeWin"), Adds},
            {State::BigWinOrJackpotWin, on("IsBigWinOrJackpotWin", 1)}},
           ClearsAll) {}

static const engine::Class<BaseNeonsignEffect, Look> declared("BaseNeonsignEffect");

}  // namespace tessarine
