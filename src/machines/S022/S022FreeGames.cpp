/*
 * Registers a free games class that passes false to GateFreeGames and adds nothing else.
 */
#include "engine/Class.h"

#include "machines/gate/GateFreeGames.h"

namespace tessarine {

class S022FreeGames : public GateFreeGames {
 public:
  S022FreeGames() : GateFreeGames(false) {}
};

static const engine::Class<S022FreeGames, GateFreeGames> declared("S022FreeGames");

}  // namespace tessarine
