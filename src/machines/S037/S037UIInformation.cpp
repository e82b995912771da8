#include "engine/Class.h"

#include "slot/kit/ClassicInformation.h"

namespace tessarine {

class S037UIInformation : public ClassicInformation {};

static const engine::Class<S037UIInformation, ClassicInformation> declared("S037UIInformation");

}  // namespace tessarine
