/*
 * Runs the slot machines: the lobby's list, the choice of a machine, and the spins, free spins and
 * picks of a round. slotSelect() sets the machine and a new play in the account, and playing()
 * checks later requests against that machine before it hands over the dealer. The dealer moves the
 * play on and returns a deal, payWin() credits and counts it, and the meters are stored before the
 * answer is formed. What an open round still owes goes to the inbox before another one starts.
 */
#include <cmath>

#include "../Answer.h"
#include "../PokerTable.h"
#include "../Scripts.h"

namespace {

// Works on a copy, so the client sees whole coins while the dealer keeps the fractions that add
// up.
std::vector<double> whole(std::vector<double> meters) {
  for (double& meter : meters) meter = std::floor(meter);
  return meters;
}

// The mark is set by a spin that used a booster and holds for the respins, free spins and picks of
// its round.
Coins doubled(const Play& play, Coins coins) {
  return play.doubled ? 2 * coins : coins;
}

// What may follow a big win that ends its round: the kind of product whose wheel multiplies it, else 0. An
// ordered one comes with the next, others with every third of a class.
int offerBooster(Account& account, const Deal& deal) {
  const int kind = deal.fields["BWKD"];
  // While something is due the round isn't over, and an ordered booster stays in nextBooster for a
  // later win.
  if (kind < 1 || kind > 3 || account.play.isDue()) return 0;
  const int ordered = std::exchange(account.nextBooster, 0);
  if (ordered) return ordered;
  // payWin() must have counted this win already. With a count of 6 in class 2 the result is 9 + 2
  // = 11, with 7 it is 0.
  return account.tallies[0].classes[kind] % 3 == 0 ? 9 + kind : 0;
}

void payWin(Call& call, const Deal& deal) {
  const Coins coins = doubled(call.account.play, deal.coins);
  call.account.win(coins, call.now);
  // deal.coins is what gets paid, deal.shown is what the big win is recorded with; both are
  // doubled alike.
  const Coins shown = doubled(call.account.play, deal.shown);
  const int kind = deal.fields["BWKD"];
  if (kind > 0) call.account.lastBigWin = shown;
  call.account.count([&](Tally& tally) {
    tally.jackpots += deal.jackpot;
    if (kind > 0) {
      ++tally.classes[kind];
      tally.classCoins[kind] += shown;
    }
  });
}

Dealer& playing(Call& call, Asked asked) {
  // A request that names another machine than the chosen one is refused, and so is one whose form
  // isn't what this machine uses for the step.
  if (call.number("SI") != call.account.machine) throw Refusal{senseless};
  Dealer& dealer = call.game.dealer(call.account.machine);
  if (formOf(dealer.machine(), asked) != call.form) throw Refusal{senseless};
  return dealer;
}

// What costs nothing is answered alike.
Json answered(Call& call, Dealer& dealer, Asked asked, const Deal& deal) {
  payWin(call, deal);
  const Coins coins = doubled(call.account.play, deal.coins);
  call.account.count([&](Tally& tally) { (asked == Asked::Pick ? tally.picked : tally.free) += coins; });
  call.game.accounts.setMeters(call.account.machine, dealer.meters);
  Json answer = inForm(dealer.machine(), asked, deal);
  answer.update({{"CH", call.account.balance}, {"WBIT", offerBooster(call.account, deal)}});
  return answer;
}

// What was due when the player walked away is played out, its coins wait in the inbox.
void settle(Call& call) {
  Play& play = call.account.play;
  // This also ends here when the machine is no longer open: then nothing is played and no gift is
  // made.
  if (!play.isDue() || !call.game.isOpen(call.account.machine)) return;
  Dealer& dealer = call.game.dealer(call.account.machine);
  Coins coins = 0;
  // A deal's own cost comes off its coins: 500 coins at a cost of 200 add 300. Only the sum at the
  // end decides whether there is a gift.
  dealer.follow(play, call.game.random,
                [&](Asked, const Deal& deal) { coins += doubled(play, deal.coins) - deal.cost; });
  if (coins > 0) call.game.giveGift(call.account, 3, "Your free games", coins, call.now);
  call.game.accounts.setMeters(call.account.machine, dealer.meters);
}

}  // namespace

