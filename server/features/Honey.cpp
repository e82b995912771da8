/*
 * Plays a classic machine whose middle row can also win free games, with a multiplier drawn at
 * their end. judge looks for the free games first and leaves other windows to Classic, adding the
 * row of the pay board to a win. freeSpin watches for the last game and raises the total.
 */
#include <set>

#include "Classic.h"

namespace {

// Three alike in the middle row win, also three fruits of any kind. The last free game may multiply what all
// of them have won.
class Honey : public Classic {
 public:
  using Classic::Classic;
  std::vector<std::string> words() const override {
    return {"loss", "win", "big win", "free games", "multiplier", "jackpot"};
  }

 protected:
  Deal judge(const Window& window, Play& play, Random& random) override;
  Deal freeSpin(Play& play, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;

 private:
  int boardRow(Coins pays) const;

  const Json& free_ = machine_.data.at("free");
};
const Feature<Honey> feature("honey");

Deal Honey::judge(const Window& window, Play& play, Random& random) {
  const Window row = middleRow(window);
  int cars = 0;
  for (const int symbol : free_.at("symbols")) cars += count(row, symbol);
  // The jackpot symbol stands in for a car, but at least one real car is needed: a row of jackpot
  // symbols alone goes on to Classic::judge.
  if (cars && cars + count(row, machine_.data.at("jackpot").at("symbol")) == machine_.reels) {
    const int games = free_.at("games");
    play.free += games;
    return {{result(window, games, {0})}};
  }
  Deal deal = Classic::judge(window, play, random);
  if (!deal.jackpot && deal.coins > 0) deal.results.front()["WL"] = {boardRow(rowPays(row))};
  return deal;
}

// The board beside the reels has a row for each pay, the highest on top.
int Honey::boardRow(Coins pays) const {
  // Equal pays share a row. With pays of 100, 50 and 20, a win of 50 is in row 2.
  std::set<Coins, std::greater<>> rows;
  for (const Symbol& symbol : machine_.symbols)
    if (!symbol.pays.empty()) rows.insert(symbol.pays.at(machine_.reels));
  for (const Json& mix : machine_.data.at("mixes")) rows.insert(mix.at("pays").get<Coins>());
  return static_cast<int>(std::distance(rows.begin(), rows.find(pays))) + 1;
}

Deal Honey::freeSpin(Play& play, Random& random) {
  Deal deal = Classic::freeSpin(play, random);
  const Coins total = play.won + deal.coins;
  if (play.free > 0 || total == 0) return deal;
  int multiplier = 0;
  // A 0 means no multiplier. If windowFor promised one it is drawn again, so the list must hold
  // another value.
  do multiplier = drawMultiplier(free_.at("multipliers"), random);
  while (multiplier == 0 && play.round.contains("multiplied"));
  deal.results.front()["MT"] = multiplier;
  // The earlier wins are already in play.won, so only the difference is added: 80 before and 20
  // now, times 3, adds 200 and makes 300 in all.
  if (multiplier > 0) deal.coins += (multiplier - 1) * total;
  return deal;
}

Window Honey::windowFor(const std::string& word, Play& play, Random& random) {
  const bool isMultiplied = word == "multiplier";
  if (!isMultiplied && word != "free games") return Classic::windowFor(word, play, random);
  if (isMultiplied) play.round["multiplied"] = true;
  Window window(machine_.cells(), blank);
  const std::vector<int> cars = free_.at("symbols");
  for (int reel = 0; reel < machine_.reels; ++reel)
    window[machine_.reels + reel] = cars[random.below(static_cast<int>(cars.size()))];
  return window;
}

}  // namespace
