#pragma once

#include "../Dealer.h"

// Bonus symbols start a wheel whose prize is asked for by a pick.
class Wheel : public Dealer {
 public:
  using Dealer::Dealer;
  Deal pick(Play& play, Random& random) override;

 protected:
  Deal judge(const Window& window, Play& play) override;
  Window windowFor(const std::string& outcome, Random& random) override;

 private:
  bool jackpotNext_ = false;
};
