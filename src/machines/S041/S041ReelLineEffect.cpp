/*
 * Lights the frame round one box, clearing the former state with each change. Hold has no lasting
 * flag in the table and is played as a trigger.
 */
#include "machines/S041/S041ReelLineEffect.h"

#include "engine/Class.h"

#include "slot/SlotInfo.h"

namespace tessarine {

S041ReelLineEffect::S041ReelLineEffect()
    : Look({{EffectType::None, {}},
            {EffectType::Hold, {}},
            {EffectType::Respin, on("IsRespin")},
            {EffectType::Rainbow, on("IsRainbow")},
            {EffectType::Win, on("Ispigwin")}},
           ClearsAll) {}

void S041ReelLineEffect::Show(StateValue effect) {
  Look::Show(effect);
  // The trigger comes after the base call has cleared the other flags; free games use a different
  // one.
  if (effect == EffectType::Hold) {
    animator1->setTrigger(slotInfo().IsRemainFreeGames() ? "IsFreeHold" : "IsHold");
  }
}

static const engine::Class<S041ReelLineEffect, Look> declared("S041ReelLineEffect");

}  // namespace tessarine
