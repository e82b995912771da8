#pragma once
#include "slot/kit/BlankReel.h"

namespace tessarine {

class S004ReelMachine;

// A reel on which sweets and gaps take turns. What lands besides the symbols depends on the game that plays:
// `dress` has a line for each.
class S004Reel : public BlankReel {
 public:
  S004Reel() : BlankReel(Bounce::soft()) {}
  int symbolAbove(int landed) override;
  void land(int place, Symbol& cell) override;
  void SetForcedStopReel(Symbol::States state) override;

 private:
  S004ReelMachine& box() const;
  void dress(int row, Symbol& cell);  // of the window, as it comes in
};

}  // namespace tessarine
