/*
 * Pays coins and purses beside the lines. Windows pass through deal, which caps their coins, and
 * then judge, which pays the lines or, on three purses in a paid spin, asks for a pick, and adds
 * what the coins bring. The pick puts games into play.free and a multiplier into play.round, where
 * judge needs it in a free game, so it has to come first.
 */
#include <algorithm>

#include "../Dealer.h"
#include "../Game.h"

namespace {

constexpr int oneCoin = 41, threeCoins = 43;
constexpr int leastCoins = 3, leastJackpot = 5, mostCoins = 9;

// Ids 41, 42 and 43 count as one, two and three coins, lower ids as none.
int coinsOf(int id) {
  return std::max(0, id - oneCoin + 1);
}

int coinsIn(const Window& window) {
  int coins = 0;
  for (const int id : window) coins += coinsOf(id);
  return coins;
}

// Symbols bring one to three coins, which pay by their number and from five on win a jackpot, beside what the
// lines pay. Three purses let the player choose between many free games and high multipliers.
class Purse : public Dealer {
 public:
  explicit Purse(const Machine& machine) : Dealer(machine) {
    // Without purses on reels 1 and 3, counted from 0, the first ones can only land on reels 0 and
    // 2, where raisesHope looks for them.
    for (std::size_t i = 0; i < machine.symbols.size(); ++i)
      if (machine.symbols[i].id == purse) chances_[1][i] = chances_[3][i] = 0;
  }
  std::vector<std::string> words() const override {
    return {"loss", "win", "big win", "coins", "free games", "jackpot"};
  }

 protected:
  Window deal(const Play& play, bool free, Random& random) const override;
  Deal judge(const Window& window, Play& play, Random& random) override;
  Deal pick(Play& play, int choice, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;
  bool raisesHope(const Deal& deal) const override;

 private:
  static constexpr int purse = freeSymbol;
  Window withCoins(int coins, Play& play, Random& random) const;
};
const Feature<Purse> feature("purse");

Window Purse::deal(const Play& play, bool free, Random& random) const {
  Window window = Dealer::deal(play, free, random);
  // judge takes mostCoins - coins as the jackpot's index, which more than nine coins would make
  // negative. Each step takes one coin off: with eleven coins, a 43 found first becomes 42 and
  // then 41.
  for (int tooMany = coinsIn(window) - mostCoins; tooMany > 0;) {
    const auto rich = std::find_if(window.begin(), window.end(), [](int id) { return id > oneCoin; });
    --*rich, --tooMany;
  }
  return window;
}

// What the coins pay is told as one jackpot more.
Deal Purse::judge(const Window& window, Play& play, Random&) {
  const bool isPick = !play.isFree && count(window, purse) == 3;
  if (isPick) play.picks = 1;
  Deal deal = isPick ? Deal{unpaid(window)} : payLines(window, play);
  if (play.isFree) {
    // The line wins are in the sum once already, so only the surplus is added: 100 coins at
    // multiplier 3 give 200 more.
    deal.unrecorded = deal.coins * (play.round.at("multiplier").get<int>() - 1);
    deal.coins += deal.unrecorded;
  }
  const int coins = coinsIn(window);
  if (coins < leastCoins) return deal;
  deal.jackpot = coins >= leastJackpot;
  // Taken before the coins' own pay is added, so the class rests on the line wins alone.
  if (deal.jackpot && !play.isFree) deal.fields["BWKD"] = machine_.winClass(deal.coins, play.bet);
  // Nine coins take jackpot 0 and five take jackpot 4; three or four are looked up and paid in
  // line bets.
  const Coins pays = deal.jackpot ? takeJackpot(mostCoins - coins, play)
                                  : machine_.data.at("coins").at(std::to_string(coins)).get<int>() * play.bet;
  deal.coins += pays;
  deal.unrecorded += pays;
  deal.fields["JD"] = bases();
  deal.fields["JD"].push_back(pays);
  return deal;
}

// A purse on the first or the middle reel, or one coin less than a jackpot needs.
bool Purse::raisesHope(const Deal& deal) const {
  const Window window = windowOf(deal);
  int coins = 0;
  for (int row = 0; row < machine_.rows; ++row) {
    if (machine_.at(window, row, 0) == purse || machine_.at(window, row, 2) == purse) return true;
    // The last reel is left out, so the coins that raise hope must lie on the reels before it.
    for (int reel = 0; reel < machine_.reels - 1; ++reel) coins += coinsOf(machine_.at(window, row, reel));
  }
  return coins >= leastJackpot - 1;
}

Deal Purse::pick(Play& play, int choice, Random&) {
  const Json& choices = machine_.data.at("choices");
  if (choice >= static_cast<int>(choices.size())) throw Refusal{senseless};
  const Json& chosen = choices.at(choice);
  play.free += chosen.at("games").get<int>();
  play.round["multiplier"] = chosen.at("multiplier");
  return {{{{"DV", chosen.at("games")}, {"MT", chosen.at("multiplier")}}}};
}

Window Purse::withCoins(int coins, Play& play, Random& random) const {
  Window window = scatter(deal(play, false, random), oneCoin, std::min(coins, machine_.reels), random);
  // Cells without a coin, or with three, are passed over and drawn again. Nine coins wanted and
  // five in the window leave four to add.
  for (int left = coins - coinsIn(window); left > 0;) {
    int& id = window[random.below(machine_.cells())];
    if (id >= oneCoin && id < threeCoins) ++id, --left;
  }
  return window;
}

Window Purse::windowFor(const std::string& word, Play& play, Random& random) {
  if (word == "free games") return scatter(deal(play, false, random), purse, 3, random);
  if (word == "coins") return withCoins(leastCoins + random.below(2), play, random);
  if (word == "jackpot") return withCoins(leastJackpot + random.below(5), play, random);
  return {};
}

}  // namespace
