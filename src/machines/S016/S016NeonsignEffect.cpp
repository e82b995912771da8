/*
 * Ties the states of the neon sign to the flags that show them, in one table handed to Look. Some
 * rows also carry ClearsAll. FreeGameWin has no row of its own.
 */
#include "machines/S016/S016NeonsignEffect.h"

#include "engine/Class.h"

namespace tessarine {

S016NeonsignEffect::S016NeonsignEffect()
    : Look({{States::None, {}, ClearsAll},
            {States::FreeSymbol, on("IsFreeSymbol")},
            {States::FreeSymbolWin, on("IsFreeSymbolWin")},
            {States::Win, on("IsWin")},
            {States::FreeWin, on("IsFreeWin")},
            {States::FreeSpin, on("IsFreeSpin"), ClearsAll},
            {States::JackpotSymbol, on("IsJackpotSymbol", 1), ClearsAll},
            {States::BigWin, on("IsBigWinOrJackpotWin", 1), ClearsAll}}) {}

static const engine::Class<S016NeonsignEffect, Look> declared("S016NeonsignEffect");

}  // namespace tessarine
