#include <algorithm>

#include "../Dealer.h"

namespace {

constexpr int plainKeeper = 41, respinKeeper = 42, freeKeeper = 43;
constexpr int leastJackpot = 5;

int keepers(const Window& window) {
  return static_cast<int>(
      std::count_if(window.begin(), window.end(), [](int id) { return id >= plainKeeper; }));
}

// Symbols pay by how many of them lie in the window. Keepers count together: from five on they win a jackpot.
// One kind makes all of them stay for a respin as it comes, another brings free games.
class Keepers : public Dealer {
 public:
  using Dealer::Dealer;

  Deal spin(Play& play, Coins lineBet, Random& random) override {
    if (!play.respins) return answerOf(Dealer::spin(play, lineBet, random));
    Deal deal = judge(fill(play.held, false, random), play);
    deal.fields["FC"] = play.free;
    deal.fields["BWKD"] = machine_.winClass(deal.coins, play.bet);
    return answerOf(std::move(deal));
  }

  Deal freeSpin(Play& play, Random& random) override {
    play.isFree = true;
    if (!play.respins) --play.free;
    Deal record = judge(fill(play.held, true, random), play);
    play.won += record.coins;
    const bool isLast = !play.free && !play.respins;
    return {{{"FS", Json::array({record.fields})},
             {"BWKD", machine_.winClass(isLast ? play.won : record.coins, play.bet)}},
            record.coins,
            record.jackpot};
  }

 protected:
  Window deal(Random& random, bool free) const override { return fill({}, free, random); }

  Deal judge(const Window& window, Play& play) override {
    const Window held = std::exchange(play.held, {});
    const int count = keepers(window);
    Deal deal;
    if (count >= leastJackpot) {
      const Coins coins = takeJackpot(machine_.reels - count, play);
      deal = answer(window, coins, {}, coins);
      deal.jackpot = true;
    } else {
      Coins pays = count == leastJackpot - 1 && keepers(held) < count
                       ? static_cast<Coins>(machine_.jackpots.back().base)
                       : 0;
      std::vector<int> paid;
      for (const Symbol& symbol : machine_.symbols) {
        const auto pay = symbol.pays.find(this->count(window, symbol.id));
        if (pay == symbol.pays.end()) continue;
        pays += pay->second;
        paid.push_back(symbol.id);
      }
      deal = answer(window, pays, std::move(paid), pays * play.bet);
    }
    play.respins = count<machine_.reels&& this->count(window, respinKeeper)> this->count(held, respinKeeper);
    if (play.respins) {
      play.held = window;
    } else if (!play.isFree && this->count(window, freeKeeper) >= 3) {
      play.free = machine_.data["free"]["games"][std::to_string(this->count(window, freeKeeper))];
    }
    return deal;
  }

  Window windowFor(const std::string& outcome, Random& random) override {
    const Window window = deal(random, false);
    if (outcome == "respin") return scatter(window, respinKeeper, 1, random);
    if (outcome == "free games") return scatter(window, freeKeeper, 3, random);
    if (outcome == "jackpot") return scatter(window, plainKeeper, leastJackpot, random);
    return {};
  }

 private:
  // What is held stays. Keepers of free games come in every other box, and never a third one in free games.
  // With a jackpot no respin begins: its keepers would win it again.
  Window fill(const Window& held, bool free, Random& random) const {
    Window window = held;
    window.resize(static_cast<std::size_t>(machine_.reels));
    int freeKeepers = count(held, freeKeeper);
    for (int i = 0; i < machine_.reels; ++i) {
      int& id = window[i];
      if (id >= plainKeeper) continue;
      do id = machine_.symbols[random.weighted(chances_)].id;
      while (id == freeKeeper && (i % 2 == 1 || (free && freeKeepers == 2)));
      freeKeepers += id == freeKeeper;
    }
    if (keepers(window) < leastJackpot) return window;
    for (int i = 0; i < machine_.reels; ++i)
      if (window[i] == respinKeeper && (held.empty() || held[i] != respinKeeper)) window[i] = plainKeeper;
    return window;
  }

  static Deal answerOf(Deal deal) {
    Json& fields = deal.fields;
    const Json record{{"DV", fields["DV"]}, {"SB", fields["SB"]}, {"WL", fields["WL"]}, {"MT", 0}, {"FS", 0}};
    fields = {{"SP", Json::array({record})}, {"FC", fields["FC"]}, {"BWKD", fields["BWKD"]}};
    return deal;
  }
};

const Feature<Keepers> feature("keepers");

}  // namespace
