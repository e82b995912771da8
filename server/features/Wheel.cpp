/*
 * Starts a wheel when a window holds enough of the symbol set in the machine's file. For such a
 * window judge answers without coins and sets play.picks; pick then draws a slice and pays it. To
 * bring this about, windowFor scatters the symbols and leaves "jackpotOnly" in play.round, which
 * has to last until the pick.
 */
#include "../Dealer.h"

namespace {

// Bonus symbols start a wheel whose prize is asked for by a pick.
class Wheel : public Dealer {
 public:
  using Dealer::Dealer;
  std::vector<std::string> words() const override {
    return {"loss", "win", "big win", "free games", "wheel", "jackpot"};
  }

 protected:
  Deal judge(const Window& window, Play& play, Random& random) override;
  Deal pick(Play& play, int choice, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;
};
const Feature<Wheel> feature("wheel");

Deal Wheel::judge(const Window& window, Play& play, Random& random) {
  // Kept to tell afterwards whether Dealer::judge has added free games.
  const int free = play.free;
  Deal deal = Dealer::judge(window, play, random);
  const Json& wheel = machine_.data.at("wheel");
  // Free games won in the same window go first: their answer lists no coins and no wheel.
  if (play.free > free || count(window, wheel.at("symbol")) < wheel.at("count").get<int>()) return deal;
  play.picks = 1;
  return {{result(window, 1)}};
}

Deal Wheel::pick(Play& play, int, Random& random) {
  const Json& slices = machine_.data.at("wheel").at("slices");
  const bool jackpotOnly = play.round.value("jackpotOnly", false);
  // A zero chance keeps each slice at its index; with jackpotOnly there must be a slice with a
  // jackpot to draw.
  std::vector<double> chances;
  for (const Json& slice : slices)
    chances.push_back(jackpotOnly && !slice.contains("jackpot") ? 0 : slice["chance"].get<double>());
  const Json& slice = slices[random.weighted(chances)];
  if (!slice.contains("jackpot")) {
    const Coins pays = slice["pays"];
    return {{}, {{"DV", {pays}}, {"JK", 0}}, pays * play.bet};
  }
  const int index = slice["jackpot"];
  // These are coins already, while pays counts line bets: 20 at a bet of 5 gives 100.
  const Coins coins = takeJackpot(index, play);
  return {{}, {{"DV", {0}}, {"JK", 100 + index}, {"JD", bases()}}, coins, true};
}

Window Wheel::windowFor(const std::string& word, Play& play, Random& random) {
  if (word != "wheel" && word != "jackpot") return Dealer::windowFor(word, play, random);
  play.round["jackpotOnly"] = word == "jackpot";
  const Json& wheel = machine_.data.at("wheel");
  return scatter(deal(play, false, random), wheel.at("symbol"), wheel.at("count"), random);
}

}  // namespace
