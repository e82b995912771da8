#include "engine/Class.h"

#include "machines/block/BlockReel.h"

namespace tessarine {

// Falls by 20, as its set says, then climbs to 22 above its place, to 3 below and to 1 above, where it stays
// until it spins again.
class S041Reel : public BlockReel {
 public:
  S041Reel()
      : BlockReel({.fall = 0.06f, .climbs = {{22, 0.06f}, {-25, 0.04f}, {4, 0.02f}}, .dropsLift = true}) {}
};

static const engine::Class<S041Reel, BlockReel> declared("S041Reel");

}  // namespace tessarine
