/*
 * Deals one window that holds two orchards, the upper one in its first rows, and pays each by its
 * own middle row. deal() redraws until moving columns spoils no three of a kind. judge() reports
 * the window as dealt but pays the one that moved() makes of it, so the two must agree on which
 * columns move. windowFor() builds windows where a column goes up or down, or where one orchard
 * holds the jackpot.
 */
#include "Classic.h"

namespace {

constexpr int basket = 5, barrow = 6;
constexpr int jackpotLine = 100;

bool goesOver(int id) {
  return id == basket || id == barrow;
}

// Two orchards, each paid on its middle row. A basket or barrow that lies there in one of them alone first
// brings its column to the other one.
class Orchards : public Classic {
 public:
  using Classic::Classic;
  std::vector<std::string> words() const override {
    return {"loss", "win", "big win", "up", "down", "jackpot"};
  }

 protected:
  Window deal(const Play& play, bool free, Random& random) const override;
  Deal judge(const Window& window, Play& play, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;

 private:
  // The cell of the middle row, in the upper orchard or the lower one.
  int middle(const Window& window, int orchard, int reel) const {
    return machine_.at(window, orchard * machine_.rows + 1, reel);
  }
  bool moves(const Window& window, bool up) const;
  bool isThree(const Window& window, int orchard) const;
  Window moved(Window window) const;
};
const Feature<Orchards> feature("orchards");

// On the middle reel baskets are barrows. None comes where it would take a win away.
Window Orchards::deal(const Play& play, bool free, Random& random) const {
  // A column that comes over replaces the one below or above it, and could break three alike
  // there. Such a window is dropped and a new one dealt.
  for (;;) {
    Window window = Classic::deal(play, free, random);
    for (std::size_t i = 1; i < window.size(); i += machine_.reels)
      if (window[i] == basket) window[i] = barrow;
    const Window after = moved(window);
    const auto spoils = [&](int orchard) { return isThree(window, orchard) && !isThree(after, orchard); };
    if (!spoils(0) && !spoils(1)) return window;
  }
}

bool Orchards::isThree(const Window& window, int orchard) const {
  const int first = middle(window, orchard, 0);
  return first != blank && first == middle(window, orchard, 1) && first == middle(window, orchard, 2);
}

// The flag doubles as the number of the orchard a column leaves: up is 1, the lower one. Other
// columns may still go the other way.
bool Orchards::moves(const Window& window, bool up) const {
  for (int reel = 0; reel < machine_.reels; ++reel)
    if (goesOver(middle(window, up, reel)) && !goesOver(middle(window, !up, reel))) return true;
  return false;
}

// Columns are copied, so the orchard they leave keeps them. If both middle cells go over, or
// neither does, the column stays. With three rows and three reels, reel 2 going down copies cells
// 2, 5 and 8 to 11, 14 and 17.
Window Orchards::moved(Window window) const {
  const Window dealt = window;
  const int lower = machine_.rows * machine_.reels;
  for (int reel = 0; reel < machine_.reels; ++reel) {
    const bool down = goesOver(middle(dealt, 0, reel)), up = goesOver(middle(dealt, 1, reel));
    for (int cell = reel; cell < lower && up != down; cell += machine_.reels)
      window[down ? lower + cell : cell] = dealt[down ? cell : lower + cell];
  }
  return window;
}

Deal Orchards::judge(const Window& window, Play& play, Random&) {
  Deal deal{unpaid(window)};
  const Window after = moved(window);
  const auto pay = [&](Json& result, Coins dividend, Coins coins, int line) {
    result["DV"] = dividend;
    result["WL"] = {line};
    deal.coins += coins;
  };
  int orchard = 0;
  for (const Window& own : sets(after, machine_.sets)) {
    Json& result = deal.results[orchard];
    // The number goes up here whatever the outcome, so the result has to be fetched before. The
    // cell compared is the first of the middle row, which stands for all three once isThree()
    // holds.
    if (isThree(after, orchard++) && own[machine_.reels] == machine_.data.at("jackpot").at("symbol")) {
      const Coins coins = takeJackpot(0, play);
      // A jackpot tells its dividend in coins; the other wins tell it in line bets and multiply by
      // the bet for the coins.
      pay(result, coins, coins, jackpotLine);
      deal.jackpot = true;
      deal.fields["JD"] = bases();
    } else {
      Coins pays = rowPays(middleRow(own));
      // Single symbols count only if the row pays nothing, and then for one line bet at most.
      if (!pays) pays = std::min<Coins>(1, singlesPay(own));
      if (pays) pay(result, pays, pays * play.bet, 1);
    }
  }
  return deal;
}

Window Orchards::windowFor(const std::string& word, Play& play, Random& random) {
  Window window = deal(play, false, random);
  if (word == "up" || word == "down") {
    while (!moves(window, word == "up")) window = deal(play, false, random);
    return window;
  }
  if (word != "jackpot") return {};
  const int reels = machine_.reels, jackpot = machine_.data.at("jackpot").at("symbol");
  window.assign(window.size(), blank);
  const int orchard = random.below(machine_.sets);
  for (int reel = 0; reel < reels; ++reel) {
    window[(orchard * machine_.rows + 1) * reels + reel] = jackpot;
    // The other orchard gets symbols above and below its middle row, which stays blank so that
    // nothing there pays or moves. Taking one minus the orchard works for two sets only.
    for (const int row : {0, 2}) window[((1 - orchard) * machine_.rows + row) * reels + reel] = reel;
  }
  return window;
}

}  // namespace
