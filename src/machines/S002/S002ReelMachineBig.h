#pragma once
#include <vector>

#include "machines/gate/GateBigReelMachine.h"

namespace tessarine {

class S002;

// Its reel runs over a strip from the machine's data file. Without that it stands still, and the side
// sets play alone.
class S002ReelMachineBig : public ReelsOf<S002, GateBigReelMachine> {
 public:
  void Init(Slot& slot, int index, int payLines) override;
  void StartSpin() override;
  bool plays() const override { return !symbolIndexList.empty(); }
  void reelLands(KitReel& reel) override;

  std::vector<int> symbolIndexList;
};

}  // namespace tessarine
