/*
 * Runs the gate's reels on S022's data, with a first stop that depends on the machine's index.
 */
#include "engine/Class.h"

#include "machines/S022/S022.h"
#include "machines/gate/GateReelMachine.h"

namespace tessarine {

class S022ReelMachine : public GateReelMachine {
 public:
  S022ReelMachine() : GateReelMachine(S022::data()) {}

 protected:
  // Index 0 gives 0.6, index 1 gives 2.1 and index 2 gives 3.6.
  float firstStop() const override { return 0.6f + 1.5f * static_cast<float>(FreeGameReelMachineIndex); }
};

static const engine::Class<S022ReelMachine, GateReelMachine> declared("S022ReelMachine");

}  // namespace tessarine
