/*
 * Judges a classic machine's window by its middle row and builds windows for ordered results. A
 * jackpot is looked for first and ends the judging; then comes the row as a whole, and last the
 * symbols that pay singly. Derived machines reuse these steps or override them.
 */
#include "Classic.h"

#include <algorithm>

static const Feature<Classic> feature("classic");

Deal Classic::judge(const Window& window, Play& play, Random&) {
  const Window row = middleRow(window);
  if (machine_.data.contains("jackpot")) {
    const Json& rule = machine_.data.at("jackpot");
    if (count(rule.value("anywhere", false) ? window : row, rule.at("symbol")) >= machine_.reels)
      return jackpot(window, 0, {}, play);
  }
  Coins pays = rowPays(row);
  // Singles count only when the row as a whole pays nothing, so the two are not added up.
  if (!pays) pays = singlesPay(window);
  return paid(window, pays, pays ? std::vector<int>{1} : std::vector<int>{}, play);
}

Window Classic::middleRow(const Window& window) const {
  return {window.begin() + machine_.reels, window.begin() + 2 * machine_.reels};
}

Coins Classic::rowPays(const Window& row) const {
  const auto isAll = [&](auto&& fits) {
    return std::all_of(row.begin(), row.end(), [&](int id) { return machine_.isWild(id) || fits(id); });
  };
  // The first symbol that isn't wild decides what the others must match; a row of wilds alone is
  // judged as the wild itself.
  const auto first = std::find_if(row.begin(), row.end(), [&](int id) { return !machine_.isWild(id); });
  const int kind = first == row.end() ? wild : *first;
  const Symbol* symbol = machine_.symbol(kind);
  if (symbol && symbol->pays.contains(3) && isAll([&](int id) { return id == kind; }))
    return symbol->pays.at(3);
  for (const Json& mix : machine_.data.value("mixes", Json::array())) {
    const auto of = mix.at("of").get<std::vector<int>>();
    // Wilds fit here too, and the first mix in the list that fits wins, so the order of the mixes
    // matters.
    if (isAll([&](int id) { return std::count(of.begin(), of.end(), id) > 0; })) return mix.at("pays");
  }
  return 0;
}

Coins Classic::singlesPay(const Window& window) const {
  Coins pays = 0;
  const Window row = middleRow(window);
  for (const Symbol& symbol : machine_.symbols)
    pays += runPays(symbol.id, count(symbol.anywhere ? window : row, symbol.id));
  return pays;
}

Coins Classic::runPays(int symbol, int count) const {
  const auto& pays = machine_.symbol(symbol)->pays;
  // Takes the pay of the highest listed count not above this one: with pays for 1 and 2, a count
  // of 3 pays as 2. Below the lowest listed count it is 0.
  const auto beyond = pays.upper_bound(count);
  return beyond == pays.begin() ? 0 : std::prev(beyond)->second;
}

std::vector<std::string> Classic::words() const {
  std::vector<std::string> words = Dealer::words();
  for (const Symbol& symbol : machine_.symbols)
    if (symbol.pays.contains(1)) words.push_back(symbol.name);
  return words;
}

Window Classic::windowFor(const std::string& word, Play&, Random&) {
  Window window(machine_.cells(), blank);
  const int reels = machine_.reels;
  if (word == "jackpot" && machine_.data.contains("jackpot")) {
    std::fill_n(window.begin() + reels, reels, machine_.data.at("jackpot").at("symbol").get<int>());
    return window;
  }
  for (const Symbol& symbol : machine_.symbols) {
    if (symbol.name != word) continue;
    for (int reel = 0; reel < reels; ++reel) {  // the others rest on a blank, between two symbols
      // A symbol bound to a reel must lie there, others go on the first. With three reels and reel
      // 0, the symbol takes cell 3, and cells 1, 7, 2 and 8 get the first symbol.
      if (reel == symbol.reel.value_or(0))
        window[reels + reel] = symbol.id;
      else
        window[reel] = window[2 * reels + reel] = machine_.symbols[0].id;
    }
    return window;
  }
  return {};
}
