#include <algorithm>

#include "../Dealer.h"

namespace {

constexpr int buffalo = 10, goldBuffalo = 11;

// A symbol pays on neighbouring reels, wherever it stands there: for every way through its cells. In free
// games gold buffaloes are counted, and one animal after the other joins the herd.
class Herd : public Dealer {
 public:
  explicit Herd(const Machine& machine);
  std::vector<std::string> words() const override { return {"loss", "win", "big win", "free games", "gold"}; }

 protected:
  Window deal(const Play& play, bool free, Random& random) const override;
  Deal judge(const Window& window, Play& play, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;

 private:
  Coins pays(const Window& window, Coins bet) const;
  int cells(const Window& window, int reel, int symbol) const;

  const Json& free_ = machine_.data.at("free");
  const Json& herd_ = machine_.data.at("herd");
};
const Feature<Herd> feature("herd");

// A run begins with a symbol.
Herd::Herd(const Machine& machine) : Dealer(machine) {
  for (std::size_t i = 0; i < machine.symbols.size(); ++i)
    if (machine.isWild(machine.symbols[i].id)) chances_[0][i] = 0;
}

Window Herd::deal(const Play& play, bool free, Random& random) const {
  Window window = Dealer::deal(play, free, random);
  if (!free) return window;
  const int joined = play.round.value("joined", 0);
  const double gold = free_.at(play.round.value("golden", false) ? "golden" : "gold");
  for (int& id : window) {
    for (int i = 0; i < joined; ++i)
      if (id == herd_[i].at("joins")) id = buffalo;
    if (id == buffalo && random.chance(gold)) id = goldBuffalo;
  }
  return window;
}

// On one reel; a wild counts as often as it multiplies.
int Herd::cells(const Window& window, int reel, int symbol) const {
  int count = 0;
  for (int row = 0; row < machine_.rows; ++row) {
    const int id = machine_.at(window, row, reel);
    if (machine_.isWild(id))
      count += id == wild ? 1 : id - 40;
    else
      count += id == symbol || (id == goldBuffalo && symbol == buffalo);
  }
  return count;
}

Coins Herd::pays(const Window& window, Coins bet) const {
  Coins sum = 0;
  for (const Symbol& symbol : machine_.symbols) {
    Coins ways = 1;
    int run = 0;
    for (; run < machine_.reels; ++run) {
      const int here = cells(window, run, symbol.id);
      if (here == 0) break;
      ways *= here;
    }
    if (symbol.pays.contains(run)) sum += ways * symbol.pays.at(run);
  }
  return sum * bet / machine_.data.at("ways").get<Coins>();
}

Deal Herd::judge(const Window& window, Play& play, Random&) {
  const Coins coins = pays(window, play.bet);
  Deal deal{{result(window, coins)}, {}, coins};
  const int symbols = count(window, free_.at("symbol"));
  if (symbols >= (play.isFree ? 2 : 3)) {
    const int games = free_.at("games").at(std::to_string(std::min(symbols, 5)));
    play.free += games;
    if (play.isFree)
      deal.results.front()["FC"] = games;
    else
      play.won = coins;  // the total begins with them
  }
  // One animal at a time joins, with a gold buffalo in sight.
  if (const int found = count(window, goldBuffalo)) {
    const int gold = play.round.value("gold", 0) + found;
    const std::size_t joined = play.round.value("joined", 0);
    play.round["gold"] = gold;
    if (joined < herd_.size() && gold >= herd_[joined].at("gold")) play.round["joined"] = joined + 1;
  }
  return deal;
}

Window Herd::windowFor(const std::string& word, Play& play, Random& random) {
  if (word == "gold") {
    play.round["golden"] = true;
    return Dealer::windowFor("free games", play, random);
  }
  // It isn't celebrated beside a symbol of free games.
  for (int tries = 0; word == "big win" && tries < 100000; ++tries) {
    const Window window = deal(play, false, random);
    if (count(window, free_.at("symbol")) == 0 && machine_.winClass(pays(window, play.bet), play.bet) > 0)
      return window;
  }
  return Dealer::windowFor(word, play, random);
}

}  // namespace
