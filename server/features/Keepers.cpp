#include <algorithm>

#include "../Dealer.h"

namespace {

constexpr int plainKeeper = 41, respinKeeper = 42, freeKeeper = 43;
constexpr int jackpotKeepers = 5;

int keepers(const Window& window) {
  return static_cast<int>(
      std::count_if(window.begin(), window.end(), [](int id) { return id >= plainKeeper; }));
}

// Symbols pay by how many of them lie in the window. Keepers count together: from five on they win a jackpot.
// One kind makes all of them stay for a respin as it comes, another brings free games.
class Keepers : public Dealer {
 public:
  using Dealer::Dealer;
  std::vector<std::string> words() const override {
    return {"loss", "win", "big win", "respin", "free games", "jackpot"};
  }

 protected:
  Window deal(const Play& play, bool free, Random& random) const override;
  Deal judge(const Window& window, Play& play, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;

 private:
  static Window held(const Play& play) { return play.round.value("held", Window{}); }
};
const Feature<Keepers> feature("keepers");

// What is held stays. Keepers of free games come in every other box, and never a third one in free games.
// With a jackpot no respin begins: its keepers would win it again.
Window Keepers::deal(const Play& play, bool free, Random& random) const {
  const Window held = Keepers::held(play);
  Window window = held;
  window.resize(static_cast<std::size_t>(machine_.reels));
  int freeKeepers = count(held, freeKeeper);
  for (int i = 0; i < machine_.reels; ++i) {
    int& id = window[i];
    if (id >= plainKeeper) continue;
    do id = machine_.symbols[random.weighted(chances_[i])].id;
    while (id == freeKeeper && (i % 2 == 1 || (free && freeKeepers == 2)));
    freeKeepers += id == freeKeeper;
  }
  if (keepers(window) < jackpotKeepers) return window;
  for (int i = 0; i < machine_.reels; ++i)
    if (window[i] == respinKeeper && (held.empty() || held[i] != respinKeeper)) window[i] = plainKeeper;
  return window;
}

Deal Keepers::judge(const Window& window, Play& play, Random&) {
  const Window held = Keepers::held(play);
  const int all = keepers(window), respinKeepers = count(window, respinKeeper);
  play.respins = all < machine_.reels && respinKeepers > count(held, respinKeeper);
  play.round["held"] = play.respins ? window : Window{};
  if (!play.respins && !play.isFree && count(window, freeKeeper) >= 3)
    play.free = machine_.data.at("free").at("games").at(std::to_string(count(window, freeKeeper)));
  if (all >= jackpotKeepers) return jackpot(window, machine_.reels - all, {}, play);

  Coins pays = all == jackpotKeepers - 1 && keepers(held) < all
                   ? static_cast<Coins>(machine_.jackpots.back().base)
                   : 0;
  std::vector<int> paying;
  for (const Symbol& symbol : machine_.symbols) {
    const auto pay = symbol.pays.find(count(window, symbol.id));
    if (pay == symbol.pays.end()) continue;
    pays += pay->second;
    paying.push_back(symbol.id);
  }
  return paid(window, pays, std::move(paying), play);
}

Window Keepers::windowFor(const std::string& word, Play& play, Random& random) {
  const Window window = deal(play, false, random);
  if (word == "respin") {
    Window one = scatter(window, respinKeeper, 1, random);
    std::swap(one.front(), one[random.below(machine_.reels)]);
    return one;
  }
  if (word == "free games") return scatter(window, freeKeeper, 3, random);
  if (word == "jackpot") return scatter(window, plainKeeper, jackpotKeepers, random);
  return {};
}

}  // namespace
