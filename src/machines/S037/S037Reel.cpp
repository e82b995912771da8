/*
 * Starts the running lights of the reel set's frames just before a reel begins its own spin.
 */
#include "engine/Class.h"

#include "machines/S037/S037ReelLineEffect.h"
#include "machines/S037/S037ReelMachine.h"
#include "slot/kit/BlankReel.h"

namespace tessarine {

class S037Reel : public BlankReel {
 public:
  S037Reel() : BlankReel(Bounce::classic(), Symbol::States::On) {}
  void StartSpin() override {
    // Both casts rely on the set being an S037ReelMachine with S037ReelLineEffect frames.
    for (const auto& frame : static_cast<S037ReelMachine&>(set()).arrReelLineEffect) {
      static_cast<S037ReelLineEffect&>(*frame).MeshSpinStart();
    }
    BlankReel::StartSpin();
  }
};

static const engine::Class<S037Reel, BlankReel> declared("S037Reel");

}  // namespace tessarine
