#pragma once
#include "slot/kit/ClassicReelMachine.h"

namespace tessarine {

// A classic set with symbols worth one, two and three points. Those on the middle row of a win add up,
// and from five on they are a jackpot: four on the first two reels raise hope for it.
class PointsReelMachine : public ClassicReelMachine {
 public:
  static constexpr int leastJackpot = 5;
  static constexpr int coinJackpot = 7;  // from here on a meter is won: coins, whatever the bet
  using ClassicReelMachine::ClassicReelMachine;

 protected:
  void CheckWinLine() override;
  void winLines() override;
  double jackpotCoins() const override;
  void presentJackpot() override;
  bool raisesHope() const override { return pointsOn(0) + pointsOn(1) >= leastJackpot - 1; }
  virtual bool countsRow(int row) const { return row == 1; }

  int pointsOn(int reel) const;  // where they count
  static int pointsOf(int symbol) { return symbol > 40 ? symbol - 40 : 0; }
};

}  // namespace tessarine
