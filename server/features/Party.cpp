/*
 * Adds up the points of the whole window and pays them on top of the usual wins, unless the total
 * is a jackpot. The judging of jackpots and the pay for a total come from Points, the rest from
 * Dealer.
 */
#include "Points.h"

namespace {

// Points add up wherever they lie. Three and four pay beside the lines; a jackpot pays alone.
class Party : public Points {
 public:
  using Points::Points;
  std::vector<std::string> words() const override {
    return {"loss", "win", "big win", "free games", "points", "small jackpot", "jackpot"};
  }

 protected:
  Deal judge(const Window& window, Play& play, Random& random) override {
    int points = 0;
    for (const int symbol : window) points += pointsOf(symbol);
    if (auto won = pointsJackpot(window, points, play)) return *won;
    Deal deal = Dealer::judge(window, play, random);
    const Coins pays = pointsPay(points);
    Json& dividend = deal.results.front()["DV"];
    // The dividend is in line bets, so the points go in as they are and are multiplied by the bet
    // only for the coins.
    dividend = dividend.get<Coins>() + pays;
    deal.coins += pays * play.bet;
    return deal;
  }

  Window windowFor(const std::string& word, Play& play, Random& random) override {
    const int points = word == "jackpot"         ? 7 + random.below(3)
                       : word == "small jackpot" ? 5 + random.below(2)
                       : word == "points"        ? 3 + random.below(2)
                                                 : 0;
    if (!points) return Dealer::windowFor(word, play, random);
    Window window = scatter(deal(play, false, random), 41, machine_.reels, random);
    // Starts from one 41 per reel, taken as a point each, and every step up to 43 adds one. With
    // three reels, 8 points need five steps; 9 is the most they can reach.
    for (int left = points - machine_.reels; left > 0;) {
      int& symbol = window[random.below(machine_.cells())];
      if (symbol > 40 && symbol < 43) ++symbol, --left;
    }
    return window;
  }
};
const Feature<Party> feature("party");

}  // namespace
