/*
 * Gives coins their values, pays them when they reach across the first three reels and otherwise
 * pays as Dealer does. judge() works on two copies of the window: one with values for the sum and
 * the client, one where every coin looks alike for counting. Outside free games the coins also go
 * into a box, of which play.kept holds just the total; level() derives the rest from it.
 */
#include <algorithm>

#include "../Dealer.h"

namespace {

// Coins land with a value. Outside free games they fill a box, level by level; a full one brings free games.
// One on each of the first three reels pays what the coins are worth, up to the first reel without any.
class Piggy : public Dealer {
 public:
  using Dealer::Dealer;
  std::vector<std::string> words() const override {
    return {"loss", "win", "big win", "coins", "free games", "jackpot"};
  }
  Json enter(Play& play) override { return {level(play)}; }

 protected:
  Window deal(const Play& play, bool free, Random& random) const override;
  Deal judge(const Window& dealt, Play& play, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;

 private:
  static constexpr int coin = bonusSymbol, plain = 8, leastValued = 100;  // a value is told ten times as high
  static constexpr int bonusReels = 3;
  // A coin has three forms: not yet valued, plain without a value, and valued. Values in the data
  // must be at least 10, or ten times the value would not be known as a coin.
  static bool isCoin(int id) { return id == coin || id == plain || id >= leastValued; }

  int drawValue(const Play& play, Random& random) const;
  int coinReels(const Window& window) const;  // from the left
  Coins coinsOn(const Window& window, int reels) const;
  int level(const Play& play) const;  // of the box, from 1
  void fillBox(int coins, Play& play) const;

  const std::vector<int> values_ = machine_.data.at("coins"), box_ = machine_.data.at("box");
};
const Feature<Piggy> feature("piggy");

// Every fifth bet brings richer coins.
int Piggy::drawValue(const Play& play, Random& random) const {
  const Json& chances = machine_.data.at("coinChances");
  const auto bet = std::find(machine_.bets.begin(), machine_.bets.end(), play.bet) - machine_.bets.begin();
  // With twelve bets and three rows of chances, bets 0 to 4 use row 0, 5 to 9 row 1, and the last
  // two row 2. The cap keeps higher bets on the last row.
  return values_[random.weighted(chances.at(std::min<std::size_t>(bet / 5, chances.size() - 1)))];
}

int Piggy::coinReels(const Window& window) const {
  int reel = 0;
  const auto holdsCoin = [&] {
    for (int row = 0; row < machine_.rows; ++row)
      if (isCoin(machine_.at(window, row, reel))) return true;
    return false;
  };
  while (reel < machine_.reels && holdsCoin()) ++reel;
  return reel;
}

Coins Piggy::coinsOn(const Window& window, int reels) const {
  Coins sum = 0;
  for (int reel = 0; reel < reels; ++reel)
    for (int row = 0; row < machine_.rows; ++row)
      if (const int id = machine_.at(window, row, reel); id >= leastValued) sum += id / 10;
  return sum;
}

// Where the coins pay, no line does.
Window Piggy::deal(const Play& play, bool free, Random& random) const {
  Window window = Dealer::deal(play, free, random);
  // Changes only ids up to the wild and tries again, since the new symbols may win as well.
  while (coinReels(window) >= bonusReels && lineWins(machine_, window).pays > 0)
    for (int& id : window)
      if (id <= wild) id = random.below(8);
  return window;
}

Deal Piggy::judge(const Window& dealt, Play& play, Random& random) {
  Window window = dealt, symbols = dealt;
  for (int& id : window)
    if (id == coin) id = 10 * drawValue(play, random);
  for (int& id : symbols)
    if (isCoin(id)) id = coin;
  const int reels = coinReels(symbols);
  Deal deal = reels < bonusReels ? Dealer::judge(symbols, play, random)
                                 : paid(symbols, coinsOn(window, reels), {}, play);
  // Has to come before level() is asked below, so that the client hears of the level after this
  // spin's coins.
  if (!play.isFree) fillBox(count(symbols, coin), play);
  Json& result = deal.results.front();
  result["SB"] = window;
  result["MT"] = play.isFree ? machine_.winClass(deal.coins, play.bet) > 0 : level(play);
  return deal;
}

// Takes the sizes off the total one by one. With a box of 10 and 20, 15 coins give level 2 and 30
// give level 3, one past the last, which means full.
int Piggy::level(const Play& play) const {
  int coins = play.kept.value("coins", 0), level = 1;
  for (const int size : box_) {
    if (coins < size) break;
    coins -= size;
    ++level;
  }
  return level;
}

void Piggy::fillBox(int coins, Play& play) const {
  play.kept["coins"] = play.kept.value("coins", 0) + coins;
  if (level(play) <= static_cast<int>(box_.size())) return;
  // Coins beyond the full box are dropped, and the next box starts at level 1.
  play.kept["coins"] = 0;
  play.free = machine_.data.at("free").at("games");
}

Window Piggy::windowFor(const std::string& word, Play& play, Random& random) {
  if (word == "coins") {
    Window window;
    do {
      window = scatter(Dealer::deal(play, false, random), coin, 0, random);
      // One coin on each of these reels is enough to pay; the window is dealt anew if a line would
      // win too.
      for (int reel = 0; reel < bonusReels; ++reel)
        window[random.below(machine_.rows) * machine_.reels + reel] = coin;
    } while (lineWins(machine_, window).pays > 0);
    return window;
  }
  if (word != "free games") return Dealer::windowFor(word, play, random);
  // Leaves the box one coin short, so that the one scattered below fills it: 29 of 30 for sizes 10
  // and 20.
  int most = -1;
  for (const int size : box_) most += size;
  play.kept["coins"] = most;
  return scatter(deal(play, false, random), coin, 1, random);
}

}  // namespace
