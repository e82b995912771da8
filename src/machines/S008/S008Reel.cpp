/*
 * Gives the reels of this machine the slow bounce and registers them.
 */
#include "engine/Class.h"

#include "slot/kit/KitReel.h"

namespace tessarine {

class S008Reel : public KitReel {
 public:
  S008Reel() : KitReel(Bounce::slow()) {}
};

static const engine::Class<S008Reel, KitReel> declared("S008Reel");

}  // namespace tessarine
