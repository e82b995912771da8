#include "../Dealer.h"

namespace {

// A classic machine, paid on the middle row, with symbols worth points that add up to jackpots.
class Points : public Dealer {
 public:
  using Dealer::Dealer;
  std::vector<std::string> words() const override { return {"loss", "win", "big win", "jackpot"}; }

 protected:
  Deal judge(const Window& window, Play& play, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;
};
const Feature<Points> feature("points");

Deal Points::judge(const Window& window, Play& play, Random&) {
  int points = 0;
  bool full = true;
  for (int reel = 0; reel < machine_.reels; ++reel) {
    const Symbol* symbol = machine_.symbol(machine_.at(window, 1, reel));
    points += symbol ? symbol->points : 0;
    full = full && symbol;
  }
  const Json& rules = machine_.data.at("points");
  const std::string key = std::to_string(points);
  if (rules.at("jackpots").contains(key)) {
    const int index = rules.at("jackpots")[key];
    // Jackpots that gather coins are answered in coins, the fixed ones in line bets.
    if (machine_.jackpots[index].share > 0) return jackpot(window, index, {100 + index}, play);
    return paid(window, static_cast<Coins>(machine_.jackpots[index].base), {}, play);
  }
  LineWins wins = lineWins(machine_, window);
  if (!wins.pays)
    wins.pays = points ? rules.at("pays").value(key, 0) : full ? machine_.data.value("any", 0) : 0;
  return paid(window, wins.pays, wins.pays ? std::vector<int>{1} : std::vector<int>{}, play);
}

Window Points::windowFor(const std::string& word, Play&, Random& random) {
  if (word != "jackpot") return {};
  const int columns[3] = {43, 43, 42 + random.below(2)};
  Window window(machine_.cells(), blank);
  for (int reel = 0; reel < machine_.reels; ++reel) window[machine_.reels + reel] = columns[reel];
  return window;
}

}  // namespace
