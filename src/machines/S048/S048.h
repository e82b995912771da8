#pragma once
#include "slot/kit/ClassicReelMachine.h"
#include "slot/kit/ClassicSlot.h"

namespace tessarine {

// Ember Sevens, the plainest classic machine: the middle row pays, a cherry wherever it lies, and three
// burning sevens win the jackpot.
class S048 : public ClassicSlot {
 public:
  S048() : ClassicSlot(data()) {}
  static const RoundData& data();
  void step() override;
};

class S048ReelMachine : public ClassicReelMachine {
 public:
  S048ReelMachine() : ClassicReelMachine(data()) {}
  static const ReelSetData& data();
  void ShowAllWinLineAndSymbol() override;

 protected:
  void CheckWinLine() override;
};

}  // namespace tessarine
