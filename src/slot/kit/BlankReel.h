#pragma once
#include "slot/kit/DataReel.h"

namespace tessarine {

// A reel on which symbols and blanks take turns. Whatever the strip held before, no symbol comes in on a
// symbol and no blank on a blank: the reel spins on until its result fits, and what is missing all the same
// is put in as it lands. Its fillers come from the machine's data file, if there is one.
class BlankReel : public DataReel {
 public:
  explicit BlankReel(Bounce bounce = Bounce::classic(), Symbol::States landed = Symbol::States::Base)
      : DataReel(std::move(bounce)), landed_(landed) {}

  void comesIn(Symbol& cell) override;
  int nextFiller() override;
  int symbolAbove(int landed) override;
  void land(int place, Symbol& cell) override;
  void BounceDown() override;
  void SetForcedStopReel(Symbol::States state) override;  // keeps what shows below the window, if it fits

 protected:
  bool mayStop() const override;
  virtual Symbol::States stateOf(int) const { return landed_; }  // of a landed symbol
  virtual float landingSpeed() const;                            // nothing lands above it

 private:
  int between(bool blanks);
  const Symbol::States landed_;
};

}  // namespace tessarine
