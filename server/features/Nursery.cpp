/*
 * Chooses a game for each turn, builds a window that suits it and pays that window. spin() and
 * freeSpin() draw the game, windowOf() notes it in play.round and makes the window, and judge()
 * reads the note back to choose how to pay, so windowOf() has to run before judge(). windowFor()
 * takes the same way for a game ordered by name, and leaves marks in play.round for the spins that
 * follow.
 */
#include <algorithm>
#include <numeric>

#include "../Dealer.h"

namespace {

// Numbers drawn from the data are cast to these values and judge() sends them out in a field, so
// their order must not change.
enum Game { plain, babyWilds, longWild, multiplier, dadAttack };
const std::map<std::string, Game> orders{{"baby wilds", babyWilds},
                                         {"long wild", longWild},
                                         {"multiplier", multiplier},
                                         {"big chance", multiplier}};

// Four babies may play a game while the reels turn; in free games they always do.
class Nursery : public Dealer {
 public:
  using Dealer::Dealer;
  std::vector<std::string> words() const override {
    return {"loss",       "win",        "big win",    "baby wilds", "long wild",
            "multiplier", "big chance", "free games", "dad attack", "jackpot"};
  }

 protected:
  Deal spin(Play& play, Random& random) override;
  Deal freeSpin(Play& play, Random& random) override;
  Deal judge(const Window& window, Play& play, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;

 private:
  Window windowOf(Game game, Play& play, Random& random) const;
  Window gameWindow(Game game, const Play& play, Random& random) const;
  int drawn(const char* rule, Random& random) const { return drawMultiplier(games_.at(rule), random); }

  const Json& games_ = machine_.data.at("games");
};
const Feature<Nursery> feature("nursery");

Deal Nursery::spin(Play& play, Random& random) {
  const bool isPlain = play.round.contains("plain");
  const auto game = static_cast<Game>(isPlain ? plain : drawn("paid", random));
  return judge(windowOf(game, play, random), play, random);
}

Deal Nursery::freeSpin(Play& play, Random& random) {
  // The default is drawn even when "first" is set, so a random number is used up either way.
  // Erasing the mark limits the order to a single free game.
  const auto game = static_cast<Game>(play.round.value("first", drawn("free", random)));
  play.round.erase("first");
  return judge(windowOf(game, play, random), play, random);
}

// A game on a paid spin takes half a minute, so it wins.
Window Nursery::windowOf(Game game, Play& play, Random& random) const {
  play.round["game"] = game;
  if (game == plain) return deal(play, false, random);
  Window window;
  do window = gameWindow(game, play, random);
  while (!play.isFree && lineWins(machine_, window).pays == 0);
  return window;
}

// No game has symbols that start something else. Wilds come from the babies, or stand over a whole reel.
Window Nursery::gameWindow(Game game, const Play& play, Random& random) const {
  Window window = deal(play, true, random);
  if (game != babyWilds && game != longWild) return window;
  for (int& id : window)
    if (id == wild) id = random.below(8);
  std::vector<int> places(game == babyWilds ? machine_.cells() : machine_.reels);
  std::iota(places.begin(), places.end(), 0);
  // A place is a cell for baby wilds and a reel for a long one: with five reels, reel 2 fills
  // cells 2, 7, 12 and so on. Used places are erased so that none comes twice, and the number
  // drawn must not exceed the places there are.
  for (int left = drawn(game == babyWilds ? "wilds" : "longWilds", random); left > 0; --left) {
    const auto place = places.begin() + random.below(static_cast<int>(places.size()));
    for (int cell = *place; cell < machine_.cells(); cell += machine_.reels) {
      window[cell] = wild;
      if (game == babyWilds) break;
    }
    places.erase(place);
  }
  return window;
}

Deal Nursery::judge(const Window& window, Play& play, Random& random) {
  const int game = play.round.value("game", static_cast<int>(plain));
  if (game == plain) return Dealer::judge(window, play, random);
  Deal deal = payLines(window, play);
  deal.fields[play.isFree ? "FK" : "SK"] = game;
  Json& result = deal.results.front();
  if (game == multiplier) {
    const int times = play.round.value("times", drawn("multipliers", random));
    result["MT"] = times;
    // Only what the multiplier adds goes here, so it is worked out before the coins grow: 30 coins
    // times 20 leave 570 here and 600 in all.
    deal.unrecorded = deal.coins * (times - 1);
    deal.coins *= times;
  } else if (game == dadAttack) {  // each toy that is hit is a free game
    const auto toys = std::count_if(window.begin(), window.end(), [](int id) { return id <= 3; });
    // No more hits count than there are toys: four drawn with two toys in the window give two
    // games.
    const int games = std::min(drawn("hits", random), static_cast<int>(toys));
    result["FC"] = games;
    play.free += games;
  }
  play.round.erase("times");
  return deal;
}

Window Nursery::windowFor(const std::string& word, Play& play, Random& random) {
  if (const auto order = orders.find(word); order != orders.end()) {
    if (word == "big chance") play.round["times"] = random.chance(0.5) ? 20 : 1;
    return windowOf(order->second, play, random);
  }
  // Keeps spin() from drawing a game on top of what was ordered.
  play.round["plain"] = true;
  if (word != "dad attack") return Dealer::windowFor(word, play, random);
  // The attack belongs to the free games, so the order brings those and freeSpin() plays it in the
  // first of them.
  play.round["first"] = dadAttack;
  return Dealer::windowFor("free games", play, random);
}

}  // namespace
