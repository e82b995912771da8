#include "Prizes.h"

namespace {

// Bonus symbols open a shooting range with a shot for each of them. One pick answers all shots; only there
// free games are won.
class Duel : public Dealer {
 public:
  using Dealer::Dealer;
  std::vector<std::string> words() const override {
    return {"loss", "win", "big win", "bonus", "free games", "jackpot"};
  }

 protected:
  Window deal(const Play& play, bool free, Random& random) const override;
  Deal judge(const Window& window, Play& play, Random& random) override;
  Deal pick(Play& play, int choice, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;

 private:
  static constexpr int targets = 8;
  enum Kind { Poster = 1, Money, FreeGames, Nothing };

  int bonus() const { return machine_.data.at("range").at("symbol"); }
};
const Feature<Duel> feature("duel");

// Every shot has its own symbol: jackpot symbols don't come among those of the bonus, and neither in free
// games.
Window Duel::deal(const Play& play, bool free, Random& random) const {
  Window window = Dealer::deal(play, free, random);
  const bool opens = count(window, bonus()) > 0;
  for (int& id : window)
    if (id > wild && (free || (opens && id != bonus()))) id = random.below(8);
  return window;
}

Deal Duel::judge(const Window& window, Play& play, Random& random) {
  const int shots = count(window, bonus());
  if (!play.isFree && shots >= 3) {
    play.picks = 1;
    play.round["shots"] = shots;
  }
  return Dealer::judge(window, play, random);
}

Deal Duel::pick(Play& play, int, Random& random) {
  const bool withFreeGames = play.round.value("withFreeGames", false);
  const Prizes prizes(
      machine_.data.at("range").at("prizes"), targets, random,
      [&](const auto& before, int kind) { return !withFreeGames || !before.empty() || kind == FreeGames; });
  return prizes.pay(play.round["shots"], FreeGames, play);
}

Window Duel::windowFor(const std::string& word, Play& play, Random& random) {
  if (word != "bonus" && word != "free games") return Dealer::windowFor(word, play, random);
  play.round["withFreeGames"] = word == "free games";
  return scatter(deal(play, false, random), bonus(), 3, random);
}

}  // namespace
