/*
 * Ties each state of the neon sign to the flag that it raises.
 */
#include "machines/S013/S013NeonsignEffect.h"

#include "engine/Class.h"

namespace tessarine {

// ClearsAll marks the states that first put out what was lit; None raises no flag, so it leaves
// the sign dark.
S013NeonsignEffect::S013NeonsignEffect()
    : Look({{States::None, {}, ClearsAll},
            {States::FreeSymbol, on("IsFreeSymbol")},
            {States::FreeSymbolWin, on("IsFreeSymbolWin")},
            {States::AngryFree, on("IsAngryFree"), ClearsAll},
            {States::Win, on("IsWin")},
            {States::FreeWin, on("IsFreeWin")},
            {States::FreeSpin, on("IsFreeSpin"), ClearsAll},
            {States::JackpotSymbol, on("IsJackpotSymbol", 1), ClearsAll},
            {States::BigWin, on("IsBigWinOrJackpotWin", 1), ClearsAll}}) {}

static const engine::Class<S013NeonsignEffect, Look> declared("S013NeonsignEffect");

}  // namespace tessarine
