/*
 * Pays the middle row in a fixed order: a jackpot for its points, then a line win, then the
 * points, then a row without blanks. What a total of points is worth, and which totals are
 * jackpots, is looked up in the data under the number as text.
 */
#include "Points.h"

static const Feature<Points> feature("points");

Deal Points::judge(const Window& window, Play& play, Random&) {
  int points = 0;
  bool full = true;
  for (int reel = 0; reel < machine_.reels; ++reel) {
    const int symbol = machine_.at(window, 1, reel);
    points += pointsOf(symbol);
    full = full && symbol != blank;
  }
  if (auto won = pointsJackpot(window, points, play)) return *won;
  LineWins wins = lineWins(machine_, window);
  // The pay for a full row comes only when there are no points at all; points without a pay of
  // their own give nothing.
  if (!wins.pays) wins.pays = points ? pointsPay(points) : full ? machine_.data.value("any", 0) : 0;
  return paid(window, wins.pays, wins.pays ? std::vector<int>{1} : std::vector<int>{}, play);
}

int Points::pointsOf(int symbol) const {
  const Symbol* known = machine_.symbol(symbol);
  // Ids that the machine doesn't list, and so has no symbol for, are worth nothing.
  return known ? known->points : 0;
}

Coins Points::pointsPay(int points) const {
  return machine_.data.at("points").at("pays").value(std::to_string(points), 0);
}

// Jackpots that gather coins are answered in coins, the fixed ones in line bets.
std::optional<Deal> Points::pointsJackpot(const Window& window, int points, Play& play) {
  const Json& jackpots = machine_.data.at("points").at("jackpots");
  const std::string key = std::to_string(points);
  // An empty answer tells the caller to go on with the ordinary wins.
  if (!jackpots.contains(key)) return std::nullopt;
  const int index = jackpots[key];
  if (machine_.jackpots[index].share > 0) return jackpot(window, index, {100 + index}, play);
  return paid(window, static_cast<Coins>(machine_.jackpots[index].base), {}, play);
}

Window Points::windowFor(const std::string& word, Play&, Random& random) {
  if (word != "jackpot") return {};
  const int columns[3] = {43, 43, 42 + random.below(2)};
  Window window(machine_.cells(), blank);
  // Adding one row's length puts the symbols in the middle row. There are three columns, so the
  // machine may have no more reels than that.
  for (int reel = 0; reel < machine_.reels; ++reel) window[machine_.reels + reel] = columns[reel];
  return window;
}
