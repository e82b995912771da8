/*
 * Registers a title bar that adds no behaviour of its own to TitleInformation.
 */
#include "engine/Class.h"

#include "slot/kit/TitleInformation.h"

namespace tessarine {

class S037UIInformation : public TitleInformation {};

static const engine::Class<S037UIInformation, TitleInformation> declared("S037UIInformation");

}  // namespace tessarine
