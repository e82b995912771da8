#include <algorithm>

#include "Classic.h"

namespace {

// A classic machine on whose lines three alike pay. Symbols that pay "anywhere" do so for each of them,
// beside the lines, and a row of jackpot symbols wins the jackpot.
class Fireworks : public Classic {
 public:
  using Classic::Classic;

 protected:
  Deal judge(const Window& window, Play& play, Random& random) override;
};
const Feature<Fireworks> feature("fireworks");

Deal Fireworks::judge(const Window& window, Play& play, Random&) {
  const int star = machine_.data.at("jackpot").at("symbol");
  for (auto row = window.begin(); row != window.end(); row += machine_.reels)
    if (std::count(row, row + machine_.reels, star) == machine_.reels) return jackpot(window, 0, {100}, play);

  Window lines = window;
  Coins pays = 0;
  for (int& id : lines) {
    const Symbol* symbol = machine_.symbol(id);
    if (!symbol || !symbol->anywhere) continue;
    pays += symbol->pays.at(1);
    id = blank;
  }
  const LineWins wins = lineWins(machine_, lines);
  return paid(window, pays + wins.pays, wins.lines, play);
}

}  // namespace
