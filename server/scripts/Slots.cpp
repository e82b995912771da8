#include <cmath>

#include "../Scripts.h"

namespace {

std::vector<double> whole(std::vector<double> meters) {
  for (double& meter : meters) meter = std::floor(meter);
  return meters;
}

// Every machine's tally and the one of all.
template <class Action>
void tally(Account& account, Action action) {
  action(account.tallies[0]);
  action(account.tallies[account.machine]);
}

Coins doubled(const Play& play, Coins coins) {
  return play.doubled ? 2 * coins : coins;
}

void payWin(Call& call, const Deal& deal) {
  const Coins coins = doubled(call.account.play, deal.coins);
  call.pay(coins);
  const int kind = deal.fields["BWKD"];
  if (kind > 0) call.account.lastBigWin = coins;
  tally(call.account, [&](Tally& tally) {
    tally.won += coins;
    tally.largest = std::max(tally.largest, coins);
    tally.wins += coins > 0;
    tally.jackpots += deal.jackpot;
    if (kind > 0) {
      ++tally.classes[kind];
      tally.classCoins[kind] += coins;
    }
  });
}

Dealer& playing(Call& call) {
  if (call.number("SI") != call.account.machine) throw Refusal{senseless};
  return call.game.dealer(call.account.machine);
}

// Of the base game.
bool isRespin(const Play& play) {
  return play.respins > 0 && !play.isFree;
}

// Free games and picks that the player walked away from are played out, their coins wait in the inbox.
void settle(Call& call) {
  Play& play = call.account.play;
  if ((!play.free && !play.picks && !play.respins) || !call.game.isOpen(call.account.machine)) return;
  Dealer& dealer = call.game.dealer(call.account.machine);
  Coins coins = 0;
  while (play.picks) coins += doubled(play, dealer.pick(play, call.game.random).coins);
  while (isRespin(play)) coins += doubled(play, dealer.spin(play, play.bet, call.game.random).coins);
  while (play.free || play.respins) coins += doubled(play, dealer.freeSpin(play, call.game.random).coins);
  if (coins) call.game.giveGift(call.account, 3, "Your free games", coins, call.now);
  call.game.accounts.setMeters(call.account.machine, dealer.meters);
}

}  // namespace

Json slotList(Call& call) {
  // The video poker table and the newest machine keep the two tall places in front.
  struct Place {
    int number, lines, open, level, tile;
    Coins bet, jackpot;
  };
  std::vector<Place> places = {{57, 1, 0, 1, 2, 100, 0}, {900, 1, 0, 1, 2, 100, 0}};
  for (const auto& [number, machine] : call.game.machines) {
    const Coins jackpot = machine.jackpots.empty() ? 0 : machine.jackpots[0].base * machine.bets.back();
    places.push_back(
        {number, machine.lines, machine.open, machine.level, machine.tile, machine.bets[0], jackpot});
  }
  Json answer;
  for (std::size_t i = 0; i < places.size(); ++i) {
    const Place& place = places[i];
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
  settle(call);
  call.account.machine = number;
  call.account.play = {};
  call.account.poker = {};
  if (isPokerTable(number)) return pokerSelect(call);
  Dealer& dealer = call.game.dealer(number);
  const Machine& machine = dealer.machine();
  const auto from = [&](int kind) {
    return static_cast<int>(machine.classes[kind] * machine.lines * machine.sets);
  };
  return {{"AV", 1},
          {"BT", machine.bets},
          {"BL", machine.levels},
          {"JD", dealer.bases()},
          {"JC", whole(dealer.meters)},
          {"PD", Json::array()},
          {"BW", {from(1), from(2)}}};
}

// Who leaves a machine may be offered the coins lost in it; mostly there is no offer.
Json recoupCheck(Call& call) {
  const Product* small = call.game.product("coin_0499");
  const Product* large = call.game.product("coin_0999");
  if (!small || !large || !call.game.random.chance(0.05)) throw Refusal{failed};
  return {{"PIS", small->id}, {"PPS", small->price}, {"PCS", small->coins},
          {"PID", large->id}, {"PPD", large->price}, {"PCD", large->coins}};
}

Json progress(Call& call) {
  const Account& account = call.account;
  const Coins levelCoins = call.game.addExperience(call.account, 10);
  const Coins vipCoins = levelCoins ? call.game.addVip(call.account, 10) : 0;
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
  Dealer& dealer = playing(call);
  Account& account = call.account;
  const Machine& machine = dealer.machine();
  const Coins bet = call.number("BT");
  const auto place = std::find(machine.bets.begin(), machine.bets.end(), bet);
  if (place == machine.bets.end() || machine.levels[place - machine.bets.begin()] > account.level)
    throw Refusal{senseless};
  const bool isPaid = !isRespin(account.play);
  const Coins total = isPaid ? machine.totalBet(bet) : 0;
  if (account.balance < total) throw Refusal{senseless};
  if (isPaid) settle(call);

  account.balance -= total;
  Deal deal = dealer.spin(account.play, bet, call.game.random);
  if (isPaid) {
    account.play.doubled = account.boosters > 0;
    if (account.play.doubled) --account.boosters;
  }
  tally(account, [&](Tally& tally) {
    tally.used += total;
    ++tally.spins;
    tally.frees += account.play.free > 0;
    tally.picks += account.play.picks > 0;
  });
  payWin(call, deal);
  call.game.accounts.setMeters(machine.number, dealer.meters);

  Json answer = progress(call);
  answer.update({{"JD", dealer.bases()}, {"JC", whole(dealer.meters)}, {"WBIT", 0}});
  // A recorded answer keeps its jackpots; whose account it was does not matter.
  for (const auto& [key, value] : deal.fields.items())
    if (!answer.contains(key) || key == "JD" || key == "JC") answer[key] = value;
  return answer;
}

Json slotFreeSpin(Call& call) {
  Dealer& dealer = playing(call);
  if (call.account.play.free <= 0 && !call.account.play.respins) throw Refusal{senseless};
  Deal deal = dealer.freeSpin(call.account.play, call.game.random);
  payWin(call, deal);
  tally(call.account, [&](Tally& tally) { tally.free += doubled(call.account.play, deal.coins); });
  call.game.accounts.setMeters(call.account.machine, dealer.meters);
  deal.fields.update({{"CH", call.account.balance}, {"WBIT", 0}});
  return deal.fields;
}

Json slotPick(Call& call) {
  Dealer& dealer = playing(call);
  if (call.account.play.picks <= 0) throw Refusal{senseless};
  Deal deal = dealer.pick(call.account.play, call.game.random);
  payWin(call, deal);
  tally(call.account, [&](Tally& tally) { tally.picked += doubled(call.account.play, deal.coins); });
  call.game.accounts.setMeters(call.account.machine, dealer.meters);
  deal.fields.update({{"CH", call.account.balance}, {"WBIT", 0}});
  return deal.fields;
}

Json statistics(Call& call) {
  Tally tally = call.account.tally(static_cast<int>(call.number("SI")));
  const char* names[][2] = {{"BWC", "BW"}, {"SWC", "SW"}, {"MWC", "MW"}};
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
