#include "engine/Class.h"

#include "slot/UIInformation.h"

namespace tessarine {

// The ticker; it has room for fifteen characters of the free games' total.
class S002UIInformation : public UIInformation {
 public:
  S002UIInformation() { totalLength = 15; }
};

static const engine::Class<S002UIInformation, UIInformation> declared("S002UIInformation");

}  // namespace tessarine
