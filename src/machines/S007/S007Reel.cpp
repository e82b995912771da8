/*
 * Sets up the reel with blanks for this machine: its bounce figures, easing and registered name.
 */
#include "engine/Class.h"

#include "slot/kit/BlankReel.h"

namespace tessarine {

class S007Reel : public BlankReel {
 public:
  S007Reel() : BlankReel({0.15f, {{0, 0.1f}}, Tween::easeOutCubic}) {}
};

static const engine::Class<S007Reel, BlankReel> declared("S007Reel");

}  // namespace tessarine
