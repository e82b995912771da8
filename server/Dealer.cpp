/*
 * Turns a machine's symbols and chances into windows, judges what they win and keeps a player's
 * Play in step. The answer methods book the request in Play first, then go through virtual steps
 * (deal, judge, spin, freeSpin, pick) that a machine's own dealer may replace, and end in finish,
 * which sets the total shown and the class of the win. Jackpot meters stand twice: the dealer's
 * are shared by its players, those in Play are what one player was shown last.
 */
#include "Dealer.h"

#include <algorithm>
#include <cmath>

// Built at the first call, so Feature objects in other source files can enter their makers during
// static initialisation, in whatever order those files come.
std::map<std::string, features::Maker>& features::all() {
  static std::map<std::string, Maker> makers;
  return makers;
}

std::unique_ptr<Dealer> Dealer::of(const Machine& machine) {
  const std::string name = machine.data.value("dealer", "");
  if (name.empty()) return std::make_unique<Dealer>(machine);
  const auto maker = features::all().find(name);
  if (maker == features::all().end())
    throw std::runtime_error(machine.code() + " names a dealer that nobody has written: " + name);
  return maker->second(machine);
}

Dealer::Dealer(const Machine& machine)
    : meters(machine.jackpots.size()), machine_(machine), chances_(machine.reels) {
  // Each reel's list runs parallel to machine.symbols: a symbol tied to another reel gets chance 0
  // instead of being left out, so that a drawn index leads back to its symbol.
  for (const Symbol& symbol : machine.symbols)
    for (int reel = 0; reel < machine.reels; ++reel)
      chances_[reel].push_back(symbol.reel.value_or(reel) == reel ? symbol.chance : 0);
}

std::vector<double> Dealer::bases() const {
  std::vector<double> bases;
  for (const Jackpot& jackpot : machine_.jackpots) bases.push_back(jackpot.base);
  return bases;
}

// ---- requests ----

Deal Dealer::answerSpin(Play& play, Coins lineBet, Random& random) {
  // The spin's own share goes in before the meters are copied into the play, so a jackpot won by
  // this very spin pays it too. A share of 0.01 of a total bet of 500 adds 5 coins.
  for (std::size_t i = 0; i < meters.size(); ++i)
    meters[i] += machine_.jackpots[i].share * static_cast<double>(machine_.totalBet(lineBet));
  // What isn't named here falls back to its default, so picks, respins, free games, the total won
  // and the notes of the last round all go.
  play = {.bet = lineBet, .meters = meters, .place = play.place, .kept = std::move(play.kept)};
  Deal deal;
  // The order is taken out before it is dealt, so it counts for one spin even when dealing it
  // throws.
  if (const Json order = std::exchange(next_, {}); order.is_null())
    deal = paidSpin(play, random);
  else if (auto arranged = ordered(order, play, random))
    deal = std::move(*arranged);
  else
    throw std::runtime_error(machine_.code() + " can't deal this now: " + order.dump());
  deal.cost = machine_.totalBet(lineBet);
  deal.fields.emplace("FC", play.free);
  return finish(std::move(deal), play, true);
}

Deal Dealer::answerRespin(Play& play, Random& random) {
  const Coins cost = play.isFree ? 0 : respinCost(play);
  --play.respins;
  Deal deal = play.isFree ? freeGame(play, random) : spin(play, random);
  deal.cost = cost;
  if (!play.isFree) deal.fields.emplace("FC", play.free);
  return finish(std::move(deal), play, false);
}

Deal Dealer::answerFreeSpin(Play& play, Random& random) {
  play.isFree = true;
  // The count drops before the deal, so games won by this one come on top, and freeGame sees from
  // isDue whether it was the last.
  if (!machine_.data.contains("free") || !machine_.data.at("free").value("endless", false)) --play.free;
  return finish(freeGame(play, random), play, false);
}

Deal Dealer::answerPick(Play& play, int choice, Random& random) {
  --play.picks;
  return finish(pick(play, choice, random), play, false);
}

// Nobody watches free games for nothing: what would end them empty is dealt anew.
Deal Dealer::freeGame(Play& play, Random& random) {
  // Copied after the caller has lowered its count, so a fresh try doesn't use up another game. If
  // ten games win nothing, the tenth is dealt again until it pays or brings something due.
  const Play before = play;
  for (int tries = 0; tries < 100000; ++tries) {
    Deal deal = freeSpin(play, random);
    play.freeWon |= deal.coins > 0;
    if (play.isDue() || play.freeWon || mayEndEmpty()) return deal;
    play = before;
  }
  throw std::runtime_error(machine_.code() + " can't win its free games");
}

