#include "foundation/Def.h"

#include "foundation/Debug.h"

namespace tessarine {

void Def::lumeridgePluginSend(const std::string& str) {
  Debug::Log("lumeridgePluginSend - " + str);
}

}  // namespace tessarine
