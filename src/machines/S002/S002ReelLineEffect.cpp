#include "machines/S002/S002ReelLineEffect.h"

#include "engine/Class.h"

namespace tessarine {

S002ReelLineEffect::S002ReelLineEffect()
    : Look({{EffectType::Freegame, Adds, 0, "IsFreegame"},
            {EffectType::Jackpot, Adds, 0, "IsJackpot"},
            {EffectType::Rainbow, Adds, 0, "IsRainbow"}}) {}

static const engine::Class<S002ReelLineEffect, Look> declared("S002ReelLineEffect");

}  // namespace tessarine
