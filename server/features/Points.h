#pragma once

#include "../Dealer.h"

// A classic machine, paid on the middle row, with symbols worth points that add up to jackpots.
class Points : public Dealer {
 public:
  using Dealer::Dealer;
  std::vector<std::string> words() const override { return {"loss", "win", "big win", "jackpot"}; }

 protected:
  Deal judge(const Window& window, Play& play, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;

  int pointsOf(int symbol) const;
  Coins pointsPay(int points) const;  // beside jackpots
  std::optional<Deal> pointsJackpot(const Window& window, int points, Play& play);
};
