#include "Dealer.h"

#include <algorithm>
#include <cmath>

#include "features/Duel.h"
#include "features/Gate.h"
#include "features/Points.h"
#include "features/Replay.h"
#include "features/Wheel.h"

std::unique_ptr<Dealer> Dealer::of(const Machine& machine) {
  if (machine.data.contains("answers")) return std::make_unique<Replay>(machine, machine.data["answers"]);
  if (machine.data.contains("points")) return std::make_unique<Points>(machine);
  if (machine.data.contains("range")) return std::make_unique<Duel>(machine);
  if (machine.data.contains("wheel")) return std::make_unique<Wheel>(machine);
  if (machine.data.contains("free") && machine.data["free"].contains("gate"))
    return std::make_unique<Gate>(machine);
  return std::make_unique<Dealer>(machine);
}

Dealer::Dealer(const Machine& machine) : meters(machine.jackpots.size()), machine_(machine) {
  const int wheel = machine.data.contains("wheel") ? machine.data["wheel"]["symbol"].get<int>() : blank;
  for (const Symbol& symbol : machine.symbols) {
    chances_.push_back(symbol.chance);
    plainChances_.push_back(symbol.id > wild ? 0 : symbol.chance);
    freeChances_.push_back(symbol.id == wheel ? 0 : symbol.chance);
  }
}

std::vector<double> Dealer::bases() const {
  std::vector<double> bases;
  for (const Jackpot& jackpot : machine_.jackpots) bases.push_back(jackpot.base);
  return bases;
}

Deal Dealer::spin(Play& play, Coins lineBet, Random& random) {
  for (std::size_t i = 0; i < meters.size(); ++i)
    meters[i] += machine_.jackpots[i].share * static_cast<double>(machine_.totalBet(lineBet));
  play = {.bet = lineBet, .meters = meters};
  Window window = next_.empty() ? deal(random, false) : std::exchange(next_, {});
  Deal deal = judge(window, play);
  deal.fields["FC"] = play.free;
  deal.fields["BWKD"] = machine_.winClass(deal.coins, lineBet);
  return deal;
}

Deal Dealer::freeSpin(Play& play, Random& random) {
  --play.free;
  Deal deal = dealFree(play, random);
  play.won += deal.coins;
  // The last answer's class decides how the sum of all free games is celebrated.
  deal.fields["BWKD"] = machine_.winClass(play.free ? deal.coins : play.won, play.bet);
  return deal;
}

Deal Dealer::pick(Play&, Random&) {
  throw std::logic_error(machine_.code() + " has no picks");
}

Window Dealer::deal(Random& random, bool free) const {
  // A reel shows one special symbol at most.
  std::vector<bool> special(machine_.reels);
  Window window;
  for (int i = 0; i < machine_.rows * machine_.reels; ++i) {
    const int reel = i % machine_.reels;
    const auto& chances = special[reel] ? plainChances_ : free ? freeChances_ : chances_;
    window.push_back(machine_.symbols[random.weighted(chances)].id);
    special[reel] = special[reel] || window.back() > wild;
  }
  return window;
}

Deal Dealer::judge(const Window& window, Play& play) {
  if (machine_.data.contains("free")) {
    const Json& free = machine_.data["free"];
    const int symbols = count(window, free["symbol"]);
    const int all = symbols + (free.contains("with") ? count(window, free["with"]) : 0);
    if (symbols && all >= 3) {
      const int games = free["games"][std::to_string(std::min(all, 5))];
      play.free += games;
      return answer(window, games, {}, 0);
    }
  }
  if (machine_.data.contains("jackpot")) {
    const Json& jackpot = machine_.data["jackpot"];
    if (count(window, jackpot["symbol"]) >= jackpot["count"].get<int>()) {
      const Coins coins = takeJackpot(0, play);
      Deal deal = answer(window, coins, {}, coins);
      deal.jackpot = true;
      return deal;
    }
  }
  const LineWins wins = lineWins(machine_, window);
  return answer(window, wins.pays, wins.lines, wins.pays * play.bet);
}

Deal Dealer::dealFree(Play& play, Random& random) {
  Deal record = judge(deal(random, true), play);
  return {{{"FS", Json::array({record.fields})}}, record.coins};
}

Deal Dealer::answer(const Window& window, Coins dividend, std::vector<int> lines, Coins coins) const {
  return {{{"DV", dividend}, {"SB", window}, {"WL", std::move(lines)}}, coins};
}

Coins Dealer::takeJackpot(int index, Play& play) {
  const double gathered = std::floor(play.meters[index]);
  meters[index] = std::max(0.0, meters[index] - play.meters[index]);
  play.meters[index] = 0;
  return static_cast<Coins>(machine_.jackpots[index].base * static_cast<double>(play.bet) + gathered);
}

int Dealer::count(const Window& window, int symbol) const {
  return static_cast<int>(std::count(window.begin(), window.end(), symbol));
}

// Puts the symbol on so many reels, spread from the first to the last, and takes the other specials away.
Window Dealer::scatter(Window window, int symbol, int times, Random& random) const {
  for (int& id : window)
    if (id > wild) id = 0;
  for (int i = 0; i < times; ++i) {
    const int reel = times > 1 ? i * (machine_.reels - 1) / (times - 1) : 0;
    window[random.below(machine_.rows) * machine_.reels + reel] = symbol;
  }
  return window;
}

Window Dealer::windowFor(const std::string& outcome, Random& random) {
  const Json& data = machine_.data;
  if (outcome == "free games" && data.contains("free"))
    return scatter(deal(random, false), data["free"]["symbol"], 3, random);
  if (outcome == "jackpot" && data.contains("jackpot"))
    return scatter(deal(random, false), data["jackpot"]["symbol"], data["jackpot"]["count"], random);
  return {};
}

bool Dealer::arrange(const Json& next, Random& random) {
  if (next.is_array()) {
    next_ = next.get<Window>();
    return next_.size() == static_cast<std::size_t>(machine_.rows * machine_.reels) || (next_.clear(), false);
  }
  const std::string outcome = next;
  next_ = windowFor(outcome, random);
  if (!next_.empty()) return true;
  const int wanted = outcome == "loss" ? -1 : outcome == "win" ? 0 : outcome == "big win" ? 1 : 9;
  const auto kept = meters;
  for (int tries = 0; wanted < 9 && tries < 100000 && next_.empty(); ++tries) {
    Window window = deal(random, false);
    Play play{.bet = machine_.bets[0], .meters = meters};
    const Deal judged = judge(window, play);
    const int kind = std::min(1, machine_.winClass(judged.coins, play.bet));
    if (kind == wanted && !play.free && !play.picks && meters == kept) next_ = window;
    meters = kept;
  }
  return !next_.empty();
}
