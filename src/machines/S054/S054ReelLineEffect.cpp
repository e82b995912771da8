/*
 * Registers the glow component with the engine under its own name.
 */
#include "machines/S054/S054ReelLineEffect.h"

#include "engine/Class.h"

namespace tessarine {

static const engine::Class<S054ReelLineEffect> declared("S054ReelLineEffect");

}  // namespace tessarine
