#include "engine/Class.h"

#include "machines/gate/GateFreeGames.h"

namespace tessarine {

// Its beams tell how many free symbols there were.
class S002FreeGames : public GateFreeGames {
 public:
  S002FreeGames() : GateFreeGames(true) {}
};

static const engine::Class<S002FreeGames, GateFreeGames> declared("S002FreeGames");

}  // namespace tessarine
