/*
 * Registers the root of these machines and, when the total is due, has the reels close the free
 * games.
 */
#include "machines/coast/CoastSlot.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/coast/CoastReelMachine.h"

namespace tessarine {

void CoastSlot::showTotal() {
  reels().closeFreeGames();
}

static const engine::Class<CoastSlot, KitSlot> declared("CoastSlot");

}  // namespace tessarine
