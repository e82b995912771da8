/*
 * Ties the lights around a reel to their names and keeps the running light from mixing with
 * others.
 */
#include "machines/wheel/WheelReelLineEffect.h"

#include "engine/Class.h"

namespace tessarine {

WheelReelLineEffect::WheelReelLineEffect()
    : Look({{EffectType::FreeGames, on("IsFreeGames")},
            {EffectType::BonusGames, on("IsBonusGames")},
            {EffectType::RunFreeGames, on("IsRunFreeGames")},
            {EffectType::Rainbow, on("IsRainbow")}}) {}

void WheelReelLineEffect::Show(StateValue effect) {
  // The light of the wheel bonus is the only other one that leaves it on.
  if (effect != EffectType::BonusGames && effect != EffectType::RunFreeGames) Hide(EffectType::RunFreeGames);
  Look::Show(effect);
}

static const engine::Class<WheelReelLineEffect, Look> declared("WheelReelLineEffect");

}  // namespace tessarine