Json slotList(Call& call) {
  // The video poker table and the newest machine keep the two tall places in front.
  struct Place {
    int number, lines, open, level, tile;
    Coins bet, jackpot;
  };
  std::vector<Place> places;
  for (const auto& [number, machine] : call.game.machines) {
    if (!machine.data.value("listed", true)) continue;
    const Coins jackpot = machine.jackpots.empty() ? 0 : machine.jackpots[0].base * machine.bets.back();
    places.push_back(
        {number, machine.lines, machine.open, machine.level, machine.tile, machine.bets[0], jackpot});
  }
  const Json& bets = call.game.poker["bets"];
  const auto addPoker = [&](int number, int open, int tile, Coins jackpot) {
    places.push_back({number, 1, open, 1, tile, bets.front(), jackpot});
  };
  addPoker(900, 1, 2, 0);
  // The order within both groups stays, so 57 comes before 900, which was added behind the
  // machines.
  std::stable_partition(places.begin(), places.end(),
                        [](const Place& place) { return place.number == 57 || place.number == 900; });
  // Its tables have no tiles in the lobby.
  for (int number = PokerTable::first; number <= PokerTable::last; ++number) {
    const PokerTable table(call.game.poker, number);
    addPoker(number, table.open(), 1, table.jackpot() * bets.back().get<Coins>());
  }
  Json answer;
  for (std::size_t i = 0; i < places.size(); ++i) {
    const Place& place = places[i];
    // The first two places take a column each. After them two places share a column: index 2 gives
    // small 0, so column 3, row 1, and index 5 gives small 3, so column 4, row 2.
    const int small = static_cast<int>(i) - 2;
    answer["DP"].push_back(1);
    answer["DX"].push_back(small < 0 ? i + 1 : 3 + small / 2);
    answer["DY"].push_back(small < 0 ? 1 : 1 + small % 2);
    answer["OP"].push_back(place.open);
    answer["SL"].push_back(place.number);
    answer["SC"].push_back(place.tile);
    answer["LN"].push_back(place.lines);
    answer["BT"].push_back(place.bet);
    answer["JL"].push_back(place.jackpot);
    answer["LV"].push_back(place.level);
    answer["JP"].push_back(place.jackpot ? 1 : 0);
  }
  answer["FC"] = 0;
  return answer;
}

Json slotSelect(Call& call) {
  const int number = static_cast<int>(call.number("SI"));
  if (!isPokerTable(number) && !call.game.isOpen(number)) throw Refusal{senseless};
  // Must come before the machine and the play are changed, since settle() plays out the round at
  // the machine being left.
  settle(call);
  pokerSettle(call);
  Account& account = call.account;
  // What a machine keeps between visits is put away under the old number before play is cleared,
  // then fetched under the new one. Choosing the same machine again thus brings it back.
  account.kept[account.machine] = account.play.kept;
  account.machine = number;
  account.play = {};
  account.lost = 0;
  if (const auto kept = account.kept.find(number); kept != account.kept.end())
    account.play.kept = kept->second;
  call.account.poker = {};
  if (isPokerTable(number)) return pokerSelect(call);
  Dealer& dealer = call.game.dealer(number);
  const Machine& machine = dealer.machine();
  // The least win of a class, in coins, at a bet of 1: a class of 10 at a total bet of 30 starts
  // from 300.
  const auto from = [&](int kind) {
    return static_cast<int>(machine.classes[kind] * static_cast<double>(machine.totalBet(1)));
  };
  return {{"AV", 1},
          {"BT", machine.bets},
          {"BL", machine.levels},
          {"JD", dealer.bases()},
          {"JC", whole(dealer.meters)},
          {"PD", dealer.enter(account.play)},
          {"BW", {from(1), from(2)}}};
}

Json progress(Call& call) {
  const Account& account = call.account;
  const Coins levelCoins = call.game.addExperience(call.account, 10);
  // VIP points are added only when the experience brought level coins. Both steps come before the
  // answer, which reads the account after them.
  const Coins vipCoins = levelCoins ? call.game.addVip(call.account, 50) : 0;
  const auto list = [](Coins coins) { return coins ? Json::array({coins}) : Json::array(); };
  return {{"CH", account.balance},
          {"LV", account.level},
          {"XP", {account.experience, account.goal}},
          {"LC", list(levelCoins)},
          {"VLV", account.vipLevel},
          {"VXP", {account.vipPoints, call.game.vip(account)["V2"]}},
          {"VLC", list(vipCoins)},
          {"IBWC", account.boosters}};
}

