#include "machines/S001/S001ReelLineEffect.h"

#include "engine/Class.h"

namespace tessarine {

S001ReelLineEffect::S001ReelLineEffect()
    : Look({{EffectType::FreeGames, Adds, 0, "IsFreeGames"},
            {EffectType::BonusGames, Adds, 0, "IsBonusGames"},
            {EffectType::RunFreeGames, Adds, 0, "IsRunFreeGames"},
            {EffectType::Rainbow, Adds, 0, "IsRainbow"}}) {}

void S001ReelLineEffect::Show(StateValue effect) {
  if (effect == EffectType::RunFreeGames) {
    isRunFreeGames = true;
  } else if (isRunFreeGames && effect != EffectType::BonusGames) {
    Hide(EffectType::RunFreeGames);
  }
  Look::Show(effect);
}

void S001ReelLineEffect::HideAll(bool isReset) {
  if (isReset) isRunFreeGames = false;
  Look::HideAll();
}

static const engine::Class<S001ReelLineEffect, Look> declared("S001ReelLineEffect");

}  // namespace tessarine
