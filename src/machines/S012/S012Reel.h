#pragma once
#include "slot/kit/KitReel.h"

namespace tessarine {

class S012Reel : public KitReel {
 public:
  S012Reel() : KitReel({0.15f, {{0, 0.1f}}, Tween::easeOutCubic}) {}

  // What waits above the window; -1: anything.
  void ChangeReadySymbol(int symbol);
  // Closes the gap that an ice cream has left. After it the next symbol waits above the window.
  engine::Routine BlankSymbolTween(int row, int next);
  void ChangeIceCreamSymbolWin();  // lights the ice creams in the window
};

}  // namespace tessarine
