/*
 * Describes how the sign shows each state, as a table that Look works from. The symbol and line
 * states add to what is lit, while None, the two kinds of spin and the big win clear the rest
 * first.
 */
#include "machines/S001/S001NeonsignEffect.h"

#include "engine/Class.h"

namespace tessarine {

// None has no flag to raise: it just clears.
S001NeonsignEffect::S001NeonsignEffect()
    : Look({{States::None, ClearsAll},
            {States::BonusSymbol, Adds, 0, "IsBonusSymbol"},
            {States::BonusSymbolWin, Adds, 0, "IsBonusSymbolWin"},
            {States::FreeSymbol, Adds, 0, "IsFreeSymbol"},
            {States::FreeSymbolWin, Adds, 0, "IsFreeSymbolWin"},
            {States::Win, Adds, 0, "IsWin"},
            {States::BonusSpin, ClearsAll, 0, "IsBonusSpin"},
            {States::FreeSpin, ClearsAll, 0, "IsFreeSpin"},
            {States::BigWin, ClearsAll, 1, "IsBigWin"}}) {}

static const engine::Class<S001NeonsignEffect, Look> declared("S001NeonsignEffect");

}  // namespace tessarine
