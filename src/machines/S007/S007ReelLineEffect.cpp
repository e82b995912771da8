/*
 * Ties the states of the light round a reel to named switches, and registers the class. None,
 * FreeSymbolWin and Free are the ones marked ClearsAll.
 */
#include "machines/S007/S007ReelLineEffect.h"

#include "engine/Class.h"

namespace tessarine {

S007ReelLineEffect::S007ReelLineEffect()
    : Look({{EffectType::None, {}, ClearsAll},
            {EffectType::Spin, on("IsSpin")},
            {EffectType::Win, on("IsWin")},
            {EffectType::FreeSymbol, on("IsFreeSymbol")},
            {EffectType::FreeSymbolWin, on("IsFreeSymbolWin"), ClearsAll},
            {EffectType::JackpotSymbol, on("IsJackpotSymbol")},
            {EffectType::Rainbow, on("IsRainbow")},
            {EffectType::Free, on("IsFree"), ClearsAll},
            {EffectType::FreeWin, on("IsFreeWin")}}) {}

// Free is left out on purpose, so the light of the running free games outlasts each single game.
void S007ReelLineEffect::HideFreeSpin() {
  for (const auto effect :
       {EffectType::Spin, EffectType::FreeSymbol, EffectType::Rainbow, EffectType::FreeWin}) {
    Hide(effect);
  }
}

static const engine::Class<S007ReelLineEffect, Look> declared("S007ReelLineEffect");

}  // namespace tessarine
