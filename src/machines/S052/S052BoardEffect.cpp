#include "engine/Class.h"

#include "machines/S041/S041BoardEffect.h"

namespace tessarine {

// The light round the reels.
class S052BoardEffect : public S041BoardEffect {};

static const engine::Class<S052BoardEffect, S041BoardEffect> declared("S052BoardEffect");

}  // namespace tessarine
