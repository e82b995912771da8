/*
 * Maps the states of the sign to the animator triggers that show them, as a table handed to the
 * base class; None has no trigger, and the states without ClearsAll are PickWin, Win and FreeWin.
 */
#include "machines/S015/S015NeonsignEffect.h"

#include "engine/Class.h"

namespace tessarine {

S015NeonsignEffect::S015NeonsignEffect()
    : Look({{State::None, {}, ClearsAll},
            {State::BonusWin, on("IsBonusWin"), ClearsAll},
            {State::Pickgame, on("IsPickGame"), ClearsAll},
            {State::PickWin, on("IsPickWin")},
            {State::Win, on("IsWin")},
            {State::FreeSpin, on("IsFreeSpin"), ClearsAll},
            {State::FreeWin, on("IsFreeWin")},
            {State::JackpotSymbol, on("IsJackpotSymbol", 1), ClearsAll},
            {State::BigWin, on("IsBigWinOrJackpotWin", 1), ClearsAll}}) {}

static const engine::Class<S015NeonsignEffect, Look> declared("S015NeonsignEffect");

}  // namespace tessarine
