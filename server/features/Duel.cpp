#include "Duel.h"

#include <utility>

namespace {

constexpr int targets = 8;
enum Kind { Poster = 1, Money, FreeGames, Nothing };

}  // namespace

// Every shot has its own symbol: jackpot symbols don't come among those of the bonus, and neither in free
// games.
Window Duel::deal(Random& random, bool free) const {
  const int bonus = machine_.data["range"]["symbol"];
  Window window = Dealer::deal(random, free);
  const bool opens = count(window, bonus) > 0;
  for (int& id : window) {
    if (id > wild && (free || (opens && id != bonus))) id = random.below(8);
  }
  return window;
}

Deal Duel::judge(const Window& window, Play& play) {
  const int shots = count(window, machine_.data["range"]["symbol"]);
  if (!play.free && shots >= 3) play.picks = shots;
  return Dealer::judge(window, play);
}

Deal Duel::pick(Play& play, Random& random) {
  const Json& prizes = machine_.data["range"]["prizes"];
  const bool withFreeGames = std::exchange(freeNext_, false);
  Deal deal;
  std::vector<int> kinds, values;
  for (int i = 0; i < targets; ++i) {
    std::vector<double> chances;
    for (const Json& prize : prizes) {
      const bool fits = !withFreeGames || i > 0 || prize["kind"] == FreeGames;
      chances.push_back(fits ? prize["chance"].get<double>() : 0);
    }
    const Json& prize = prizes[random.weighted(chances)];
    const int value = prize["value"];
    kinds.push_back(prize["kind"]);
    values.push_back(value);
    if (i >= play.picks) continue;
    if (kinds.back() == FreeGames) {
      play.free += value;
    } else {
      deal.coins += value * play.bet;
    }
  }
  play.picks = 0;
  play.won = deal.coins;
  deal.fields = {{"PK", kinds}, {"DV", values}, {"BWKD", machine_.winClass(deal.coins, play.bet)}};
  return deal;
}

Window Duel::windowFor(const std::string& outcome, Random& random) {
  freeNext_ = outcome == "free games";
  if (outcome == "bonus" || freeNext_)
    return scatter(deal(random, false), machine_.data["range"]["symbol"], 3, random);
  return Dealer::windowFor(outcome, random);
}
