/*
 * Runs one reel set of S002 over strips from the data file. Init prepares the strips, Spin draws
 * new indexes before the base starts the reels, and in free games each landing reel is reported to
 * the slot, which hides the matching background.
 */
#include "machines/S002/S002ReelMachine.h"

#include "engine/Class.h"
#include "engine/Random.h"

#include "machines/S002/S002.h"
#include "machines/gate/GateBigReelMachine.h"
#include "slot/SlotInfo.h"
#include "slot/kit/KitReel.h"

namespace tessarine {

S002ReelMachine::S002ReelMachine() : ReelsOf(S002::data()) {}

void S002ReelMachine::Init(Slot& slot, int index, int payLines) {
  GateReelMachine::Init(slot, index, payLines);
  if (index == 0) openWith({23, 1, 23, 1, 23, 3, 20, 20, 20, 3, 21, 21, 21, 21, 21});
  SetReelStripsJson(4, 4);
  if (index != 0 || jsonReelStrips.empty()) return;
  // Each reel of the first set starts at its own random column; an empty table offers nothing to
  // draw from, hence the return above.
  for (const auto& reel : reels) reel->stopIndexCount = engine::Random::below(jsonReelStrips.cols());
}

void S002ReelMachine::Spin() {
  SetSpinRandomIndex();
  GateReelMachine::Spin();
}

// The side sets land one after another, all after the big reel.
float S002ReelMachine::firstStop() const {
  // With 3 for the big reel and 0.5 here, index 2 stops at 3 + 0.5 * 2 = 4.
  return machine().reelMachineBig->spinDuration + spinDuration * static_cast<float>(FreeGameReelMachineIndex);
}

void S002ReelMachine::reelLands(KitReel& reel) {
  GateReelMachine::reelLands(reel);
  if (slotInfo().IsRemainFreeGames()) machine().hideBackground(reelSetIndex, reel.index);
}

static const engine::Class<S002ReelMachine, GateReelMachine> declared("S002ReelMachine");

}  // namespace tessarine
