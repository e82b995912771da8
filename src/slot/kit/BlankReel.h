#pragma once
#include "slot/kit/KitReel.h"

namespace tessarine {

// A reel on which symbols and blanks take turns. Whatever the strip held before, no symbol lands on a
// symbol and no blank on a blank: what is missing between them is put in.
class BlankReel : public KitReel {
 public:
  explicit BlankReel(Bounce bounce = Bounce::classic(), Symbol::States landed = Symbol::States::Base)
      : KitReel(std::move(bounce)), landed(landed) {}

  void land(int place, Symbol& cell) override;
  void BounceDown() override;
  void SetForcedStopReel(Symbol::States state) override;  // keeps what shows below the window

 private:
  const Symbol::States landed;  // what landed cells show
};

}  // namespace tessarine