// The class of a run's last answer decides how the whole of it is celebrated.
Deal Dealer::finish(Deal deal, Play& play, bool begins) const {
  // The first spin's coins stay out of play.won, which sums up what follows. Two free games that
  // pay 200 and 300 show 200 and then 500, and the last is classed by the 500.
  if (!begins && !deal.isApart) play.won += deal.coins;
  deal.shown = begins || play.isDue() ? deal.coins : play.won;
  if (!deal.fields.contains("BWKD")) deal.fields["BWKD"] = machine_.winClass(deal.shown, play.bet);
  return deal;
}

void Dealer::follow(Play& play, Random& random, const Sink& sink) {
  while (play.isDue()) {
    if (play.picks > 0) {
      sink(Asked::Pick, answerPick(play, 0, random));
    } else if (play.respins > 0) {
      const Asked asked = play.isFree ? Asked::FreeSpin : Asked::Spin;
      sink(asked, answerRespin(play, random));
    } else {
      sink(Asked::FreeSpin, answerFreeSpin(play, random));
    }
  }
}

// Hopes that come to nothing in every third spin are none. Most spins that raise them, and change nothing
// else, are dealt anew. That takes no luck from other spins: they win what they would have won.
Deal Dealer::paidSpin(Play& play, Random& random) {
  // The share of vain hopes that may stand: at 0.25 about one in four is kept and the others are
  // replaced; 1 turns the whole step off.
  const double vainHopes = machine_.data.value("vainHopes", 1.0);
  if (vainHopes == 1) return spin(play, random);
  const Play before = play;
  const auto gathered = meters;
  const auto isVain = [&](const Deal& deal) {
    return deal.coins == 0 && !play.isDue() && play.kept == before.kept && meters == gathered;
  };
  Deal deal = spin(play, random);
  if (!raisesHope(deal) || !isVain(deal)) return deal;
  Random aside = random.aside();
  if (aside.chance(vainHopes)) return deal;
  // The replacement must be a vain spin too, merely one without hopes; taking any other would make
  // wins and features more frequent. Play and meters go back before each try.
  do {
    play = before;
    meters = gathered;
    deal = spin(play, aside);
  } while (raisesHope(deal) || !isVain(deal));
  return deal;
}

Window Dealer::windowOf(const Deal& deal) const {
  const Window symbols = deal.results.front().at("SB");
  return {symbols.end() - machine_.rows * machine_.reels, symbols.end()};
}

// Free and bonus symbols do so wherever they come, jackpot symbols alone only from the first reel on.
bool Dealer::raisesHope(const Deal& deal) const {
  const Window window = windowOf(deal);
  const auto isSpecial = [](int id) { return id > wild && id < 40; };
  const bool isScattered =
      machine_.reels > 3 && (count(window, freeSymbol) > 0 || count(window, bonusSymbol) > 0);
  int reels = 0;  // that hold one
  // The last reel is left out, as none comes after it. With scattered symbols, one special on the
  // first three reels is enough; a first one on the fourth gives 1 > 1 and fails. Otherwise each
  // reel so far must hold one, which comes down to the first reel.
  for (int reel = 0; reel < machine_.reels - 1; ++reel) {
    bool holds = false;
    for (int row = 0; row < machine_.rows; ++row) holds |= isSpecial(machine_.at(window, row, reel));
    reels += holds;
    if (isScattered ? reels > (reel > 2) : reels > reel) return true;
  }
  return false;
}

Deal Dealer::spin(Play& play, Random& random) {
  return judge(deal(play, false, random), play, random);
}

Deal Dealer::freeSpin(Play& play, Random& random) {
  return judge(deal(play, true, random), play, random);
}

Deal Dealer::pick(Play&, int, Random&) {
  throw std::logic_error(machine_.code() + " has no picks");
}

// ---- windows ----

