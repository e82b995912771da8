/*
 * Registers KitReel's behaviour, unchanged, under this machine's own name.
 */
#include "engine/Class.h"

#include "slot/kit/KitReel.h"

namespace tessarine {

class S022Reel : public KitReel {};

static const engine::Class<S022Reel, KitReel> declared("S022Reel");

}  // namespace tessarine
