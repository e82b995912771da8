#include <algorithm>

#include "Prizes.h"

namespace {

// Three reels with blanks, whose five lines pay in a way of their own. Cases open a bonus in which the player
// opens others, until one after the first is sold out; only there free games are won.
class Cases : public PickDealer {
 public:
  using PickDealer::PickDealer;

 protected:
  Window deal(const Play& play, bool free, Random& random) const override;
  Deal judge(const Window& window, Play& play, Random& random) override;
  Deal pick(Play& play, int choice, Random& random) override;

 private:
  static constexpr int cherry = 0, cases = 8, picks = 6;
  enum Kind { SoldOut, Credits, FreeGames };

  Coins linePays(const Window& line) const;
};
const Feature<Cases> feature("cases");

// A reel has one special symbol at most: in free games one that adds a game, else one that may start
// something.
Window Cases::deal(const Play& play, bool isFree, Random& random) const {
  Window window = Dealer::deal(play, isFree, random);
  for (int reel = 0; reel < machine_.reels; ++reel) {
    bool hasOne = false;
    for (int row = 0; row < machine_.rows; ++row) {
      int& id = window[row * machine_.reels + reel];
      if (id > wild && (hasOne || (id == freeSymbol) != isFree)) id = 1 + random.below(6);
      hasOne |= id > wild;
    }
  }
  return window;
}

Deal Cases::judge(const Window& window, Play& play, Random&) {
  if (const int games = count(window, freeSymbol); play.isFree && games > 0) {
    play.free += games;
    return {{result(window, games)}};
  }
  const int opening = count(window, bonus());
  if (!play.isFree && opening > 0 && opening + count(window, jackpotSymbol) >= 3) {
    play.picks = 1;
    return {{result(window, 0)}};
  }
  if (!play.isFree && count(window, jackpotSymbol) >= 3) return jackpot(window, 0, {}, play);
  return payLines(window, play, [this](const Window& line) { return linePays(line); });
}

// Cherries pay wherever they lie on a line, and nothing stands for them; a mix pays for one of each.
Coins Cases::linePays(const Window& line) const {
  if (const int cherries = count(line, cherry)) return machine_.symbol(cherry)->pays.at(cherries);
  for (const Json& mix : machine_.data.at("mixes")) {
    const Window of = mix.at("of");
    if (std::is_permutation(line.begin(), line.end(), of.begin())) return mix.at("pays");
  }
  const auto first = std::find_if(line.begin(), line.end(), [](int id) { return id != wild; });
  const int kind = first == line.end() ? wild : *first;
  const bool isAlike =
      kind >= 0 && kind <= wild && count(line, kind) + (kind == wild ? 0 : count(line, wild)) == 3;
  return isAlike ? machine_.symbol(kind)->pays.at(3) : 0;
}

Deal Cases::pick(Play& play, int, Random& random) {
  const bool withFreeGames = mustHoldFreeGames(play);
  const Prizes prizes(prizeList(), cases, random, [&](const auto& before, int kind) {
    if (before.empty()) return withFreeGames ? kind == FreeGames : kind != SoldOut;
    return kind != SoldOut || std::count(before.begin(), before.end(), SoldOut) == 0;
  });
  const auto end = std::find(prizes.kinds.begin(), prizes.kinds.begin() + picks, SoldOut);
  return prizes.pay(static_cast<int>(end - prizes.kinds.begin()), FreeGames, play);
}

}  // namespace