// A reel shows one special symbol at most. Where there are blanks, every second cell is one. The sets of a
// paid spin lie one after the other; free windows hold nothing that starts a feature in the base game alone.
Window Dealer::deal(const Play&, bool free, Random& random) const {
  const int rows = machine_.rows, reels = machine_.reels;
  Window window(machine_.cells(), blank);
  for (int set = 0; set < machine_.sets; ++set) {
    for (int reel = 0; reel < reels; ++reel) {
      std::vector<double> chances = chances_[reel];
      for (std::size_t i = 0; free && i < chances.size(); ++i)
        if (machine_.symbols[i].inBaseGame) chances[i] = 0;
      // With blanks, symbols lie in rows 0, 2 and so on, or start in row 1: on three rows that
      // makes two symbols or one.
      const int first = machine_.blanks && !random.chance(*machine_.blanks) ? 1 : 0;
      for (int row = first; row < rows; row += machine_.blanks ? 2 : 1) {
        const int id = machine_.symbols[random.weighted(chances)].id;
        // Cells run set by set, then row by row: with 3 rows and 5 reels, set 1, row 2, reel 3 is
        // cell (3 + 2) * 5 + 3 = 28.
        window[(set * rows + row) * reels + reel] = id;
        for (std::size_t i = 0; id > wild && !machine_.blanks && i < chances.size(); ++i)
          if (machine_.symbols[i].id > wild) chances[i] = 0;
      }
    }
  }
  return window;
}

// The first rule that fits ends the judging: free games, then the jackpot, then plain lines. A
// window with enough symbols for both gives free games and no jackpot.
Deal Dealer::judge(const Window& window, Play& play, Random&) {
  if (machine_.data.contains("free")) {
    const Json& free = machine_.data.at("free");
    const int symbols = free.contains("symbol") ? count(window, free.at("symbol")) : 0;
    const int all = symbols + (free.contains("with") ? count(window, free.at("with")) : 0);
    // The "with" symbol helps to reach three but can't start games without the other. Six or more
    // are looked up as 5, so "games" needs entries from 3 to 5.
    if (symbols && all >= 3) {
      const int games = free.at("games").at(std::to_string(std::min(all, 5)));
      play.free += games;
      // With "FC" the lines are paid as well; otherwise the number of games takes the place of the
      // dividend and the spin pays nothing.
      const bool inCount = free.value("in", "DV") == "FC";
      Deal deal = inCount ? payLines(window, play) : Deal{unpaid(window)};
      deal.results.front()[inCount ? "FC" : "DV"] = games;
      return deal;
    }
  }
  if (machine_.data.contains("jackpot")) {
    const Json& rule = machine_.data.at("jackpot");
    int set = 0;
    for (const Window& own : sets(window, machine_.sets)) {
      if (count(own, rule.at("symbol")) >= rule.at("count").get<int>())
        return jackpot(window, 0, {}, play, set);
      ++set;
    }
  }
  return payLines(window, play);
}

std::vector<Window> Dealer::sets(const Window& window, int count) {
  const auto cells = window.size() / count;
  std::vector<Window> sets;
  for (int i = 0; i < count; ++i)
    sets.emplace_back(window.begin() + i * cells, window.begin() + (i + 1) * cells);
  return sets;
}

std::vector<Json> Dealer::unpaid(const Window& window) const {
  std::vector<Json> results;
  for (const Window& own : sets(window, machine_.sets)) results.push_back(result(own, 0));
  return results;
}

Deal Dealer::payLines(const Window& window, const Play& play) const {
  const int cells = machine_.rows * machine_.reels;
  Deal deal;
  for (const Window& own : sets(window, static_cast<int>(window.size()) / cells)) {
    const LineWins wins = lineWins(machine_, own);
    deal.results.push_back(result(own, wins.pays, wins.lines));
    // The result tells line bets, the deal coins: a dividend of 20 at a line bet of 50 is 1000
    // coins.
    deal.coins += wins.pays * play.bet;
  }
  return deal;
}

Deal Dealer::payLines(const Window& window, const Play& play,
                      const std::function<Coins(const Window& line)>& pays) const {
  Coins sum = 0;
  std::vector<int> lines;
  for (std::size_t i = 0; i < machine_.shapes.size(); ++i) {
    Window line;
    for (int reel = 0; reel < machine_.reels; ++reel)
      line.push_back(machine_.at(window, machine_.shapes[i][reel], reel));
    const Coins won = pays(line);
    if (won == 0) continue;
    sum += won;
    lines.push_back(static_cast<int>(i) + 1);
  }
  return paid(window, sum, std::move(lines), play);
}

Json Dealer::result(const Window& window, Coins dividend, std::vector<int> lines) {
  return {{"DV", dividend}, {"SB", window}, {"WL", std::move(lines)}};
}

Deal Dealer::paid(const Window& window, Coins dividend, std::vector<int> lines, const Play& play) const {
  return {{result(window, dividend, std::move(lines))}, {}, dividend * play.bet};
}

Deal Dealer::jackpot(const Window& window, int index, std::vector<int> lines, Play& play, int set) {
  const Coins coins = takeJackpot(index, play);
  Deal deal{unpaid(window), {{"JD", bases()}}, coins, true};
  deal.results.at(set).update({{"DV", coins}, {"WL", std::move(lines)}});
  return deal;
}

