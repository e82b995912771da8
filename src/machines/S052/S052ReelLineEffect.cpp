/*
 * Registers the reel's frame with the engine under its class name.
 */
#include "machines/S052/S052ReelLineEffect.h"

#include "engine/Class.h"

namespace tessarine {

static const engine::Class<S052ReelLineEffect, Look> declared("S052ReelLineEffect");

}  // namespace tessarine
