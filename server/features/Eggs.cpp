/*
 * Deals windows in which eggs, kept as negative ids, and free symbols can each earn the player a
 * pick. judge grants that pick, adds free games or pays the lines. pick then looks into
 * play.round: stored eggs go to gather, which plays the spins of the nest and lets pay add up the
 * coins; without them the choice sets the number of free games and a multiplier. That multiplier
 * stays in play.round for later line wins and eggs.
 */
#include <algorithm>
#include <array>
#include <numeric>

#include "../Dealer.h"
#include "../Game.h"

namespace {

// Positions in machine_.jackpots, also passed to takeJackpot, so their order must match the
// machine's data.
enum Meter { Grand, Major, Maxi };

// Three free symbols let the player choose between many free games and high ones. Five eggs, each with its
// value, open a nest: more of them come in spins of their own, and open its upper rows.
class Eggs : public Dealer {
 public:
  using Dealer::Dealer;
  std::vector<std::string> words() const override {
    return {"loss", "win", "big win", "free games", "bonus", "jackpot"};
  }

 protected:
  Window deal(const Play& play, bool free, Random& random) const override;
  Deal judge(const Window& window, Play& play, Random& random) override;
  Deal pick(Play& play, int choice, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;
  bool raisesHope(const Deal& deal) const override;

 private:
  using Values = std::vector<int>;
  using Rows = std::array<Values, 4>;  // those that are always open, and one above the other

  // An egg worth 5 lies in the window as -5. Values must therefore be above 0, or the egg would
  // pass for a symbol.
  static bool isEgg(int id) { return id < 0; }
  static Coins multiplier(const Play& play) { return play.round.value("multiplier", Coins(1)); }
  int egg(Random& random) const { return drawMultiplier(eggs_.at("values"), random); }
  int openRows(const Rows& rows) const;
  Deal gather(Play& play, Random& random);
  Deal pay(const Rows& rows, Play& play);

  const Json& eggs_ = machine_.data.at("eggs");
};
const Feature<Eggs> feature("eggs");

// Every second reel may have a free symbol.
Window Eggs::deal(const Play& play, bool free, Random& random) const {
  Window window = Dealer::deal(play, free, random);
  for (int& id : window)
    if (random.chance(eggs_.at("chance"))) id = -egg(random);
  // This comes after the eggs, so a free symbol may replace one. With five reels, reels 0, 2 and 4
  // get one at most here.
  for (int reel = 0; reel < machine_.reels; reel += 2)
    if (random.chance(machine_.data.at("free").at("chance")))
      window[random.below(machine_.rows) * machine_.reels + reel] = freeSymbol;
  return window;
}

Deal Eggs::judge(const Window& window, Play& play, Random&) {
  // Free symbols go before eggs, and both before lines: a window with three of them stores no eggs
  // and pays no line.
  if (count(window, freeSymbol) >= 3) {
    if (!play.isFree) {
      play.picks = 1;
      return {{result(window, 0)}};
    }
    const int games = machine_.data.at("free").at("more");
    play.free += games;
    return {{result(window, games)}};
  }
  Values eggs;
  for (const int id : window)
    if (isEgg(id)) eggs.push_back(-id);
  if (eggs.size() >= eggs_.at("least").get<std::size_t>()) {
    play.picks = 1;
    // gather takes the eggs from here, and their presence tells pick which bonus is due.
    play.round["eggs"] = eggs;
    return {{result(window, 0)}};
  }
  Deal deal = payLines(window, play);
  deal.coins *= multiplier(play);
  return deal;
}

// A free symbol on the first reel, or two eggs before the last one.
bool Eggs::raisesHope(const Deal& deal) const {
  const Window window = windowOf(deal);
  int eggs = 0;
  for (int row = 0; row < machine_.rows; ++row) {
    if (machine_.at(window, row, 0) == freeSymbol) return true;
    for (int reel = 0; reel < machine_.reels - 1; ++reel) eggs += isEgg(machine_.at(window, row, reel));
  }
  return eggs >= 2;
}

Deal Eggs::pick(Play& play, int choice, Random& random) {
  if (play.round.contains("eggs")) {
    if (choice != 0) throw Refusal{senseless};
    return gather(play, random);
  }
  const Json& packages = machine_.data.at("packages");
  if (choice > static_cast<int>(packages.size())) throw Refusal{senseless};
  // Choices 0 and 1 both take the first package, 2 takes the second.
  const Json& package = packages.at(std::max(choice, 1) - 1);
  const int games = package.at("games"), multiplier = package.at("multiplier");
  play.free = games;
  play.round["multiplier"] = multiplier;
  return {{{{"DV", games}, {"MT", multiplier}}}};
}

// ---- the nest ----

// A row opens once enough eggs lie in those below it.
int Eggs::openRows(const Rows& rows) const {
  // Just the eggs of open rows count. With thresholds 10 and 15, ten eggs in rows[0] open the next
  // row, and five already waiting there open the one after it at once. Four rows allow three
  // thresholds at most.
  std::size_t open = 1, count = rows[0].size();
  for (const std::size_t needed : eggs_.at("opens")) {
    if (count < needed) break;
    count += rows[open++].size();
  }
  return static_cast<int>(open);
}

// Three spins, and three again whenever eggs were gathered. The client is told what came into which row.
Deal Eggs::gather(Play& play, Random& random) {
  constexpr std::array<std::size_t, 4> room{15, 5, 5, 5};
  const auto counted = [this](const Rows& rows) {
    return std::accumulate(rows.begin(), rows.begin() + openRows(rows), std::size_t{0},
                           [](std::size_t sum, const Values& row) { return sum + row.size(); });
  };
  const double chance = play.round.contains("full") ? 0.5 : eggs_.at("inNest").get<double>();
  // The eggs of the window go into the part that is always open; the other rows begin empty.
  // Without the erasure a later pick would come here again instead of offering packages.
  Rows rows{play.round.at("eggs").get<Values>()};
  play.round.erase("eggs");
  std::vector<Json> spins;
  for (int left = 3; left > 0 && counted(rows) < 30; --left) {
    const std::size_t before = counted(rows);
    Json eggs = Json::array(), codes = Json::array();
    for (std::size_t row = 0; row < rows.size(); ++row) {
      for (std::size_t cell = rows[row].size(); cell < room[row]; ++cell) {
        if (!random.chance(chance)) continue;
        rows[row].push_back(egg(random));
        eggs.push_back(-rows[row].back());
        codes.push_back(3 + row);
      }
    }
    spins.push_back({{"SB", eggs}, {"WL", codes}});
    // The loop takes one off right away, so 4 leaves three spins. Eggs that fell behind a lock
    // don't raise the count, and so win no more spins.
    if (counted(rows) > before) left = 4;
  }
  Deal deal = pay(rows, play);
  deal.results = std::move(spins);
  return deal;
}

// Eggs behind a lock pay nothing, but count for a jackpot.
Deal Eggs::pay(const Rows& rows, Play& play) {
  Deal deal{.fields = {{"JD", bases()}}};
  std::size_t all = 0;
  for (const Values& row : rows) all += row.size();
  // With all 30 cells filled it is the first jackpot, with fewer the second. Neither is
  // multiplied, unlike the eggs below.
  deal.jackpot = all >= eggs_.at("major").get<std::size_t>();
  if (deal.jackpot) deal.coins += takeJackpot(all == 30 ? Grand : Major, play);
  for (int row = 0; row < openRows(rows); ++row) {
    for (const int value : rows[row]) {
      // An egg as high as the base of the third jackpot wins that one. Another, worth 5, pays 3 *
      // 5 * 2 = 30 at a bet of 2 and a multiplier of 3.
      const bool isMaxi = value == machine_.jackpots[Maxi].base;
      deal.coins += multiplier(play) * (isMaxi ? takeJackpot(Maxi, play) : value * play.bet);
    }
  }
  return deal;
}

Window Eggs::windowFor(const std::string& word, Play& play, Random& random) {
  const bool isFull = word == "jackpot";
  if (word == "free games") return scatter(deal(play, false, random), freeSymbol, 3, random);
  if (word != "bonus" && !isFull) return {};
  if (isFull) play.round["full"] = true;
  Window window = scatter(deal(play, false, random), 0, 0, random);
  // Each reel gets an egg, so "least" must not exceed the number of reels if this window is to
  // open the nest.
  for (int reel = 0; reel < machine_.reels; ++reel)
    window[random.below(machine_.rows) * machine_.reels + reel] = -egg(random);
  return window;
}

}  // namespace
