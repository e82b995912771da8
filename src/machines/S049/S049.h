#pragma once
#include "slot/kit/ClassicSlot.h"
#include "slot/kit/PointsReelMachine.h"

namespace tessarine {

// Thunder Bars: golden bars on the middle row are worth points, and these win one of five jackpots.
class S049 : public ClassicSlot {
 public:
  S049() : ClassicSlot(data()) {}
  static const RoundData& data();
};

class S049ReelMachine : public PointsReelMachine {
 public:
  S049ReelMachine() : PointsReelMachine(data()) {}
  static const ReelSetData& data();
  void readWindow() override;
  void CheckReelLineEffect(int reel) override;
  void allReelsRest() override;

  // For pictures of the game: each press plays two spins, and both win with three bars.
  bool AD_SPIN = false;
  int AD_SPINCOUNT = 0;  // of them played

 protected:
  void CheckWinLine() override;
  bool raisesHope() const override { return !AD_SPIN && PointsReelMachine::raisesHope(); }
  bool isPremium(int symbol) const override { return pointsOf(symbol) > 0; }
  bool soundsSpecial(int reel) const override { return isPremium(middle(reel)); }
  void presentJackpot() override;
  void presentLines() override;
};

}  // namespace tessarine
