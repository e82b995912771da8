/*
 * Leads from free symbols through a board and free games to a wheel. On five or more of them judge
 * adds games and asks for a pick, which adds the board's prizes to "promised" in play.round; in
 * free games judge pays that sum for each free symbol, so the board must be picked before them.
 * When no game is left, judge asks for another pick, which finds play.free at 0 and turns the
 * wheel.
 */
#include <numeric>

#include "../Dealer.h"

namespace {

// Blanks lie between the symbols. Five free ones open a board, whose prizes every further one pays in the
// free games; a wheel follows the last game.
class Stall : public Dealer {
 public:
  using Dealer::Dealer;
  std::vector<std::string> words() const override {
    return {"loss", "win", "big win", "free games", "jackpot"};
  }
  Json enter(Play&) override;

 protected:
  Deal judge(const Window& window, Play& play, Random& random) override;
  Deal pick(Play& play, int choice, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;

 private:
  enum Id { LastLow = 2, LastHigh = 4 };
  static constexpr int leastFree = 5;

  Coins runPays(const std::vector<int>& line) const;
  const Json& slices(const char* of) const { return machine_.data.at(of).at("slices"); }
  const Json& draw(const char* from, Random& random, bool jackpotOnly = false) const;
  Deal board(Play& play, Random& random) const;
  Deal wheel(Play& play, Random& random);
};
const Feature<Stall> feature("stall");

// The board's prizes, then the wheel's.
Json Stall::enter(Play&) {
  Json prizes;
  for (const char* place : {"board", "wheel"})
    for (const Json& slice : slices(place))
      if (slice.value("pays", 0) > 0) prizes.push_back(slice["pays"]);
  return prizes;
}

Deal Stall::judge(const Window& window, Play& play, Random&) {
  const int symbols = count(window, freeSymbol);
  Deal deal;
  if (symbols >= leastFree) {
    const int games = machine_.data.at("free").at("games").at(std::to_string(symbols));
    play.free += games;
    deal = {{result(window, games)}};
  } else {
    deal = payLines(window, play, [this](const Window& line) { return runPays(line); });
  }
  // Paid at the sum promised so far: if these symbols open a further board, its prizes count only
  // from the next game.
  if (play.isFree) deal.coins += symbols * play.round.at("promised").get<Coins>() * play.bet;
  play.picks = symbols >= leastFree || (play.isFree && play.free == 0);
  return deal;
}

// Those of the low symbols go on with each other, and so do those of the high ones.
Coins Stall::runPays(const std::vector<int>& line) const {
  // Stays wild until another symbol is met, which then decides whether the run is a low or a high
  // one.
  int first = wild;
  bool isMixed = false;
  std::size_t run = 0;
  for (; run < line.size(); ++run) {
    const int id = line[run];
    if (id == wild) continue;
    if (id < 0 || id > LastHigh) break;
    if (first == wild) first = id;
    if ((id <= LastLow) != (first <= LastLow)) break;
    isMixed |= id != first;
  }
  if (run < 3) return 0;
  const int low = LastHigh + 1, high = low + 1;  // rows of the mixed ones; wilds alone pay like the low
  const int row = first == wild ? low : !isMixed ? first : first <= LastLow ? low : high;
  return machine_.data.at("Paytable_Dividend").at(3 * row + run - 3);
}

const Json& Stall::draw(const char* from, Random& random, bool jackpotOnly) const {
  // Slices that may not come keep their place with a zero chance, so the drawn index still fits.
  // The result refers into the machine's data.
  std::vector<double> chances;
  for (const Json& slice : slices(from))
    chances.push_back(jackpotOnly && !slice.contains("jackpot") ? 0 : slice.at("chance").get<double>());
  return slices(from)[random.weighted(chances)];
}

Deal Stall::pick(Play& play, int, Random& random) {
  return play.free > 0 ? board(play, random) : wheel(play, random);
}

// It pays nothing itself.
Deal Stall::board(Play& play, Random& random) const {
  const std::vector<double> counts = machine_.data.at("board").at("counts");
  std::vector<Coins> prizes(random.weighted(counts) + 1);
  for (Coins& prize : prizes) prize = draw("board", random).at("pays");
  // A further board adds to the earlier promise: 4 before and prizes of 2 and 3 make 9.
  const Coins before = play.round.value("promised", Coins{0});
  play.round["promised"] = std::accumulate(prizes.begin(), prizes.end(), before);
  return {{}, {{"DV", prizes}, {"JK", 0}}};
}

Deal Stall::wheel(Play& play, Random& random) {
  const Json& slice = draw("wheel", random, play.round.value("jackpotOnly", false));
  if (!slice.contains("jackpot")) {
    const Coins pays = slice.at("pays");
    return {{}, {{"DV", {pays}}, {"JK", 0}}, pays * play.bet};
  }
  const int index = slice.at("jackpot");
  // Already in coins, so unlike pays it isn't multiplied by the bet. Jackpot 2 is told as 102.
  const Coins coins = takeJackpot(index, play);
  return {{}, {{"DV", {coins}}, {"JK", 100 + index}, {"JD", bases()}}, coins, true};
}

Window Stall::windowFor(const std::string& word, Play& play, Random& random) {
  if (word != "free games" && word != "jackpot") return {};
  // Both words bring the same symbols; the flag matters only to the wheel after the last free
  // game.
  play.round["jackpotOnly"] = word == "jackpot";
  return scatter(deal(play, false, random), freeSymbol, leastFree, random);
}

}  // namespace
