/*
 * Holds a first reel full of genies through extra spins, and otherwise pays lines or gives free
 * games. judge stores the window in play.round while extra spins are left, and deal lays its
 * genies and wilds over the next one. The windows before the last pay nothing.
 */
#include <algorithm>

#include "../Dealer.h"

namespace {

constexpr int genie = 10, extraSpins = 2;

// Genies on the whole first reel hold it, and all genies and wilds, for two more spins, of which the last one
// pays.
class Genie : public Dealer {
 public:
  using Dealer::Dealer;
  std::vector<std::string> words() const override {
    return {"loss", "win", "big win", "respin", "free games"};
  }
  Coins respinCost(const Play& play) const override { return machine_.totalBet(play.bet); }

 protected:
  Window deal(const Play& play, bool free, Random& random) const override;
  Deal judge(const Window& window, Play& play, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;

 private:
  static bool stays(int symbol) { return symbol == genie || symbol == wild; }
  bool isHeld(const Window& window) const;
  Window hold(Window window) const;
  void pairUp(Window& window, Random& random) const;

  const int lamp_ = machine_.data.at("free").at("symbol");
};
const Feature<Genie> feature("genie");

bool Genie::isHeld(const Window& window) const {
  for (int row = 0; row < machine_.rows; ++row)
    if (machine_.at(window, row, 0) != genie) return false;
  return true;
}

// No free games come beside the genies.
Window Genie::hold(Window window) const {
  for (int row = 0; row < machine_.rows; ++row) window[row * machine_.reels] = genie;
  // The first reel is filled before counting, as that may already remove lamps. With four left,
  // two become symbol 0, so judge can't give free games here.
  for (int lamps = count(window, lamp_); lamps >= 3; --lamps)
    *std::find(window.begin(), window.end(), lamp_) = 0;
  return window;
}

// The last extra spin always pays: beside the first reel there is a genie or a wild.
void Genie::pairUp(Window& window, Random& random) const {
  for (int row = 0; row < machine_.rows; ++row)
    if (stays(machine_.at(window, row, 1))) return;
  window[random.below(machine_.rows) * machine_.reels + 1] = genie;
}

Window Genie::deal(const Play& play, bool free, Random& random) const {
  Window window = Dealer::deal(play, free, random);
  const Window held = play.round.value("held", Window{});
  for (std::size_t i = 0; i < held.size(); ++i)
    if (stays(held[i])) window[i] = held[i];
  // No respins left, but a held window, marks the last extra spin; play.respins must have been
  // lowered before the deal.
  if (!held.empty() && play.respins == 0) pairUp(window, random);
  const bool holds = !held.empty() || isHeld(window) || random.chance(machine_.data.at("genies"));
  return holds ? hold(std::move(window)) : window;
}

Deal Genie::judge(const Window& window, Play& play, Random&) {
  auto& held = play.round["held"];
  // The first reel stays full during the extra spins, so without the check for a held window each
  // of them would start the feature anew.
  const bool begins = held.empty() && isHeld(window);
  if (begins) play.respins = extraSpins;
  // Clearing it on the last spin lets the next deal start without held cells.
  held = play.respins > 0 ? window : Window{};
  if (play.respins > 0) return {unpaid(window)};

  const int lamps = count(window, lamp_);
  if (lamps < 3) return payLines(window, play);
  // The table is read up to "5": seven lamps give as many games as five. The lines pay nothing
  // beside them.
  const int games = machine_.data.at("free").at("games").at(std::to_string(std::min(lamps, 5)));
  play.free += games;
  Deal deal{unpaid(window)};
  deal.results.front()["FC"] = games;
  return deal;
}

// The full first reel makes judge begin the extra spins.
Window Genie::windowFor(const std::string& word, Play& play, Random& random) {
  return word == "respin" ? hold(Dealer::deal(play, false, random)) : Dealer::windowFor(word, play, random);
}

}  // namespace
