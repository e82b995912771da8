#include <algorithm>

#include "Classic.h"

namespace {

constexpr int boost = 41, top = 7;  // a symbol and the end of the ladder

// The two lowest symbols pay alone and together, the others for three alike. A boost symbol between two alike
// lifts them step by step up the ladder of symbols; one just off the row lifts three of them at once. They
// pay as what they have become.
class Boost : public Classic {
 public:
  using Classic::Classic;
  std::vector<std::string> words() const override {
    auto words = Classic::words();
    words.insert(words.end(), {"boost", "long boost"});
    return words;
  }

 protected:
  Window deal(const Play& play, bool free, Random& random) const override;
  Deal judge(const Window& window, Play& play, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;

 private:
  struct Climb {
    int from, step;
  };
  std::optional<Climb> climb(const Window& window) const;
  Coins pays(const Window& row) const;
};
const Feature<Boost> feature("boost");

// What pays beside a boost symbol would look like a boost.
Window Boost::deal(const Play& play, bool free, Random& random) const {
  for (;;) {
    Window window = Classic::deal(play, free, random);
    if (!count(window, boost) || climb(window) || !pays(middleRow(window))) return window;
  }
}

std::optional<Boost::Climb> Boost::climb(const Window& window) const {
  const Window row = middleRow(window);
  const int left = row.front(), right = row.back();
  if (row[1] == boost) {
    const int from = left == wild ? right : left;
    const bool isPair = left == right || left == wild || right == wild;
    if (isPair && from >= 0 && from < top) return Climb{from, 1};
  } else if (row[1] == blank && count(window, boost) && left == right && left >= 2 && left <= 4) {
    return Climb{left, 3};
  }
  return std::nullopt;
}

Coins Boost::pays(const Window& row) const {
  const int lowest = count(row, 0) ? 0 : 1, low = count(row, 0) + count(row, 1);
  return low ? machine_.symbol(lowest)->pays.at(low + count(row, wild) + count(row, boost)) : rowPays(row);
}

Deal Boost::judge(const Window& window, Play& play, Random& random) {
  const auto climb = this->climb(window);
  if (!climb) {
    const Coins coins = pays(middleRow(window));
    return paid(window, coins, coins ? std::vector<int>{1} : std::vector<int>{}, play);
  }
  int rounds = 1;
  if (climb->step == 1) {
    const auto chances = machine_.data.at("rounds").get<std::vector<double>>();
    rounds = std::min(top - climb->from, 1 + static_cast<int>(random.weighted(chances)));
  }
  Deal deal = paid(window, machine_.symbol(climb->from + rounds * climb->step)->pays.at(3), {1}, play);
  deal.fields["FC"] = rounds;
  return deal;
}

Window Boost::windowFor(const std::string& word, Play& play, Random& random) {
  const int low = random.below(top), far = 2 + random.below(3);
  if (word == "boost") return {blank, blank, blank, low, boost, low, blank, blank, blank};
  if (word == "long boost") return {blank, boost, blank, far, blank, far, blank, top, blank};
  return Classic::windowFor(word, play, random);
}

}  // namespace
