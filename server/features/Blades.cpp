#include "Endless.h"

namespace {

// Two swords end the free games: one in the middle of the first reel, its twin in that of the last. Some
// wilds multiply what the row pays.
class Blades : public Endless {
 public:
  using Endless::Endless;

 protected:
  Window deal(const Play& play, bool free, Random& random) const override;
  Deal judge(const Window& window, Play& play, Random& random) override;
  bool isOver(const Window& row, Play&) const override {
    return row.front() == swords_.at(0) && row.back() == swords_.at(1);
  }
  Coins rowPays(const Window& row) const override;

 private:
  const Json& swords_ = free_.at("swords");
};
const Feature<Blades> feature("blades");

// Swords come in free games alone.
Window Blades::deal(const Play& play, bool free, Random& random) const {
  Window window = Endless::deal(play, free, random);
  const int reels = machine_.reels;
  for (int row = 0; free && row < machine_.rows; ++row) {
    int &first = window[row * reels], &last = window[row * reels + reels - 1];
    if (first != blank && random.chance(free_.at("swordChance"))) first = swords_.at(0);
    if (last != blank && random.chance(free_.at("swordChance"))) last = swords_.at(1);
  }
  return window;
}

// A jackpot is celebrated by itself, also among free games.
Deal Blades::judge(const Window& window, Play& play, Random& random) {
  Deal deal = Endless::judge(window, play, random);
  deal.isApart = deal.jackpot;
  return deal;
}

Coins Blades::rowPays(const Window& row) const {
  Coins pays = Endless::rowPays(row);
  for (const int id : row)
    if (id != blank) pays *= machine_.data.at("times").value(machine_.symbol(id)->name, 1);
  return pays;
}

}  // namespace
