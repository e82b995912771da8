#include <algorithm>

#include "../Dealer.h"

namespace {

// A werewolf leaves wilds on the reels in each free game, more of them when he is angry, and symbols that add
// games.
class Howl : public Dealer {
 public:
  using Dealer::Dealer;

 protected:
  Deal freeSpin(Play& play, Random& random) override;
};
const Feature<Howl> feature("howl");

// Each game pushes the reels down a step and each added one lifts them again: they never rise above their
// place.
Deal Howl::freeSpin(Play& play, Random& random) {
  const Json& wolf = machine_.data.at("wolf");
  Window window = deal(play, true, random);
  const auto put = [&](int symbol, int times) {
    for (int i = 0; i < times; ++i) window[random.below(machine_.cells())] = symbol;
  };
  const bool isAngry = random.chance(wolf.at("angry"));
  const auto& [fewest, most] = wolf.at(isAngry ? "angryWilds" : "wilds").get<std::pair<int, int>>();
  put(wild, fewest + random.below(most - fewest + 1));

  const int played = play.round.value("played", 0) + 1, added = play.round.value("added", 0);
  if (played > added && random.chance(wolf.at("adds")))
    put(bonusSymbol, 1 + random.below(std::min(2, played - added)));
  const int more = count(window, bonusSymbol);
  play.free += more;
  play.round["played"] = played;
  play.round["added"] = added + more;

  Deal deal = payLines(window, play);
  deal.results.front().update({{"MT", isAngry ? 1 : 0}, {"FC", more}});
  return deal;
}

}  // namespace
