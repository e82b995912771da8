/*
 * Gives Look the switches for three of the four frame effects; None has no entry, and HideAll
 * darkens the frame at the start.
 */
#include "machines/S002/S002ReelLineEffect.h"

#include "engine/Class.h"

namespace tessarine {

S002ReelLineEffect::S002ReelLineEffect()
    : Look({{EffectType::Freegame, on("IsFreegame")},
            {EffectType::Jackpot, on("IsJackpot")},
            {EffectType::Rainbow, on("IsRainbow")}}) {}

static const engine::Class<S002ReelLineEffect, Look> declared("S002ReelLineEffect");

}  // namespace tessarine
