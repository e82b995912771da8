/*
 * Gives the neon sign its table of states and leaves the rest to Look. Each state but None names
 * one flag to switch on, and four of the eight also carry ClearsAll.
 */
#include "machines/S012/S012NeonsignEffect.h"

#include "engine/Class.h"

namespace tessarine {

S012NeonsignEffect::S012NeonsignEffect()
    : Look({{State::None, {}, ClearsAll},
            {State::FreeSymbol, on("IsFreeSymbol")},
            {State::FreeSymbolWin, on("IsFreeSymbolWin")},
            {State::JackpotSymbol, on("IsJackpotSymbol", 1), ClearsAll},
            {State::Win, on("IsWin")},
            {State::FreeSpin, on("IsFreeSpin"), ClearsAll},
            {State::FreeWin, on("IsFreeWin")},
            {State::BigWinOrJackpotWin, on("IsBigWinOrJackpotWin", 1), ClearsAll}}) {}

static const engine::Class<S012NeonsignEffect, Look> declared("S012NeonsignEffect");

}  // namespace tessarine
