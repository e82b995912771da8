#pragma once
#include "machines/gate/GateReelMachine.h"

namespace tessarine {

class S002;

// Its reels run over strips from the machine's data file.
class S002ReelMachine : public ReelsOf<S002, GateReelMachine> {
 public:
  S002ReelMachine();
  void Init(Slot& slot, int index, int payLines) override;
  void Spin() override;
  void reelLands(KitReel& reel) override;

 protected:
  float firstStop() const override;
};

}  // namespace tessarine
