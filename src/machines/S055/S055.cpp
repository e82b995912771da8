#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "slot/SlotInfo.h"
#include "slot/Temp.h"
#include "slot/TempReelMachine.h"

namespace tessarine {

// A prototype that shows off curved reels: they turn for nothing, without bet, request or win.
class S055 : public Temp {
 public:
  void Init() override {
    stopMusic();
    reelMachine->Init(*this, 0, payLines);
  }
  void OnSpinButtonDownEnd() override { slotInfo().IsCheckAutoPlay = false; }
};

static const engine::Class<S055, Temp> declared("S055");

}  // namespace tessarine
