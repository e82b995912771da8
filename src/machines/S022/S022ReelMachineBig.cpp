/*
 * Registers the gate's big reel machine with a fixed stop time, equal to firstStop() of
 * S022ReelMachine at index 0.
 */
#include "engine/Class.h"

#include "machines/gate/GateBigReelMachine.h"

namespace tessarine {

class S022ReelMachineBig : public GateBigReelMachine {
 public:
 protected:
  float stopTime() const override { return 0.6f; }
};

static const engine::Class<S022ReelMachineBig, GateBigReelMachine> declared("S022ReelMachineBig");

}  // namespace tessarine
