#pragma once
#include "slot/Grid.h"
#include "slot/kit/KitReel.h"

namespace tessarine {

// A reel whose fillers come from a table of the machine's data file (`jsonReelStrips`; `jsonFreeReelStrips`
// in free games, where there is one), its column from top to bottom. What a code means is known to the set:
// GetJsonReelStripsSymbolIndex().
class DataReel : public KitReel {
 public:
  using KitReel::KitReel;
  int nextFiller() override;
  int symbolAbove(int) override { return nextFiller(); }

 protected:
  virtual const Grid& table() const;  // of this spin
};

}  // namespace tessarine
