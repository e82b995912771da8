#include "Prizes.h"

namespace {

// Bonus symbols open a shooting range with a shot for each of them. One pick answers all shots; only there
// free games are won.
class Duel : public PickDealer {
 public:
  using PickDealer::PickDealer;

 protected:
  Window deal(const Play& play, bool free, Random& random) const override;
  Deal judge(const Window& window, Play& play, Random& random) override;
  Deal pick(Play& play, int choice, Random& random) override;

 private:
  static constexpr int targets = 8;
  enum Kind { Poster = 1, Money, FreeGames, Nothing };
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
  const bool withFreeGames = mustHoldFreeGames(play);
  const Prizes prizes(prizeList(), targets, random, [&](const auto& before, int kind) {
    return !withFreeGames || !before.empty() || kind == FreeGames;
  });
  return prizes.pay(play.round["shots"], FreeGames, play);
}

}  // namespace
