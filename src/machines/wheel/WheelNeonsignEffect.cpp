/*
 * Ties each state of the sign to the name that is switched on for it. The entries with ClearsAll
 * are None, the two kinds of spin and the big win; the symbols and the plain win go without it.
 */
#include "machines/wheel/WheelNeonsignEffect.h"

#include "engine/Class.h"

namespace tessarine {

WheelNeonsignEffect::WheelNeonsignEffect()
    : Look({{States::None, {}, ClearsAll},
            {States::BonusSymbol, on("IsBonusSymbol")},
            {States::BonusSymbolWin, on("IsBonusSymbolWin")},
            {States::FreeSymbol, on("IsFreeSymbol")},
            {States::FreeSymbolWin, on("IsFreeSymbolWin")},
            {States::Win, on("IsWin")},
            {States::BonusSpin, on("IsBonusSpin"), ClearsAll},
            {States::FreeSpin, on("IsFreeSpin"), ClearsAll},
            {States::BigWin, on("IsBigWin", 1), ClearsAll}}) {}

static const engine::Class<WheelNeonsignEffect, Look> declared("WheelNeonsignEffect");

}  // namespace tessarine
