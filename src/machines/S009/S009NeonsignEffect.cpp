/*
 * Ties each state of the sign to the animator parameters that show it.
 */
#include "machines/S009/S009NeonsignEffect.h"

#include "engine/Class.h"

namespace tessarine {

// BonusNormal and Move fire the same trigger and so look alike. The two jackpot states fire IsNone
// before they set their own parameter.
S009NeonsignEffect::S009NeonsignEffect()
    : Look({{State::None, trigger("IsNone"), ClearsAll},
            {State::BonusNormal, trigger("IsMove")},
            {State::BonusWin, trigger("IsSpecialWin")},
            {State::Move, trigger("IsMove")},
            {State::Win, trigger("IsWin")},
            {State::FreeSpin, trigger("IsFreeSpin")},
            {State::JackpotSymbol, {trigger("IsNone"), on("IsJackpotSymbol", 1)}, ClearsAll},
            {State::BigWinOrJackpotWin, {trigger("IsNone"), on("IsBigWinOrJackpotWin", 1)}, ClearsAll}}) {}

static const engine::Class<S009NeonsignEffect, Look> declared("S009NeonsignEffect");

}  // namespace tessarine
