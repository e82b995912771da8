#include "Classic.h"

namespace {

// A frozen pile on the middle reel holds it there, as a wild, while the others spin on for free until they
// win nothing.
class Respins : public Classic {
 public:
  using Classic::Classic;
  std::vector<std::string> words() const override;

 protected:
  Window deal(const Play& play, bool free, Random& random) const override;
  Deal judge(const Window& window, Play& play, Random& random) override;
  Deal freeSpin(Play& play, Random& random) override;
  bool mayEndEmpty() const override { return true; }  // the spin that loses ends them
  Window windowFor(const std::string& word, Play& play, Random& random) override;

 private:
  static constexpr int pile = 43, heldReel = 1;

  const Json& free_ = machine_.data.at("free");
};
const Feature<Respins> feature("respins");

std::vector<std::string> Respins::words() const {
  std::vector<std::string> words = Classic::words();
  words.push_back("respins");
  return words;
}

// A pile comes to rest where it can win, and never beside a jackpot.
Window Respins::deal(const Play& play, bool free, Random& random) const {
  while (true) {
    Window window = Classic::deal(play, free, random);
    if (free) {
      const Window held = play.round.at("held");
      for (int row = 0; row < machine_.rows; ++row) window[row * machine_.reels + heldReel] = held[row];
      return window;
    }
    if (!count(window, pile) ||
        (machine_.at(window, 1, heldReel) == pile && count(window, jackpotSymbol) < 3))
      return window;
  }
}

Deal Respins::judge(const Window& window, Play& play, Random& random) {
  Deal deal = Classic::judge(window, play, random);
  if (play.isFree) {
    play.free = deal.coins > 0 && !deal.jackpot;
  } else if (count(window, pile) && !deal.jackpot) {
    play.free = 1;
    play.won = deal.coins;  // the total begins with them
    for (int row = 0; row < machine_.rows; ++row)
      play.round["held"].push_back(machine_.at(window, row, heldReel));
  }
  return deal;
}

Deal Respins::freeSpin(Play& play, Random& random) {
  const bool wins = random.chance(free_.at("wins"));
  while (true) {
    const Window window = deal(play, true, random);
    if ((rowPays(middleRow(window)) > 0) == wins) return judge(window, play, random);
  }
}

Window Respins::windowFor(const std::string& word, Play& play, Random& random) {
  if (word != "respins") return Classic::windowFor(word, play, random);
  Window window(machine_.cells(), blank);
  window[machine_.reels + heldReel] = pile;
  for (const int reel : {0, 2}) window[machine_.reels + reel] = machine_.symbols[random.below(3)].id;
  return window;
}

}  // namespace
