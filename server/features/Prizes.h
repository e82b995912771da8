#pragma once

#include "../Dealer.h"

// What a pick finds, one thing after the other: drawn by chance from a list in the machine's file, each
// with its kind and value. One answer tells all; the first of them are paid.
struct Prizes {
  using Fits = std::function<bool(const std::vector<int>& before, int kind)>;  // may come after these kinds
  Prizes(const Json& list, int count, Random& random, const Fits& fits);
  // In line bets; those of one kind are free games.
  Deal pay(int paid, int freeGames, Play& play) const;

  std::vector<int> kinds, values;
};
