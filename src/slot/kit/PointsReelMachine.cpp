#include "slot/kit/PointsReelMachine.h"

#include "engine/Class.h"

namespace tessarine {

void PointsReelMachine::CheckWinLine() {
  int& points = reelSetInfo->SpecialSymbolCount;
  points = 0;
  for (int reel = 0; reel < reelCols; ++reel) {
    int own = 0;
    for (int row = 0; row < payRows; ++row) own += countsRow(row) ? pointsOf(window(row, reel)) : 0;
    points += own;
    WinReelLine[static_cast<std::size_t>(reel)] = own > 0;
  }
  if (points == 0) ClassicReelMachine::CheckWinLine();
}

void PointsReelMachine::winLines() {
  if (IsWin()) CheckWinLine();
  if (reelSetInfo->SpecialSymbolCount >= leastJackpot) {
    winJackpot();
  } else {
    ClassicReelMachine::winLines();
  }
}

double PointsReelMachine::jackpotCoins() const {
  return reelSetInfo->SpecialSymbolCount < coinJackpot ? coinsWon() : ClassicReelMachine::jackpotCoins();
}

static const engine::Class<PointsReelMachine, ClassicReelMachine> declared("PointsReelMachine");

}  // namespace tessarine
