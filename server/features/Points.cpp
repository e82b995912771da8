#include "Points.h"

Deal Points::judge(const Window& window, Play& play) {
  int points = 0;
  bool full = true;
  for (int reel = 0; reel < machine_.reels; ++reel) {
    const int id = machine_.at(window, 1, reel);
    const Symbol* symbol = machine_.symbol(id);
    points += symbol ? symbol->points : 0;
    full = full && symbol;
  }
  const Json& rules = machine_.data["points"];
  const std::string key = std::to_string(points);
  if (rules["jackpots"].contains(key)) {
    const int index = rules["jackpots"][key];
    // Jackpots that gather coins are answered in coins, the fixed ones in line bets.
    if (machine_.jackpots[index].share == 0) {
      const Coins pays = static_cast<Coins>(machine_.jackpots[index].base);
      return answer(window, pays, {}, pays * play.bet);
    }
    const Coins coins = takeJackpot(index, play);
    Deal deal = answer(window, coins, {100 + index}, coins);
    deal.jackpot = true;
    return deal;
  }
  LineWins wins = lineWins(machine_, window);
  if (!wins.pays)
    wins.pays = points ? rules["pays"].value(key, 0) : full ? machine_.data["any"].get<int>() : 0;
  return answer(window, wins.pays, wins.pays ? std::vector<int>{1} : std::vector<int>{},
                wins.pays * play.bet);
}

Window Points::windowFor(const std::string& outcome, Random& random) {
  if (outcome != "jackpot") return {};
  const int columns[3] = {43, 43, 42 + random.below(2)};
  Window window(machine_.rows * machine_.reels, blank);
  for (int reel = 0; reel < machine_.reels; ++reel) window[machine_.reels + reel] = columns[reel];
  return window;
}
