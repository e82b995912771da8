#pragma once
#include "slot/kit/KitReel.h"

namespace tessarine {

// A reel on which symbols and blanks take turns. Whatever the strip held before, no symbol comes in on a
// symbol and no blank on a blank: what is missing between them is put in as the reel lands.
class BlankReel : public KitReel {
 public:
  explicit BlankReel(Bounce bounce = Bounce::classic(), Symbol::States landed = Symbol::States::Base)
      : KitReel(std::move(bounce)), landed_(landed) {}

  void comesIn(Symbol& cell) override;
  int nextFiller() override;
  void land(int place, Symbol& cell) override;
  void BounceDown() override;
  void SetForcedStopReel(Symbol::States state) override;  // keeps what shows below the window, if it fits

 protected:
  bool mayStop() const override;
  virtual Symbol::States stateOf(int) const { return landed_; }  // of a landed symbol
  virtual float landingSpeed() const;                            // nothing lands above it

 private:
  const Symbol::States landed_;
};

}  // namespace tessarine
