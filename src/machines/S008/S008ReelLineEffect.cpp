/*
 * Ties three lights of the frame to named switches: JackpotSymbol uses IsRainbowStop, and None has
 * no entry.
 */
#include "machines/S008/S008ReelLineEffect.h"

#include "engine/Class.h"

namespace tessarine {

S008ReelLineEffect::S008ReelLineEffect()
    : Look({{EffectType::Rainbow, on("IsRainbow")},
            {EffectType::Blue, on("IsBlue")},
            {EffectType::JackpotSymbol, on("IsRainbowStop")}}) {}

static const engine::Class<S008ReelLineEffect, Look> declared("S008ReelLineEffect");

}  // namespace tessarine
