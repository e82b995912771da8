/*
 * Two tables that turn a state into animator switches for Look to set: one for the sign, one for
 * the light round a reel. They hold no logic; S024ReelMachine picks the states.
 */
#include "machines/S024/S024Effects.h"

#include "engine/Class.h"

namespace tessarine {

S024NeonsignEffect::S024NeonsignEffect()
    : Look({{States::None, {}},
            {States::SpecialSymbol, on("IsSpecialSymbol")},
            {States::SpecialSymbolWin, on("IsSpecialSymbolWin")},
            {States::FreeSelect, on("IsFreeSelect")},
            {States::FreeSpin, on("IsFreeSpin")},
            {States::Win, on("IsWin")},
            {States::BigWin, on("IsBigWinOrJackpotWin", 1)}},
           ClearsAll, true) {}

// The two On states set the trigger as well as their own switch, while the rainbows set the
// trigger alone.
S024ReelLineEffect::S024ReelLineEffect()
    : Look({{EffectType::None, {}, ClearsAll},
            {EffectType::FreeGameRainbow, on("freegame_trigger")},
            {EffectType::FreeGameOn, {on("freegame_on"), on("freegame_trigger")}, ClearsAll},
            {EffectType::JackpotRainbow, on("jackpot_trigger")},
            {EffectType::JackpotOn, {on("jackpot_on"), on("jackpot_trigger")}, ClearsAll}}) {}

static const engine::Class<S024NeonsignEffect, Look> sign("S024NeonsignEffect");
static const engine::Class<S024ReelLineEffect, Look> reelLine("S024ReelLineEffect");

}  // namespace tessarine
