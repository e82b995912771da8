/*
 * Plays video poker in two steps: pokerDeal takes the bet and deals, pokerDraw exchanges cards and
 * pays. Between them the round waits in the account, so a draw that never comes can be settled
 * later. Part of each bet goes to a meter of the table, from which the jackpot is paid and which
 * then starts again at 0. Hands can be ordered beforehand for a table; the next deal there uses
 * them up.
 */
#include <algorithm>
#include <cmath>
#include <sstream>

#include "../PokerTable.h"
#include "../Scripts.h"

namespace {

constexpr double share = 0.005;  // of every bet, gathered by the table's jackpot

// The meter holds fractions of coins, and only whole ones are told: a bet of 500 adds 2.5, which
// shows as 2, and a second one makes it 5.
Coins gathered(Game& game, int table) {
  const auto meters = game.accounts.meters(table);
  return meters.empty() ? 0 : static_cast<Coins>(meters[0]);
}

// Ends the round that has been dealt; the coins are not paid yet.
Json draw(Call& call, const std::set<int>& held, Coins& coins) {
  // The table is the one at which the account stands now, so a waiting round has to be ended
  // before the player changes to another.
  const int number = call.account.machine;
  const PokerTable table(call.game.poker, number);
  Json list = table.draw(call.account.poker, held, gathered(call.game, number), call.game.random);
  for (const Json& hand : list) {
    coins += hand["WC"].get<Coins>();
    // Only after the table has drawn with the old sum, or the winner would get an empty jackpot.
    if (hand["WK"] == 1) call.game.accounts.setMeters(number, {0});
  }
  return list;
}

Hand readCards(std::istream& text) {
  Hand cards;
  for (int card; text >> card;) cards.push_back(card);
  return cards;
}

// A developer's "cards 110 111 112 113 101". What else he types asks for nothing.
void obey(Game& game, int table, const std::string& line) {
  std::istringstream words(line);
  std::string command;
  if (words >> command && command == "cards") orderHand(game, table, readCards(words));
}

}  // namespace

bool isPokerTable(int machine) {
  return machine >= PokerTable::first && machine <= PokerTable::last;
}

// Takes the cards as words in a string or as an array of numbers. A hand that the table doesn't
// have is refused with false and leaves an earlier order as it was.
bool orderHand(Game& game, int table, const Json& cards) {
  std::istringstream text(cards.is_string() ? cards.get<std::string>() : "");
  const Hand hand = cards.is_string() ? readCards(text) : cards.get<Hand>();
  if (!PokerTable(game.poker, table).has(hand)) return false;
  game.nextHands[table] = hand;
  return true;
}

Json pokerSelect(Call& call) {
  const int number = static_cast<int>(call.number("SI"));
  const PokerTable table(call.game.poker, number);
  if (!table.open()) throw Refusal{senseless};
  return {{"AV", 1},
          {"BT", call.game.poker["bets"]},
          {"BL", call.game.poker["levels"]},
          {"JD", {static_cast<double>(table.jackpot())}},
          {"JC", {static_cast<double>(gathered(call.game, number))}},
          {"PD", Json::array()},
          {"BW", {25, 50}}};
}

void pokerSettle(Call& call) {
  if (call.account.poker.cards.empty()) return;
  Coins coins = 0;
  // Holding all five places exchanges nothing: the cards count as they were dealt. The coins come
  // as a gift, since the player is no longer at this hand.
  draw(call, {0, 1, 2, 3, 4}, coins);
  if (coins > 0) call.game.giveGift(call.account, 3, "Your poker hands", coins, call.now);
}

Json pokerDeal(Call& call) {
  Game& game = call.game;
  Account& account = call.account;
  const int number = static_cast<int>(call.number("SI")), hands = static_cast<int>(call.number("HN"));
  const Coins bet = call.number("BT");
  const std::vector<Coins> bets = game.poker["bets"];
  // Bets and levels are two lists side by side: the place of the bet in one gives the level it
  // needs in the other. An unknown bet must be ruled out before that place is used.
  const auto found = std::find(bets.begin(), bets.end(), bet);
  if (number != account.machine || !isPokerTable(number) || found == bets.end() ||
      game.poker["levels"][found - bets.begin()] > account.level || hands < 1 || hands > 100)
    throw Refusal{senseless};
  const Coins total = bet * hands;
  if (account.balance < total) throw Refusal{senseless};
  // Has to come before the new bet, hands and cards are written over the waiting round.
  pokerSettle(call);  // a draw that never came

  account.bet(total);
  // One spin for the whole deal, however many hands it has.
  account.count([](Tally& tally) { ++tally.spins; });
  auto meters = game.accounts.meters(number);
  // A table at which nobody has played yet has no meter; this gives it one that starts at 0.
  meters.resize(1);
  meters[0] += share * static_cast<double>(total);
  game.accounts.setMeters(number, meters);

  const PokerTable table(game.poker, number);
  PokerRound& round = account.poker;
  round.bet = bet;
  round.hands = hands;
  obey(game, number, call.text("CH"));
  // Taken out of the map, so an ordered hand is dealt once and chance decides again afterwards.
  const auto ordered = game.nextHands.extract(number);
  round.cards = ordered ? ordered.mapped() : table.deal(game.random);

  const Coins jackpot = gathered(game, number);
  Json answer{{"HL", {table.dealt(round, jackpot)}}, {"JC", jackpot}};
  answer.update(progress(call));
  return answer;
}

Json pokerDraw(Call& call) {
  Account& account = call.account;
  // Without a dealt round there is nothing to draw, so an answer cannot be had before its bet.
  if (call.number("SI") != account.machine || account.poker.cards.empty()) throw Refusal{senseless};
  std::set<int> held;
  if (call.in.contains("HI") && call.in["HI"].is_array())
    for (const Json& position : call.in["HI"])
      if (position.is_number()) held.insert(position.get<int>() - 1);
  Coins coins = 0;
  const Json list = draw(call, held, coins);
  account.win(coins, call.now);
  const bool isJackpot =
      std::any_of(list.begin(), list.end(), [](const Json& hand) { return hand["WK"] == 1; });
  // Adds at most one jackpot for the round, even if several of its hands show one.
  account.count([&](Tally& tally) { tally.jackpots += isJackpot; });
  return {{"HL", list}, {"CH", account.balance}};
}
