#include <algorithm>

#include "../Dealer.h"

namespace {

constexpr int out = 0;  // a lantern that nobody has lit
constexpr int oneMore = 24, twoMore = 25;

// Most lanterns stay dark; each symbol in one of the others pays, more where several are alike. In free games
// they burn on while the others spin again, until nothing new comes or all are lit. Only what is new pays.
class Lanterns : public Dealer {
 public:
  using Dealer::Dealer;
  std::vector<std::string> words() const override {
    return {"loss", "win", "big win", "free games", "all lit"};
  }

 protected:
  Window deal(const Play& play, bool free, Random& random) const override;
  Deal judge(const Window& window, Play& play, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;

 private:
  Window held(const Play& play) const { return play.round.value("held", Window(machine_.reels, out)); }
};
const Feature<Lanterns> feature("lanterns");

// More games come on the diagonal, and in free games alone, where they are never won anew.
Window Lanterns::deal(const Play& play, bool free, Random& random) const {
  Window window = held(play);
  int freeSymbols = count(window, freeSymbol);
  bool isSure = free && play.round.contains("all");  // one more is lit
  for (int i = 0; i < machine_.reels; ++i) {
    int& id = window[i];
    if (id != out) continue;
    std::vector<double> chances = chances_[i];
    for (std::size_t k = 0; k < chances.size(); ++k) {
      const int symbol = machine_.symbols[k].id;
      if (symbol == out && free) chances[k] = isSure ? 0 : machine_.data["free"]["out"].get<double>();
      if ((symbol == oneMore || symbol == twoMore) && (!free || i % 4 != 0)) chances[k] = 0;
      if (symbol == freeSymbol && free && freeSymbols == 2) chances[k] = 0;
    }
    id = machine_.symbols[random.weighted(chances)].id;
    freeSymbols += id == freeSymbol;
    isSure = false;
  }
  return window;
}

Deal Lanterns::judge(const Window& window, Play& play, Random&) {
  const Window held = Lanterns::held(play);
  Window landed = window;
  for (int i = 0; i < machine_.reels; ++i)
    if (held[i] != out) landed[i] = out;
  if (play.isFree) {
    play.free += count(landed, oneMore) + 2 * count(landed, twoMore);
    play.respins = count(landed, out) < machine_.reels && count(window, out) > 0;
    play.round["held"] = play.respins ? window : Window(machine_.reels, out);
    if (!play.respins) play.round.erase("all");
  } else if (const int symbols = count(window, freeSymbol); symbols >= 3) {
    play.free = machine_.data["free"]["games"].at(std::to_string(std::min(symbols, 5)));
  }
  Coins pays = 0;
  for (const Symbol& symbol : machine_.symbols) {
    const auto pay = symbol.pays.find(count(landed, symbol.id));
    if (pay != symbol.pays.end()) pays += pay->second;
  }
  return paid(window, pays, {}, play);
}

Window Lanterns::windowFor(const std::string& word, Play& play, Random& random) {
  if (word != "free games" && word != "all lit") return {};
  if (word == "all lit") play.round["all"] = true;
  return scatter(Window(machine_.reels, out), freeSymbol, 3, random);
}

}  // namespace
