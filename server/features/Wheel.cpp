#include "Wheel.h"

#include <utility>

Deal Wheel::judge(const Window& window, Play& play) {
  Deal deal = Dealer::judge(window, play);
  const Json& wheel = machine_.data["wheel"];
  // Free games won in the same window go first: their answer lists no coins and no wheel.
  if (play.free || count(window, wheel["symbol"]) < wheel["count"].get<int>()) return deal;
  play.picks = 1;
  return answer(window, 1, {}, 0);
}

Deal Wheel::pick(Play& play, Random& random) {
  const Json& slices = machine_.data["wheel"]["slices"];
  const bool jackpotOnly = std::exchange(jackpotNext_, false);
  std::vector<double> chances;
  for (const Json& slice : slices)
    chances.push_back(jackpotOnly && !slice.contains("jackpot") ? 0 : slice["chance"].get<double>());
  const Json& slice = slices[random.weighted(chances)];
  --play.picks;

  Deal deal;
  if (slice.contains("jackpot")) {
    const int index = slice["jackpot"];
    deal.coins = takeJackpot(index, play);
    deal.jackpot = true;
    deal.fields = {{"DV", {0}}, {"JK", 100 + index}, {"JD", bases()}};
  } else {
    deal.coins = slice["pays"].get<Coins>() * play.bet;
    deal.fields = {{"DV", {slice["pays"]}}, {"JK", 0}};
  }
  deal.fields["BWKD"] = machine_.winClass(deal.coins, play.bet);
  return deal;
}

Window Wheel::windowFor(const std::string& outcome, Random& random) {
  if (outcome != "wheel" && outcome != "jackpot") return Dealer::windowFor(outcome, random);
  jackpotNext_ = outcome == "jackpot";
  const Json& wheel = machine_.data["wheel"];
  return scatter(deal(random, false), wheel["symbol"], wheel["count"], random);
}
