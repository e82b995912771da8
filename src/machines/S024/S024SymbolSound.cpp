#include "engine/Class.h"

#include "slot/kit/ClipSounds.h"

namespace tessarine {

// What the clips of a cell are heard by.
class S024SymbolSound : public ClipSounds {};

static const engine::Class<S024SymbolSound, ClipSounds> declared("S024SymbolSound");

}  // namespace tessarine
