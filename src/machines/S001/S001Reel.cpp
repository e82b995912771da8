/*
 * Registers a reel under this machine's name; it behaves as KitReel does.
 */
#include "engine/Class.h"

#include "slot/kit/KitReel.h"

namespace tessarine {

class S001Reel : public KitReel {};

static const engine::Class<S001Reel, KitReel> declared("S001Reel");

}  // namespace tessarine
