/*
 * Ties the states of the sign to named switches and registers the class by name. None,
 * JackpotSymbol, FreeSpin and BigWinOrJackpotWin are marked ClearsAll; the others, such as Win and
 * FreeSymbol, are not.
 */
#include "machines/S008/S008NeonsignEffect.h"

#include "engine/Class.h"

namespace tessarine {

S008NeonsignEffect::S008NeonsignEffect()
    : Look({{State::None, {}, ClearsAll},
            {State::BonusSymbol, on("IsBonusSymbol")},
            {State::BonusSymbolWin, on("IsBonusSymbolWin")},
            {State::JackpotSymbol, on("IsJackpotSymbol", 1), ClearsAll},
            {State::Win, on("IsWin")},
            {State::FreeSpin, on("IsFreeSpin"), ClearsAll},
            {State::FreeSymbol, on("IsFreeSymbol")},
            {State::FreeWin, on("IsFreeWin")},
            {State::BigWinOrJackpotWin, on("IsBigWinOrJackpotWin", 1), ClearsAll}}) {}

static const engine::Class<S008NeonsignEffect, Look> declared("S008NeonsignEffect");

}  // namespace tessarine
