#pragma once
#include "engine/Animation.h"

#include "slot/kit/KitReelMachine.h"

namespace tessarine {

class S007;

// A train of honey that runs past above the reels. The car in the middle, when it stops, says by how much the
// free games' total is multiplied.
class S007MultiplierBonus : public ReelsOf<S007> {
 public:
  S007MultiplierBonus() : ReelsOf(setData()) {}
  static const ReelSetData& setData();

  void Init(Slot& slot, int index, int payLines) override;
  void RandomReelSymbols(int mode) override;  // all faces, in their order
  void OpenBonus(int multiplier);
  void EndBonus();
  void reelSpins(KitReel& reel) override;
  void reelLands(KitReel&) override {}

  engine::Ref<engine::Animator> animator, lineAnimator;  // the train, and the light round its middle car

 protected:
  void play() override;
  void fillStrips() override { RandomReelSymbols(1); }
  void present() override;

 private:
  void startBonus(int face);
};

}  // namespace tessarine
