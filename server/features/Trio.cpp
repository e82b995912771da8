/*
 * Pays several windows dealt as one, set after set. Dealer::judge comes first, then judge draws a
 * multiplier for each set, tops up the coins and either hands out signs or, in free games, turns
 * added symbols into more games. Through "signs" and "multiplier" in play.round windowFor can fix
 * what would else be drawn by chance.
 */
#include <algorithm>

#include "../Dealer.h"

namespace {

// Three windows on one bet, each paid times a multiplier of its own. All three together bring free games, in
// which a symbol on the last reel of a window adds one.
class Trio : public Dealer {
 public:
  using Dealer::Dealer;
  std::vector<std::string> words() const override {
    return {"loss", "win", "big win", "multipliers", "signs", "free games", "jackpot"};
  }

 protected:
  Window deal(const Play& play, bool free, Random& random) const override;
  Deal judge(const Window& window, Play& play, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;

 private:
  int signs(const Play& play, Random& random) const;
  const Json& rules() const { return machine_.data.at("trio"); }
};
const Feature<Trio> feature("trio");

Window Trio::deal(const Play& play, bool free, Random& random) const {
  Window window = Dealer::deal(play, free, random);
  const int reels = machine_.reels, rows = machine_.rows;
  // The rows of the sets lie one below the other, and the index is the last cell of a row: with 3
  // rows and 3 reels, set 1 and row 0 give (3 + 0 + 1) * 3 - 1 = 11.
  for (int set = 0; free && set < machine_.sets; ++set)
    if (random.chance(rules().at("more")))
      window[(set * rows + random.below(rows) + 1) * reels - 1] = freeSymbol;
  return window;
}

// How many windows bring the sign of free games: all, none, or some for nothing.
int Trio::signs(const Play& play, Random& random) const {
  if (play.round.contains("signs")) return play.round["signs"];
  if (random.chance(rules().at("wins"))) return machine_.sets;
  // With three sets a tease shows one or two signs, never enough to win.
  return random.chance(rules().at("teases")) ? 1 + random.below(machine_.sets - 1) : 0;
}

Deal Trio::judge(const Window& window, Play& play, Random& random) {
  Deal deal = Dealer::judge(window, play, random);
  int left = deal.jackpot || play.isFree ? 0 : signs(play, random);
  if (left == machine_.sets) play.free = drawMultiplier(rules().at("games"), random);
  for (int set = 0; set < machine_.sets; ++set) {
    Json& result = deal.results[set];
    const int times = deal.jackpot ? 1
                      : play.round.contains("multiplier")
                          ? play.round["multiplier"].get<int>()
                          : drawMultiplier(rules().at(play.isFree ? "free" : "paid"), random);
    result["MT"] = times;
    // DV is in the coins once already, so times - 1 is added: 10 line bets at three times and a
    // bet of 2 add 40 coins.
    const Coins multiplied = result["DV"].get<Coins>() * (times - 1) * play.bet;
    deal.coins += multiplied;
    deal.unrecorded += multiplied;
    if (play.isFree) {
      const int more = count(result["SB"], freeSymbol);
      result["FC"] = more;
      play.free += more;
    } else {
      // Any of the windows that are left may have one.
      const bool has = random.below(machine_.sets - set) < left;
      result["FS"] = has ? 1 : 0;
      // Once left equals the number of windows to come, each of them gets a sign, so exactly the
      // wanted number is shown. With two signs for three windows, a miss in the first gives both
      // others one.
      left -= has;
    }
  }
  return deal;
}

Window Trio::windowFor(const std::string& word, Play& play, Random& random) {
  if (word == "jackpot") {
    Window window = deal(play, false, random);
    // Jackpot symbols dealt by chance go first, so that only the chosen window holds them, one on
    // each reel.
    std::replace(window.begin(), window.end(), jackpotSymbol, 0);
    const int set = random.below(machine_.sets), cells = machine_.rows * machine_.reels;
    for (int reel = 0; reel < machine_.reels; ++reel)
      window[set * cells + random.below(machine_.rows) * machine_.reels + reel] = jackpotSymbol;
    return window;
  }
  // Zero signs keep free games out, while each window pays nine times.
  if (word == "multipliers") play.round = {{"multiplier", 9}, {"signs", 0}};
  if (word == "signs") play.round["signs"] = machine_.sets - 1;
  if (word == "free games") play.round["signs"] = machine_.sets;
  return play.round.contains("signs") ? deal(play, false, random) : Window{};
}

}  // namespace
