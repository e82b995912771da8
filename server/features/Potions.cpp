#include <algorithm>

#include "../Dealer.h"

namespace {

// A pick finds two things: a potion, which holds free games, and a ring, which multiplies all that they will
// have won. The first of each list is the one.
class Potions : public Dealer {
 public:
  using Dealer::Dealer;
  std::vector<std::string> words() const override { return {"loss", "win", "big win", "potions", "jackpot"}; }

 protected:
  Window deal(const Play& play, bool free, Random& random) const override;
  Deal judge(const Window& window, Play& play, Random& random) override;
  Deal freeSpin(Play& play, Random& random) override;
  Deal pick(Play& play, int choice, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;

 private:
  static std::vector<int> found(const Json& chances, Random& random);
};
const Feature<Potions> feature("potions");

// The client counts both kinds together, so they never share a window. In free games a wild fills its reel.
Window Potions::deal(const Play& play, bool free, Random& random) const {
  Window window = Dealer::deal(play, free, random);
  if (count(window, bonusSymbol) > 0) std::replace(window.begin(), window.end(), jackpotSymbol, 0);
  for (int cell = 0; free && cell < machine_.cells(); ++cell) {
    if (window[cell] != wild) continue;
    for (int row = 0; row < machine_.rows; ++row) window[row * machine_.reels + cell % machine_.reels] = wild;
  }
  return window;
}

Deal Potions::judge(const Window& window, Play& play, Random& random) {
  if (count(window, bonusSymbol) < 3) return Dealer::judge(window, play, random);
  play.picks = 1;
  return {unpaid(window)};
}

Deal Potions::pick(Play& play, int, Random& random) {
  const std::vector<int> games = found(machine_.data.at("potions"), random);
  const std::vector<int> times = found(machine_.data.at("rings"), random);
  play.free = games.front();
  play.round["times"] = times.front();
  return {{}, {{"DV", games}, {"JD", times}, {"JK", 0}}};
}

std::vector<int> Potions::found(const Json& chances, Random& random) {
  std::vector<int> all{drawMultiplier(chances, random)};
  for (const auto& [value, chance] : chances.items())
    if (std::stoi(value) != all.front()) all.push_back(std::stoi(value));
  return all;
}

// The ring's part comes with the last game.
Deal Potions::freeSpin(Play& play, Random& random) {
  Deal deal = Dealer::freeSpin(play, random);
  if (play.free == 0) deal.coins += (play.won + deal.coins) * (play.round.at("times").get<Coins>() - 1);
  return deal;
}

Window Potions::windowFor(const std::string& word, Play& play, Random& random) {
  return word == "potions" ? scatter(deal(play, false, random), bonusSymbol, 3, random)
                           : Dealer::windowFor(word, play, random);
}

}  // namespace
