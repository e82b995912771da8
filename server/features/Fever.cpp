#include "Classic.h"

namespace {

// A fever breaks out in the middle of the window, and pays alone. The hottest one may pay more.
class Fever : public Classic {
 public:
  using Classic::Classic;

 protected:
  Window deal(const Play& play, bool free, Random& random) const override;
  Deal judge(const Window& window, Play& play, Random& random) override;
};
const Feature<Fever> feature("fever");

constexpr int coolest = 7, hottest = 11, bar = 0, lastBar = 2;

// Between two bars it would be one of them.
Window Fever::deal(const Play& play, bool free, Random& random) const {
  Window window = Classic::deal(play, free, random);
  const int reels = machine_.reels, middle = reels + 1;
  const auto isBar = [&](int cell) { return window[cell] >= bar && window[cell] <= lastBar; };
  for (int cell = 1; cell < machine_.cells(); cell += reels) {
    const bool isFever = window[cell] >= coolest && window[cell] <= hottest;
    if (isFever && (cell != middle || (isBar(middle - 1) && isBar(middle + 1)))) window[cell] = bar;
  }
  return window;
}

Deal Fever::judge(const Window& window, Play& play, Random& random) {
  Deal deal = Classic::judge(window, play, random);
  const bool pays = machine_.at(window, 1, 1) == hottest && !deal.jackpot;
  return pays && random.chance(0.5) ? paid(window, machine_.data.at("hottest"), {1}, play) : deal;
}

}  // namespace
