#pragma once
#include "slot/kit/BlankReel.h"

namespace tessarine {

class S004ReelMachine;

// A reel on which sweets and gaps take turns. What a cell carries besides its symbol is the set's affair,
// which knows the game that plays: S004ReelMachine::dress().
class S004Reel : public BlankReel {
 public:
  S004Reel() : BlankReel(Bounce::soft()) {}
  int symbolAbove(int landed) override;
  void land(int place, Symbol& cell) override;
  void SetForcedStopReel(Symbol::States state) override;

 private:
  S004ReelMachine& box() const;
};

}  // namespace tessarine
