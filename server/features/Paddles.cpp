/*
 * Pays jackpots by the number of jackpot symbols, and in free games also pays rows of a board as
 * paddles fill them. deal() sorts out symbols that must not come together, judge() pays a jackpot
 * alone or else adds the board to the usual wins. The paddles gathered so far and the mark for an
 * ordered full board are both in play.round.
 */
#include <algorithm>

#include "../Dealer.h"

namespace {

// Every number of jackpot symbols wins a jackpot. In free games paddles fill a board, whose rows take one,
// two, three and so on; each pays as it is full.
class Paddles : public Dealer {
 public:
  using Dealer::Dealer;
  std::vector<std::string> words() const override;
  Json enter(Play&) override { return machine_.data.at("board"); }

 protected:
  Window deal(const Play& play, bool free, Random& random) const override;
  Deal judge(const Window& window, Play& play, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;

 private:
  static constexpr int paddle = 27;
  static constexpr const char* full = "full board";

  Coins fillBoard(int paddles, Play& play) const;
};
const Feature<Paddles> feature("paddles");

// windowFor() counts jackpot symbols by the distance from "full board", so the jackpots must
// follow it directly, smallest first.
std::vector<std::string> Paddles::words() const {
  return {"loss",         "win",           "big win",      "free games",    full,
          "mini jackpot", "minor jackpot", "maxi jackpot", "major jackpot", "grand jackpot"};
}

// Paddles come where their board hangs. Jackpot symbols would count among the free ones.
Window Paddles::deal(const Play& play, bool free, Random& random) const {
  Window window = Dealer::deal(play, free, random);
  const bool opens = count(window, freeSymbol) > 0;
  for (int& id : window)
    if (id == (free ? jackpotSymbol : paddle) || (id == jackpotSymbol && opens)) id = random.below(9);
  if (!free || !play.round.value("fills", false)) return window;
  // For an ordered full board each reel brings a paddle in every free game, so the board fills
  // quickly.
  for (int reel = 0; reel < machine_.reels; ++reel)
    window[random.below(machine_.rows) * machine_.reels + reel] = paddle;
  return window;
}

Deal Paddles::judge(const Window& window, Play& play, Random& random) {
  // More symbols mean a lower index: with five reels, five take jackpot 0 and one takes jackpot 4.
  if (const int cups = count(window, jackpotSymbol); cups > 0)
    return jackpot(window, machine_.reels - cups, {}, play);
  Deal deal = Dealer::judge(window, play, random);
  if (play.isFree) {
    deal.unrecorded = fillBoard(count(window, paddle), play);
    deal.coins += deal.unrecorded;
  }
  return deal;
}

Coins Paddles::fillBoard(int paddles, Play& play) const {
  const Json& rows = machine_.data.at("board");
  const int before = play.round.value("paddles", 0), after = before + paddles;
  play.round["paddles"] = after;
  Coins pays = 0;
  int fills = 0;  // paddles up to the end of the row
  for (std::size_t row = 0; row < rows.size(); ++row) {
    fills += static_cast<int>(row) + 1;
    // A row pays only in the game that reaches its end. Going from 2 paddles to 7 passes the ends
    // at 3 and 6, so the second and third rows pay; the first ended at 1 and the fourth ends at
    // 10.
    if (before < fills && fills <= after) pays += rows[row].get<Coins>();
  }
  return pays * play.bet;
}

Window Paddles::windowFor(const std::string& word, Play& play, Random& random) {
  // Set for every word, so that an earlier order for a full board does not linger.
  play.round["fills"] = word == full;
  const auto all = words();
  const auto place = std::find(all.begin(), all.end(), word) - std::find(all.begin(), all.end(), full);
  if (place > 0 && place <= machine_.reels)
    return scatter(deal(play, false, random), jackpotSymbol, static_cast<int>(place), random);
  return Dealer::windowFor(word == full ? "free games" : word, play, random);
}

}  // namespace