Json slotSpin(Call& call) {
  Dealer& dealer = playing(call, Asked::Spin);
  Account& account = call.account;
  Play& play = account.play;
  const Machine& machine = dealer.machine();
  const Coins bet = call.number("BT");
  // Respins belong to the round that won them.
  const bool isRespin = play.picks == 0 && play.respins > 0 && !play.isFree;
  // bets and levels run parallel, so the position of the bet gives the level that it asks for.
  const auto place = std::find(machine.bets.begin(), machine.bets.end(), bet);
  if (place == machine.bets.end() || machine.levels[place - machine.bets.begin()] > account.level)
    throw Refusal{senseless};
  // A respin must keep the bet of its round and isn't measured against the balance; any other spin
  // needs its total bet covered.
  if (isRespin ? bet != play.bet : account.balance < machine.totalBet(bet)) throw Refusal{senseless};
  // Comes after the checks, so a refused spin leaves the open round as it is.
  if (!isRespin) settle(call);

  const Deal deal =
      isRespin ? dealer.answerRespin(play, call.game.random) : dealer.answerSpin(play, bet, call.game.random);
  // A respin got past the check of the balance, so its cost is limited here: with 30 coins left
  // and a cost of 50, 30 are taken.
  const Coins cost = std::min(deal.cost, account.balance);
  account.bet(cost);
  // This has to happen before payWin(), which reads the mark. A respin uses no further booster and
  // keeps the mark of its round.
  if (!isRespin) {
    play.doubled = account.boosters > 0;
    if (play.doubled) --account.boosters;
  }
  account.count([&](Tally& tally) {
    // The conditions add 0 or 1, so a spin that leaves free spins counts once in frees, however
    // many there are.
    tally.spins += !isRespin;
    tally.frees += !isRespin && play.free > 0;
    tally.picks += !isRespin && play.picks > 0;
  });
  payWin(call, deal);
  call.game.accounts.setMeters(machine.number, dealer.meters);

  Json answer = progress(call);
  answer.update(
      {{"JD", dealer.bases()}, {"JC", whole(dealer.meters)}, {"WBIT", offerBooster(account, deal)}});
  // A recorded answer keeps its jackpots; whose account it was does not matter.
  const Json dealt = inForm(machine, Asked::Spin, deal);
  // What progress() and the update said stays; the deal adds the missing keys and replaces only JD
  // and JC.
  for (const auto& [key, value] : dealt.items())
    if (!answer.contains(key) || key == "JD" || key == "JC") answer[key] = value;
  return answer;
}

Json slotFreeSpin(Call& call) {
  Dealer& dealer = playing(call, Asked::FreeSpin);
  Play& play = call.account.play;
  const bool isRespin = play.respins > 0 && play.isFree;
  // A waiting pick goes first. Respins won by a paid spin block the free spins until slotSpin()
  // has played them.
  if (play.picks > 0 || (!isRespin && (play.free <= 0 || play.respins > 0))) throw Refusal{senseless};
  const Deal deal =
      isRespin ? dealer.answerRespin(play, call.game.random) : dealer.answerFreeSpin(play, call.game.random);
  return answered(call, dealer, Asked::FreeSpin, deal);
}

Json slotPick(Call& call) {
  Dealer& dealer = playing(call, Asked::Pick);
  Play& play = call.account.play;
  const int choice = static_cast<int>(call.number("BG"));
  if (play.picks <= 0 || choice < 0) throw Refusal{senseless};
  return answered(call, dealer, Asked::Pick, dealer.answerPick(play, choice, call.game.random));
}

Json statistics(Call& call) {
  Tally tally = call.account.tally(static_cast<int>(call.number("SI")));
  const char* names[][2] = {{"BWC", "BW"}, {"SWC", "SW"}, {"MWC", "MW"}};
  // UP is the percentage won back: 90 won of 120 used gives 75. With nothing used it is 0, which
  // avoids a division by zero.
  Json answer{{"CH", call.account.balance}, {"WC", tally.won},
              {"UC", tally.used},           {"SP", tally.spins},
              {"WN", tally.wins},           {"FI", tally.frees},
              {"FW", tally.free},           {"PI", tally.picks},
              {"PW", tally.picked},         {"UP", tally.used ? 100.0 * tally.won / tally.used : 0.0}};
  for (int kind = 1; kind <= 3; ++kind) {
    answer[names[kind - 1][0]] = tally.classes[kind];
    answer[names[kind - 1][1]] = tally.classCoins[kind];
  }
  for (const char* none : {"GRC", "GR", "MJC", "MJ", "MNC", "MN"}) answer[none] = 0;
  return answer;
}
