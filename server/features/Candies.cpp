#include <algorithm>

#include "../Dealer.h"
#include "../Game.h"

namespace {

// Candies lie on the symbols. Three in a paid spin, or collected over free ones, win one of seven bonus
// games: a wheel with free games, or one whose spins are all told by one pick.
class Candies : public Dealer {
 public:
  using Dealer::Dealer;
  std::vector<std::string> words() const override;

 protected:
  Window deal(const Play& play, bool free, Random& random) const override;
  Deal judge(const Window& window, Play& play, Random& random) override;
  Deal pick(Play& play, int choice, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;
  bool raisesHope(const Deal& deal) const override;

 private:
  enum Bonus { Wheel = 1, Girl };  // and the others, in the order of the machine's list
  static constexpr int winning = 3;

  const Json& luck(bool free) const { return machine_.data.at("luck").at(free ? "free" : "paid"); }
  const Json& bonuses() const { return machine_.data.at("bonuses"); }
  int drawBonus(const Play& play, Random& random) const;
  Window candies(const Window& window, double chance, Random& random) const;

  Deal girl(const Json& game, const Play& play, Random& random) const;
  Deal boy(const Json& game, const Play& play, Random& random) const;
  Deal stepmother(const Json& game, const Play& play, Random& random) const;
  Deal dad(const Json& game, const Play& play, Random& random) const;
  Deal witch(const Json& game, const Play& play, Random& random) const;
  Deal pigeon(const Json& game, const Play& play, Random& random) const;

  Window drawn(Random& random) const;
  Window drawn(Random& random, bool wins, const std::vector<int>& wilds = {}) const;
  Window withWilds(Window window, const std::vector<int>& reels) const;
  void addSpin(Deal& deal, const Window& window, int multiplier, const Play& play) const;
  static std::vector<int> choices(const Json& chances);
};
const Feature<Candies> feature("candies");

std::vector<std::string> Candies::words() const {
  std::vector<std::string> words{"loss", "win", "big win", "jackpot"};
  for (const Json& bonus : bonuses()) words.push_back(bonus.at("name"));
  return words;
}

// The wheel comes again only while a round has few free games: it could go on for an hour.
int Candies::drawBonus(const Play& play, Random& random) const {
  std::vector<double> chances;
  for (const Json& bonus : bonuses()) chances.push_back(bonus.at("chance"));
  if (play.round.value("games", 0) >= 20) chances.front() = 0;
  return Wheel + random.weighted(chances);
}

// Lines that hold three alike are rarer than a player likes, so some windows are drawn until they win. Free
// games have no jackpot.
Window Candies::deal(const Play& play, bool free, Random& random) const {
  if (random.chance(luck(free).at("wins"))) return drawn(random, true);
  for (;;) {
    Window window = Dealer::deal(play, free, random);
    if (!free || count(window, jackpotSymbol) < 3) return window;
  }
}

// One a reel at most, and none beside a jackpot symbol, which would hide them.
Window Candies::candies(const Window& window, double chance, Random& random) const {
  Window candies(window.size());
  for (int reel = 0; reel < machine_.reels && !count(window, jackpotSymbol); ++reel) {
    if (!random.chance(chance)) continue;
    std::vector<double> rows;
    for (int row = 0; row < machine_.rows; ++row) rows.push_back(machine_.at(window, row, reel) != blank);
    const int row = random.weighted(rows);
    candies[row * machine_.reels + reel] = rows[row] > 0;
  }
  return candies;
}

Deal Candies::judge(const Window& window, Play& play, Random& random) {
  Deal deal = Dealer::judge(window, play, random);
  const int ordered = play.round.value("ordered", 0);
  play.round.erase("ordered");
  const double chance = ordered ? 1 : luck(play.isFree).at("candies").get<double>();
  const Window candies = this->candies(window, chance, random);
  int collected = count(candies, 1) + play.round.value("candies", 0), bonus = 0, games = 0;
  if (collected >= winning) {
    collected -= winning;
    bonus = ordered ? ordered : drawBonus(play, random);
    if (bonus == Wheel) {
      games = drawMultiplier(bonuses().front().at("games"), random);
      play.free += games;
      play.round["games"] = play.round.value("games", 0) + games;
    } else {
      play.picks = 1;
      play.round["due"] = bonus;
    }
  }
  if (play.isFree) play.round["candies"] = collected;
  deal.results.front().update({{"CD", candies}, {"BG", bonus}, {"FC", games}});
  return deal;
}

// On the first reel a candy does as well as a jackpot symbol.
bool Candies::raisesHope(const Deal& deal) const {
  const Window candies = deal.results.front().at("CD");
  for (int row = 0; row < machine_.rows; ++row)
    if (machine_.at(candies, row, 0) > 0) return true;
  return Dealer::raisesHope(deal);
}

Window Candies::windowFor(const std::string& word, Play& play, Random& random) {
  for (std::size_t i = 0; i < bonuses().size(); ++i) {
    if (bonuses()[i].at("name") != word) continue;
    play.round["ordered"] = Wheel + i;
    return drawn(random);
  }
  return Dealer::windowFor(word, play, random);
}

// ---- bonus games: all their spins at once ----

Deal Candies::pick(Play& play, int choice, Random& random) {
  static constexpr Deal (Candies::*games[])(const Json&, const Play&, Random&) const = {
      &Candies::girl, &Candies::boy, &Candies::stepmother, &Candies::dad, &Candies::witch, &Candies::pigeon};
  const int due = play.round.at("due");
  if (choice != 0 && choice != due) throw Refusal{senseless};
  Deal deal;
  do deal = (this->*games[due - Girl])(bonuses().at(due - Wheel), play, random);
  while (deal.coins == 0);  // nobody plays so long for nothing
  return deal;
}

// Every box has a multiplier in its middle, where a gap lies; 0 for one that wins nothing.
Deal Candies::girl(const Json& game, const Play& play, Random& random) const {
  Deal deal;
  for (int sets = 1 + drawMultiplier(game.at("boxes"), random); sets > 0; --sets) {
    const int multiplier = drawMultiplier(game.at("multipliers"), random);
    Window window;
    do window = drawn(random, multiplier > 0);
    while (machine_.at(window, 1, 1) != blank);
    addSpin(deal, window, multiplier, play);
  }
  return deal;
}

Deal Candies::boy(const Json& game, const Play& play, Random& random) const {
  Deal deal;
  for (int spins = drawMultiplier(game.at("spins"), random); spins > 0; --spins)
    addSpin(deal, drawn(random, random.chance(game.at("wins")), {1}), 1, play);
  return deal;
}

Deal Candies::stepmother(const Json& game, const Play& play, Random& random) const {
  for (Deal deal;; deal = {}) {
    Window window = drawn(random);
    for (int& id : window)
      if (id != blank && random.chance(game.at("wilds"))) id = wild;
    addSpin(deal, window, 1, play);
    if (count(window, wild) && deal.coins) return deal;
  }
}

Deal Candies::dad(const Json& game, const Play& play, Random& random) const {
  Deal deal;
  for (int spins = game.at("spins"); spins > 0; --spins) {
    std::vector<int> reels{0, 1, 2};
    std::rotate(reels.begin(), reels.begin() + random.below(3), reels.end());
    reels.resize(drawMultiplier(game.at("columns"), random));
    addSpin(deal, withWilds(drawn(random), reels), 1, play);
  }
  return deal;
}

// No reel turns: the last of her bubbles pays what it shows.
Deal Candies::witch(const Json& game, const Play& play, Random& random) const {
  Deal deal = paid(drawn(random, false), drawMultiplier(game.at("pays"), random), {}, play);
  deal.results.front()["MT"] = 1;
  deal.fields["PL"] = choices(game.at("pays"));
  return deal;
}

// The cookie that it eats multiplies all spins.
Deal Candies::pigeon(const Json& game, const Play& play, Random& random) const {
  const int multiplier = drawMultiplier(game.at("multipliers"), random);
  Deal deal{{}, {{"PL", choices(game.at("multipliers"))}}};
  for (int spins = game.at("spins"); spins > 0; --spins) {
    const bool wins = random.chance(game.at("wins"));
    addSpin(deal, drawn(random, wins), multiplier, play);
  }
  return deal;
}

// Without jackpot symbols.
Window Candies::drawn(Random& random) const {
  Window window = Dealer::deal({}, true, random);
  std::replace(window.begin(), window.end(), jackpotSymbol, machine_.symbols.front().id);
  return window;
}

// It wins or not, with these reels all wild.
Window Candies::drawn(Random& random, bool wins, const std::vector<int>& wilds) const {
  for (;;) {
    Window window = withWilds(drawn(random), wilds);
    if ((lineWins(machine_, window).pays > 0) == wins) return window;
  }
}

Window Candies::withWilds(Window window, const std::vector<int>& reels) const {
  for (const int reel : reels)
    for (int row = 0; row < machine_.rows; ++row) window[row * machine_.reels + reel] = wild;
  return window;
}

void Candies::addSpin(Deal& deal, const Window& window, int multiplier, const Play& play) const {
  const LineWins wins = lineWins(machine_, window);
  deal.results.push_back(result(window, wins.pays, wins.lines));
  deal.results.back()["MT"] = multiplier;
  deal.coins += wins.pays * multiplier * play.bet;
}

std::vector<int> Candies::choices(const Json& chances) {
  std::vector<int> choices;
  for (const auto& [value, chance] : chances.items()) choices.push_back(std::stoi(value));
  return choices;
}

}  // namespace
