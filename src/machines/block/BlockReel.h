#pragma once
#include "slot/kit/KitReel.h"

namespace tessarine {

// A reel of one cell. While it is held it keeps what it shows and doesn't spin.
class BlockReel : public KitReel {
 public:
  using KitReel::KitReel;
  Symbol& cell() const { return *GetStopSymbol(0); }

  bool Hold = false;
};

}  // namespace tessarine