Coins Dealer::takeJackpot(int index, Play& play) {
  const double gathered = std::floor(play.meters[index]);
  // The shared meter loses what this player was shown, not everything: if that was 1200.5 and it
  // has grown to 1500.5 since, 1200 are paid beside the base and 300 stay. It stops at 0 in case
  // another player has emptied it meanwhile.
  meters[index] = std::max(0.0, meters[index] - play.meters[index]);
  play.meters[index] = 0;
  return static_cast<Coins>(machine_.jackpots[index].base * static_cast<double>(play.bet) + gathered);
}

int Dealer::drawMultiplier(const Json& chances, Random& random) {
  std::vector<double> weights;
  for (const Json& chance : chances) weights.push_back(chance);
  // Both passes go over the object in the same order, so the drawn index finds its key: with {"2":
  // 45, "3": 28}, index 1 gives 3.
  return std::stoi(std::next(chances.begin(), random.weighted(weights)).key());
}

int Dealer::count(const Window& window, int symbol) const {
  return static_cast<int>(std::count(window.begin(), window.end(), symbol));
}

// ---- what may be ordered ----

std::vector<std::string> Dealer::words() const {
  std::vector<std::string> words{"loss", "win", "big win"};
  if (machine_.data.contains("free") && machine_.data.at("free").contains("symbol"))
    words.push_back("free games");
  if (machine_.data.contains("jackpot")) words.push_back("jackpot");
  return words;
}

// Puts the symbol on so many cells, spread from the first reel to the last, and takes the other specials
// away. Blanks stay.
Window Dealer::scatter(Window window, int symbol, int times, Random& random) const {
  for (int& id : window)
    if (id > wild) id = 0;
  for (int i = 0; i < times; ++i) {
    // Three symbols on five reels go to reels 0, 2 and 4; five on three reels to 0, 0, 1, 1 and 2.
    // A single one goes to reel 0, which also avoids dividing by zero.
    const int reel = times > 1 ? i * (machine_.reels - 1) / (times - 1) : 0;
    std::vector<double> rows;
    for (int row = 0; row < machine_.rows; ++row) {
      const int id = machine_.at(window, row, reel);
      rows.push_back(id != blank && id != symbol);
    }
    window[random.weighted(rows) * machine_.reels + reel] = symbol;
  }
  return window;
}

Window Dealer::windowFor(const std::string& word, Play& play, Random& random) {
  const Json& data = machine_.data;
  if (word == "free games" && data.contains("free"))
    return scatter(deal(play, false, random), data.at("free").at("symbol"), 3, random);
  if (word == "jackpot" && data.contains("jackpot"))
    return scatter(deal(play, false, random), data.at("jackpot").at("symbol"), data.at("jackpot").at("count"),
                   random);
  return {};
}

// A rehearsal with a new player at the first bet. The meters go back afterwards, and an order that
// can't be met also clears one that was waiting.
bool Dealer::arrange(const Json& next, Random& random) {
  const auto kept = meters;
  Play trial{.bet = machine_.bets[0], .meters = meters};
  enter(trial);
  const bool can = ordered(next, trial, random).has_value();
  meters = kept;
  next_ = can ? next : Json();
  return can;
}

// Dealt when it is played, because a window may mean something else to each player.
std::optional<Deal> Dealer::ordered(const Json& order, Play& play, Random& random) {
  if (order.is_array()) {
    const Window window = order;
    // Compared with a dealt window instead of rows times reels, as a dealer's own deal may give
    // more cells.
    if (window.size() != deal(play, false, random).size()) return std::nullopt;
    return judge(window, play, random);
  }
  const std::string word = order;
  const Window window = windowFor(word, play, random);
  if (!window.empty()) return judge(window, play, random);
  // Classes as winClass gives them, with the big ones all taken as 1; 9 marks an unknown word and
  // skips the search.
  const int wanted = word == "loss" ? -1 : word == "win" ? 0 : word == "big win" ? 1 : 9;
  const auto kept = meters;
  for (int tries = 0; wanted < 9 && tries < 100000; ++tries) {
    Play trial = play;
    Deal deal = paidSpin(trial, random);
    // A fitting spin must leave nothing due and the meters untouched, so "win" brings no feature
    // or jackpot along. The player's own state changes only on a match.
    if (std::min(1, machine_.winClass(deal.coins, play.bet)) == wanted && !trial.isDue() && meters == kept) {
      play = std::move(trial);
      return deal;
    }
    meters = kept;
  }
  return std::nullopt;
}
