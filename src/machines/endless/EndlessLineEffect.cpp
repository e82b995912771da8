/*
 * Tells the second animator whether free games remain each time an effect is shown, then leaves
 * the effect to ReelLineEffect.
 */
#include "machines/endless/EndlessLineEffect.h"

#include "engine/Class.h"

#include "slot/SlotInfo.h"

namespace tessarine {

void EndlessLineEffect::Show(StateValue effect) {
  animator2->setBool("IsRemainFree", slotInfo().IsRemainFreeGames());
  ReelLineEffect::Show(effect);
}

static const engine::Class<EndlessLineEffect, ReelLineEffect> declared("EndlessLineEffect");

}  // namespace tessarine
