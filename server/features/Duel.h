#pragma once

#include "../Dealer.h"

// Bonus symbols open a shooting range with a shot for each of them. One pick answers all shots; only there
// free games are won.
class Duel : public Dealer {
 public:
  using Dealer::Dealer;
  Deal pick(Play& play, Random& random) override;

 protected:
  Window deal(Random& random, bool free) const override;
  Deal judge(const Window& window, Play& play) override;
  Window windowFor(const std::string& outcome, Random& random) override;

 private:
  bool freeNext_ = false;
};
