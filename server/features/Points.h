#pragma once

#include "../Dealer.h"

// A classic machine: three reels on which symbols and blanks take turns, paid on the middle row, and
// symbols worth points that add up to jackpots.
class Points : public Dealer {
 public:
  using Dealer::Dealer;

 protected:
  Window deal(Random& random, bool free) const override;
  Deal judge(const Window& window, Play& play) override;
  Window windowFor(const std::string& outcome, Random& random) override;
};
