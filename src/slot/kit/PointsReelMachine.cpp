#include "slot/kit/PointsReelMachine.h"

#include "engine/Class.h"

#include "slot/SlotInfo.h"

namespace tessarine {

void PointsReelMachine::RandomReelSymbols(int mode) {
  ClassicReelMachine::RandomReelSymbols(mode);
  for (int reel = 0; reel < reelCols; ++reel) reelStrips(reel, 2) = 43;  // in the middle as the machine opens
}

void PointsReelMachine::CheckWinLine() {
  int& points = reelSetInfo->SpecialSymbolCount;
  for (int reel = 0; reel < reelCols; ++reel) {
    const int own = pointsOf(middle(reel));
    points += own;
    WinReelLine[static_cast<std::size_t>(reel)] = own > 0;
  }
  if (points == 0) ClassicReelMachine::CheckWinLine();
}

void PointsReelMachine::decide() {
  ClassicReelMachine::decide();
  const int points = reelSetInfo->SpecialSymbolCount;
  if (points >= coinJackpot) {
    winJackpot();
  } else if (points >= leastJackpot) {
    slotInfo().IsWinJackpot = true;
  }
}

static const engine::Class<PointsReelMachine, ClassicReelMachine> declared("PointsReelMachine");

}  // namespace tessarine
