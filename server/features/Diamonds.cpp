#include "Classic.h"

namespace {

constexpr int cherry = 0, diamond = 5;

// Diamonds count wherever they lie. On the middle row one cherry is enough, and wilds count with it.
class Diamonds : public Classic {
 public:
  using Classic::Classic;
  std::vector<std::string> words() const override {
    auto words = Classic::words();
    for (const char* count : {"2", "3", "4", "5"}) words.push_back(std::string(count) + " diamonds");
    return words;
  }

 protected:
  Deal judge(const Window& window, Play& play, Random&) override {
    const int diamonds = count(window, diamond);
    if (diamonds >= machine_.data.at("jackpot").at("count")) return jackpot(window, 0, {}, play);
    const Window row = middleRow(window);
    const int cherries = count(row, cherry);
    Coins pays = runPays(diamond, diamonds);
    if (cherries)
      pays += runPays(cherry, cherries + count(row, wild));
    else if (!diamonds)
      pays = rowPays(row);
    return paid(window, pays, pays ? std::vector<int>{1} : std::vector<int>{}, play);
  }

  // A single diamond wins nothing, but beside a win it would shine as if it did.
  Window deal(const Play& play, bool free, Random& random) const override {
    Window window;
    do window = Classic::deal(play, free, random);
    while (count(window, diamond) == 1 && count(middleRow(window), cherry));
    return window;
  }

  // Diamonds lie above and below the row.
  Window windowFor(const std::string& word, Play& play, Random& random) override {
    const int diamonds = word == "jackpot" ? 6 : word.ends_with(" diamonds") ? word[0] - '0' : 0;
    if (!diamonds) return Classic::windowFor(word, play, random);
    Window window(machine_.cells(), blank);
    for (int i = 0; i < 6; ++i)
      window[i % 2 * 2 * machine_.reels + i / 2] = i < diamonds ? diamond : 1 + random.below(4);
    return window;
  }
};
const Feature<Diamonds> feature("diamonds");

}  // namespace
