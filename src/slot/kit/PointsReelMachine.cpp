/*
 * Adds up the points on the counted rows and lets the sum decide between a jackpot and a classic
 * line win. CheckWinLine() keeps the sum in SpecialSymbolCount, which winLines() and
 * jackpotCoins() read, and marks the reels with points for presentJackpot().
 */
#include "slot/kit/PointsReelMachine.h"

#include "engine/Class.h"

#include "shell/Tween.h"

namespace tessarine {

int PointsReelMachine::pointsOn(int reel) const {
  int points = 0;
  for (int row = 0; row < payRows; ++row) points += countsRow(row) ? pointsOf(window(row, reel)) : 0;
  return points;
}

void PointsReelMachine::CheckWinLine() {
  int& points = reelSetInfo->SpecialSymbolCount;
  points = 0;
  for (int reel = 0; reel < reelCols; ++reel) {
    // Symbols 43, 41 and 42 on the middle row give 3 + 1 + 2 = 6 points, a jackpot; ids up to 40
    // give none.
    const int own = pointsOn(reel);
    points += own;
    WinReelLine[reel] = own > 0;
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
  // Sums below 7 pay the coins won, higher ones the classic jackpot amount.
  return reelSetInfo->SpecialSymbolCount < coinJackpot ? coinsWon() : ClassicReelMachine::jackpotCoins();
}

// Reels with points shine until the popup comes.
void PointsReelMachine::presentJackpot() {
  ClassicReelMachine::presentJackpot();
  if (!data.frames.jackpot) return;
  for (int reel = 0; reel < reelCols; ++reel) {
    if (WinReelLine[reel]) showFrame(reel, data.frames.jackpot);
  }
  after(object(), data.jackpotWin, {this, [this] { AllChangeReelLineEffect(data.frames.none); }});
}

static const engine::Class<PointsReelMachine, ClassicReelMachine> declared("PointsReelMachine");

}  // namespace tessarine
