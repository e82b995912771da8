/*
 * Collects monsters over many spins and opens gifts once the seats are taken. deal brings in one
 * that is absent, judge adds it to play.kept and grants the pick, and pick draws the gifts and
 * pays those opened. Free spins don't touch the seats; there, monsters turn cells into wilds.
 * windowFor leaves marks in play.round that steer deal and pick.
 */
#include <algorithm>

#include "Prizes.h"

namespace {

constexpr int noMonster = 40;  // the symbol below the first one

// Monsters stay from spin to spin, until a higher bet is played. Enough of them open their gifts; there free
// games are won, in which they spray wilds onto fixed cells.
class Gifts : public Dealer {
 public:
  using Dealer::Dealer;
  std::vector<std::string> words() const override {
    return {"loss", "win", "big win", "bonus", "free games", "jackpot"};
  }
  Json enter(Play& play) override {
    play.kept = Json::object();  // the client begins anew, too
    return Dealer::enter(play);
  }

 protected:
  Window deal(const Play& play, bool free, Random& random) const override;
  Deal judge(const Window& window, Play& play, Random& random) override;
  Deal freeSpin(Play& play, Random& random) override;
  Deal pick(Play& play, int choice, Random& random) override;
  Window windowFor(const std::string& word, Play& play, Random& random) override;

 private:
  enum Kind { Credits = 1, FreeGames, Candle };

  static std::vector<int> seated(const Play& play);

  // It is also the number of monsters that can spray, so "cells" needs a list for each of them.
  const std::size_t seats_ = machine_.data.at("seats");
  const Json& wilds_ = machine_.data.at("wilds");
  const Json& gifts_ = machine_.data.at("gifts");
};
const Feature<Gifts> feature("gifts");

std::vector<int> Gifts::seated(const Play& play) {
  // judge stores the bet of each paid spin, not the highest: after 5, a spin at 2 keeps the
  // monsters, but going back to 5 then empties the seats.
  const bool stay = play.bet <= play.kept.value("bet", Coins(0));
  return stay ? play.kept.at("seated").get<std::vector<int>>() : std::vector<int>{};
}

// One comes at a time, and only who isn't there yet.
Window Gifts::deal(const Play& play, bool free, Random& random) const {
  Window window = Dealer::deal(play, free, random);
  std::vector<int> absent;
  const std::vector<int> here = seated(play);
  for (const Symbol& symbol : machine_.symbols)
    if (symbol.id > noMonster && !std::count(here.begin(), here.end(), symbol.id))
      absent.push_back(symbol.id);
  const bool mayCome = !absent.empty() && !play.round.contains("withoutMonsters");
  int next = mayCome ? absent[random.below(static_cast<int>(absent.size()))] : 0;
  for (int& id : window)
    if (id > noMonster) id = std::exchange(next, 0);
  return window;
}

Deal Gifts::judge(const Window& window, Play& play, Random& random) {
  if (!play.isFree) {
    std::vector<int> all = seated(play);
    std::copy_if(window.begin(), window.end(), std::back_inserter(all),
                 [](int id) { return id > noMonster; });
    play.picks = all.size() >= seats_;
    // The seats are emptied as soon as the pick is granted, so collecting starts again with the
    // next spin.
    if (play.picks) all.clear();
    play.kept = {{"bet", play.bet}, {"seated", all}};
  }
  return Dealer::judge(window, play, random);
}

// Who sprays comes in a random order.
Deal Gifts::freeSpin(Play& play, Random& random) {
  Window window = deal(play, true, random);
  const std::size_t sprays = random.weighted(wilds_.at("sprays")) + 1;
  std::vector<int> monsters;
  // Monsters drawn twice are drawn again, so there must not be more sprays than seats, or this
  // would never end.
  while (monsters.size() < sprays) {
    const int monster = 1 + random.below(static_cast<int>(seats_));
    if (std::count(monsters.begin(), monsters.end(), monster)) continue;
    monsters.push_back(monster);
    for (const int cell : wilds_.at("cells").at(monster - 1)) window[cell] = wild;
  }
  Deal deal = payLines(window, play);
  deal.results.front()["CD"] = monsters;
  return deal;
}

// It ends with the last candle, or when nothing but candles is left. The first gift holds something.
Deal Gifts::pick(Play& play, int, Random& random) {
  const int boxes = gifts_.at("boxes"), candles = gifts_.at("candles");
  const bool withFreeGames = play.round.contains("withFreeGames");
  const Prizes prizes(gifts_.at("prizes"), boxes, random, [&](const auto& before, int kind) {
    if (withFreeGames && before.empty()) return kind == FreeGames;
    if (kind == Candle) return !before.empty();
    const int out = static_cast<int>(std::count(before.begin(), before.end(), Candle));
    // Other prizes may come only while the candles still to come fit into the boxes after them.
    // With 8 boxes and 3 candles, five prizes without a candle leave 3 < 3, so candles must
    // follow.
    return candles - out < boxes - static_cast<int>(before.size());
  });
  int opened = 0;
  // In that example it stops after five gifts, with three candles unlit.
  for (int lit = candles; lit > 0 && lit < boxes - opened; ++opened) lit -= prizes.kinds[opened] == Candle;
  return prizes.pay(opened, FreeGames, play);
}

Window Gifts::windowFor(const std::string& word, Play& play, Random& random) {
  const bool withFreeGames = word == "free games";
  if (word != "bonus" && !withFreeGames) {
    play.round["withoutMonsters"] = true;
    return Dealer::windowFor(word, play, random);
  }
  if (withFreeGames) play.round["withFreeGames"] = true;
  Window window = scatter(deal(play, false, random), noMonster, static_cast<int>(seats_), random);
  int monster = noMonster;
  for (int& id : window)
    if (id == noMonster) id = ++monster;
  return window;
}

}  // namespace
