#include "Classic.h"

#include <algorithm>

Classic::Classic(const Machine& machine) : Dealer(machine), chancesOf_(machine.reels, chances_) {
  for (std::size_t i = 0; i < machine.symbols.size(); ++i) {
    const int only = machine.symbols[i].reel;
    for (int reel = 0; reel < machine.reels; ++reel)
      if (only >= 0 && reel != only) chancesOf_[reel][i] = 0;
  }
}

Window Classic::deal(Random& random, bool) const {
  const double blanks = machine_.data["blanks"];
  Window window(machine_.rows * machine_.reels, blank);
  for (int reel = 0; reel < machine_.reels; ++reel)
    for (int row = random.chance(blanks) ? 0 : 1; row < machine_.rows; row += 2)
      window[row * machine_.reels + reel] = machine_.symbols[random.weighted(chancesOf_[reel])].id;
  return window;
}

Deal Classic::judge(const Window& window, Play& play) {
  const Window row(window.begin() + machine_.reels, window.begin() + 2 * machine_.reels);
  if (count(row, machine_.data["jackpot"]["symbol"]) == machine_.reels) {
    const Coins coins = takeJackpot(0, play);
    Deal deal = answer(window, coins, {}, coins);
    deal.jackpot = true;
    return deal;
  }
  Coins pays = rowPays(row);
  if (!pays) pays = singlesPay(window);
  return answer(window, pays, pays ? std::vector<int>{1} : std::vector<int>{}, pays * play.bet);
}

Coins Classic::rowPays(const Window& row) const {
  const auto isAll = [&](auto&& fits) {
    return std::all_of(row.begin(), row.end(), [&](int id) { return id == wild || fits(id); });
  };
  const auto first = std::find_if(row.begin(), row.end(), [](int id) { return id != wild; });
  const int kind = first == row.end() ? wild : *first;
  const Symbol* symbol = machine_.symbol(kind);
  if (symbol && symbol->pays.contains(3) && isAll([&](int id) { return id == kind; }))
    return symbol->pays.at(3);
  for (const Json& mix : machine_.data["mixes"]) {
    const auto of = mix["of"].get<std::vector<int>>();
    if (isAll([&](int id) { return std::count(of.begin(), of.end(), id) > 0; })) return mix["pays"];
  }
  return 0;
}

Coins Classic::singlesPay(const Window& window) const {
  Coins pays = 0;
  for (const Symbol& symbol : machine_.symbols) {
    const auto middle = window.begin() + machine_.reels;
    const auto number = symbol.anywhere ? std::count(window.begin(), window.end(), symbol.id)
                                        : std::count(middle, middle + machine_.reels, symbol.id);
    const auto beyond = symbol.pays.upper_bound(static_cast<int>(number));
    if (beyond != symbol.pays.begin()) pays += std::prev(beyond)->second;
  }
  return pays;
}

// ---- what may be ordered ----

std::vector<std::string> Classic::words() const {
  std::vector<std::string> words = Dealer::words();
  for (const Symbol& symbol : machine_.symbols)
    if (symbol.pays.contains(1)) words.push_back(symbol.name);
  return words;
}

Window Classic::windowFor(const std::string& outcome, Random&) {
  Window window(machine_.rows * machine_.reels, blank);
  const auto middle = window.begin() + machine_.reels;
  if (outcome == "jackpot") {
    std::fill_n(middle, machine_.reels, machine_.data["jackpot"]["symbol"].get<int>());
    return window;
  }
  for (const Symbol& symbol : machine_.symbols) {
    if (symbol.name != outcome) continue;
    middle[std::max(symbol.reel, 0)] = symbol.id;
    return window;
  }
  return {};
}
