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

// Bonus symbols open a pick, and only there free games are won. The machine's file says in "bonus" which
// symbol it is, and what there is to find.
class PickDealer : public Dealer {
 public:
  using Dealer::Dealer;
  std::vector<std::string> words() const override {
    return {"loss", "win", "big win", "bonus", "free games", "jackpot"};
  }

 protected:
  Window windowFor(const std::string& word, Play& play, Random& random) override;
  int bonus() const { return machine_.data.at("bonus").at("symbol"); }
  const Json& prizeList() const { return machine_.data.at("bonus").at("prizes"); }
  static bool mustHoldFreeGames(const Play& play) { return play.round.value("withFreeGames", false); }
};
