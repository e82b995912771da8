/*
 * Pays lines, a jackpot or a board of prizes. For each window judge settles on one of the three,
 * and only the board leaves its payment to pick, which draws the prizes and multiplies their sum
 * by the bet. What the board can hold is listed by enter.
 */
#include <numeric>

#include "Classic.h"

namespace {

// Unlike symbols of a kind pay on a line, too. One sun opens a board of prizes.
class Sands : public Classic {
 public:
  using Classic::Classic;
  std::vector<std::string> words() const override { return {"loss", "win", "big win", "bonus", "jackpot"}; }
  Json enter(Play&) override;

 protected:
  Deal judge(const Window& window, Play& play, Random& random) override;
  Deal pick(Play& play, int choice, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;

 private:
  const Json& board_ = machine_.data.at("board");
};
const Feature<Sands> feature("sands");

Json Sands::enter(Play&) {
  Json prizes;
  for (const Json& prize : board_.at("prizes")) prizes.push_back(prize.at("pays"));
  return prizes;
}

Deal Sands::judge(const Window& window, Play& play, Random&) {
  // The order counts: a single bonus symbol opens the board, and then neither jackpot nor lines
  // are paid.
  if (count(window, bonusSymbol)) {
    play.picks = 1;
    return {{result(window, 0)}};
  }
  if (count(window, jackpotSymbol) >= machine_.reels) return jackpot(window, 0, {}, play);
  return payLines(window, play, [this](const Window& line) { return rowPays(line); });
}

Deal Sands::pick(Play& play, int, Random& random) {
  const std::vector<double> counts = board_.at("counts");
  std::vector<double> chances;
  for (const Json& prize : board_.at("prizes")) chances.push_back(prize.at("chance"));
  // The index drawn from counts, plus one, is the number of prizes, so there is at least one. Each
  // comes from the full list and may repeat: 5, 5 and 10 at a bet of 2 pay 40.
  std::vector<Coins> prizes(random.weighted(counts) + 1);
  for (Coins& prize : prizes) prize = board_.at("prizes")[random.weighted(chances)].at("pays");
  return {
      {}, {{"DV", prizes}, {"JK", 0}}, std::accumulate(prizes.begin(), prizes.end(), Coins{0}) * play.bet};
}

Window Sands::windowFor(const std::string& word, Play& play, Random& random) {
  if (word == "bonus") return scatter(deal(play, false, random), bonusSymbol, 1 + random.below(2), random);
  if (word == "jackpot") return scatter(deal(play, false, random), jackpotSymbol, machine_.reels, random);
  return {};
}

}  // namespace
