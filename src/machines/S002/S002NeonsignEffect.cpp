/*
 * Gives Look its table for the sign: each state but None names the switch that turns it on. Four
 * of the eight states also carry ClearsAll; for None that is the whole entry.
 */
#include "machines/S002/S002NeonsignEffect.h"

#include "engine/Class.h"

namespace tessarine {

S002NeonsignEffect::S002NeonsignEffect()
    : Look({{State::None, {}, ClearsAll},
            {State::FreeSymbol, on("IsFreeSymbol")},
            {State::FreeSymbolWin, on("IsFreeSymbolWin")},
            {State::JackpotSymbol, on("IsJackpotSymbol", 1), ClearsAll},
            {State::Win, on("IsWin")},
            {State::FreeSpin, on("IsFreeSpin"), ClearsAll},
            {State::FreeWin, on("IsFreeWin")},
            {State::BigWinOrJackpotWin, on("IsBigWinOrJackpotWin", 1), ClearsAll}}) {}

static const engine::Class<S002NeonsignEffect, Look> declared("S002NeonsignEffect");

}  // namespace tessarine
