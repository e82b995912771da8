#include "lobby/dialogs/DCLeader.h"

#include "engine/Class.h"

namespace tessarine {

static const engine::Class<DCLeader, DialogContent> declared("DCLeader");

}  // namespace tessarine
