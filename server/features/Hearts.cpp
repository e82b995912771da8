#include <algorithm>

#include "Classic.h"

namespace {

constexpr int heart = jackpotSymbol;

// Three alike pay on lines. Three hearts anywhere turn a wheel: it adds up to three more, of which nine win
// the jackpot, or brings free games, in which hearts stand for others on a line.
class Hearts : public Classic {
 public:
  using Classic::Classic;
  std::vector<std::string> words() const override {
    return {"loss", "win", "big win", "bonus", "free games", "jackpot"};
  }

 protected:
  Deal judge(const Window& window, Play& play, Random& random) override;
  Deal pick(Play& play, int choice, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;
  Window deal(const Play& play, bool free, Random& random) const override;
  bool raisesHope(const Deal& deal) const override;

 private:
  Window fullOfHearts() const;
};
const Feature<Hearts> feature("hearts");

Deal Hearts::judge(const Window& window, Play& play, Random&) {
  Window lines = window;
  if (play.isFree) std::replace(lines.begin(), lines.end(), heart, wild);
  const LineWins wins = lineWins(machine_, lines);
  Deal deal = paid(window, wins.pays, wins.lines, play);
  const int hearts = count(window, heart);
  play.picks = hearts >= 3;
  play.round.update({{"hearts", hearts}, {"line", deal.coins}});
  return deal;
}

// Any heart does, unless the last reel has it.
bool Hearts::raisesHope(const Deal& deal) const {
  const Window window = windowOf(deal);
  for (int row = 0; row < machine_.rows; ++row)
    if (machine_.at(window, row, 0) == heart || machine_.at(window, row, 1) == heart) return true;
  return false;
}

Deal Hearts::pick(Play& play, int, Random& random) {
  const Json& slices = machine_.data.at("slices");
  const std::string word = play.round.value("word", "");
  play.round.erase("word");
  const bool isFree = word.empty() ? random.chance(slices.at("games")) : word == "free games";
  const int games = isFree ? drawMultiplier(slices.at(play.isFree ? "more" : "free"), random) : 0;
  const int added = isFree ? 0 : word == "jackpot" ? 3 : drawMultiplier(slices.at("adds"), random);
  const int hearts = play.round.at("hearts").get<int>() + added;

  Deal deal;
  deal.jackpot = hearts >= 9;
  deal.coins = deal.jackpot ? takeJackpot(0, play) : runPays(heart, hearts) * play.bet;
  deal.fields = {{"PL", {games, added, deal.coins}}};
  if (deal.jackpot) deal.fields["JD"] = bases();
  if (games > 0 && !play.isFree) play.won = play.round.at("line");  // the total begins with it
  play.free += games;
  return deal;
}

Window Hearts::windowFor(const std::string& word, Play& play, Random& random) {
  if (word != "bonus" && word != "free games" && word != "jackpot")
    return Classic::windowFor(word, play, random);
  play.round["word"] = word;
  return word == "jackpot" ? fullOfHearts() : scatter(deal(play, false, random), heart, 3, random);
}

// Luck alone would never bring as many hearts as the jackpot needs.
Window Hearts::deal(const Play& play, bool free, Random& random) const {
  if (random.chance(machine_.data.at("fullOfHearts"))) return fullOfHearts();
  return Classic::deal(play, free, random);
}

// Six, between blanks.
Window Hearts::fullOfHearts() const {
  Window window(machine_.cells(), blank);
  for (int reel = 0; reel < machine_.reels; ++reel) window[reel] = window[2 * machine_.reels + reel] = heart;
  return window;
}

}  // namespace
