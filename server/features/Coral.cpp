/*
 * Judges the window as a classic machine does, then multiplies the coins by a multiplier drawn by
 * chance or ordered by a word such as "x5". An order travels from windowFor to judge through the
 * round's data.
 */
#include "Classic.h"

namespace {

// After every spin a fourth reel rests on a multiplier. It multiplies what the middle row pays, but no
// jackpot.
class Coral : public Classic {
 public:
  using Classic::Classic;
  std::vector<std::string> words() const override;

 protected:
  Deal judge(const Window& window, Play& play, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;

 private:
  const Json& multipliers_ = machine_.data.at("multipliers");  // with their chances
};
const Feature<Coral> feature("coral");

Deal Coral::judge(const Window& window, Play& play, Random& random) {
  Deal deal = Classic::judge(window, play, random);
  // The draw is made even when an ordered multiplier replaces it, since the default is evaluated
  // first.
  const int multiplier = play.round.value("multiplier", drawMultiplier(multipliers_, random));
  deal.results.front()["MT"] = multiplier;
  if (!deal.jackpot) deal.coins *= multiplier;
  return deal;
}

std::vector<std::string> Coral::words() const {
  std::vector<std::string> words = Classic::words();
  for (const auto& [multiplier, chance] : multipliers_.items()) words.push_back("x" + multiplier);
  return words;
}

Window Coral::windowFor(const std::string& word, Play& play, Random& random) {
  // A word that begins with x is read as a multiplier, so no symbol's name may, and the word must
  // not be empty.
  if (word.front() != 'x') return Classic::windowFor(word, play, random);
  play.round["multiplier"] = std::stoi(word.substr(1));
  Window window(machine_.cells(), blank);
  std::fill_n(window.begin() + machine_.reels, machine_.reels, machine_.symbols.front().id);
  return window;
}

}  // namespace
