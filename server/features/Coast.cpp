/*
 * After the ordinary deal each reel of a free spin has its own chance to be overwritten with wilds
 * from top to bottom, whatever lay there; paid spins stay as dealt.
 */
#include "../Dealer.h"

namespace {

// In free games a wild fills its whole reel.
class Coast : public Dealer {
 public:
  using Dealer::Dealer;

 protected:
  Window deal(const Play& play, bool free, Random& random) const override {
    Window window = Dealer::deal(play, free, random);
    for (int reel = 0; free && reel < machine_.reels; ++reel) {
      if (!random.chance(machine_.data.at("free").at("wildReels"))) continue;
      for (int row = 0; row < machine_.rows; ++row) window[row * machine_.reels + reel] = wild;
    }
    return window;
  }
};
const Feature<Coast> feature("coast");

}  // namespace
