/*
 * Lights the frames around a reel and remembers whether free spins are running, so that their
 * frame gives way to others.
 */
#include "machines/S001/S001ReelLineEffect.h"

#include "engine/Class.h"

namespace tessarine {

S001ReelLineEffect::S001ReelLineEffect()
    : Look({{EffectType::FreeGames, on("IsFreeGames")},
            {EffectType::BonusGames, on("IsBonusGames")},
            {EffectType::RunFreeGames, on("IsRunFreeGames")},
            {EffectType::Rainbow, on("IsRainbow")}}) {}

void S001ReelLineEffect::Show(StateValue effect) {
  if (effect == EffectType::RunFreeGames) {
    isRunFreeGames = true;
  } else if (isRunFreeGames && effect != EffectType::BonusGames) {
    Hide(EffectType::RunFreeGames);
  }
  Look::Show(effect);
}

void S001ReelLineEffect::HideAll(bool isReset) {
  // Without a reset the memory outlasts the hiding, as between two free spins.
  if (isReset) isRunFreeGames = false;
  Look::HideAll();
}

static const engine::Class<S001ReelLineEffect, Look> declared("S001ReelLineEffect");

}  // namespace tessarine
