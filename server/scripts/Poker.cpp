#include <algorithm>
#include <cmath>

#include "../Cards.h"
#include "../Scripts.h"

namespace {

constexpr int firstTable = 901, lastTable = 908;
constexpr double share = 0.005;  // of every bet, gathered by the table's jackpot

PokerGame gameOf(int table) {
  return static_cast<PokerGame>((table - firstTable) % 4);
}

const Json& rowsOf(const Game& game, int table) {
  return game.poker["games"][std::to_string(firstTable + (table - firstTable) % 4)];
}

// The first row of the pay table that the hand fits; numbers count from 1, 0 is none.
int place(const Game& game, int table, const Hand& hand) {
  const auto names = nameHand(gameOf(table), hand);
  const Json& rows = rowsOf(game, table);
  for (std::size_t i = 0; i < rows.size(); ++i)
    if (std::find(names.begin(), names.end(), rows[i][0].get<std::string>()) != names.end())
      return static_cast<int>(i) + 1;
  return 0;
}

// The cards that make the win: all five, or those that stand together with the wild ones.
Json winningCards(PokerGame game, const Hand& hand, const std::string& name) {
  static const std::set<std::string> partial = {"four", "three", "two pair", "jacks", "kings", "four deuces"};
  Json marks = Json::array();
  const bool deuces = game == PokerGame::DeucesWild || game == PokerGame::DeucesAndJokerWild;
  const auto isWild = [&](int card) { return card == joker || (deuces && card % 100 == 2); };
  const auto same = [&](int card) {
    return std::count_if(hand.begin(), hand.end(),
                         [&](int other) { return !isWild(other) && other % 100 == card % 100; });
  };
  const bool wilds = std::any_of(hand.begin(), hand.end(), isWild);
  int lonely = 0;  // the highest card that only a wild one pairs; the ace counts most
  for (int card : hand)
    if (!isWild(card) && same(card) == 1) lonely = std::max(lonely, card % 100 == 1 ? 14 : card % 100);
  const bool paired =
      std::any_of(hand.begin(), hand.end(), [&](int card) { return !isWild(card) && same(card) > 1; });
  for (int card : hand) {
    const int rank = card % 100 == 1 ? 14 : card % 100;
    marks.push_back(!partial.count(name) || isWild(card) || same(card) > 1 ||
                            (wilds && !paired && rank == lonely && name != "four deuces")
                        ? 1
                        : 0);
  }
  return marks;
}

Json describeHand(const Game& game, int table, const Hand& hand, int row, Coins coins, int next,
                  int current) {
  const Json marks =
      row ? winningCards(gameOf(table), hand, rowsOf(game, table)[row - 1][0]) : Json{0, 0, 0, 0, 0};
  return {{"HD", hand}, {"WP", marks}, {"WK", row}, {"WC", coins}, {"NM", next}, {"CM", current}};
}

}  // namespace

bool isPokerTable(int machine) {
  return machine >= firstTable && machine <= lastTable;
}

Json pokerSelect(Call& call) {
  const auto meters = call.game.accounts.meters(static_cast<int>(call.number("SI")));
  return {{"AV", 1},
          {"BT", call.game.poker["bets"]},
          {"BL", call.game.poker["levels"]},
          {"JD", {rowsOf(call.game, static_cast<int>(call.number("SI")))[0][2].get<double>()}},
          {"JC", {meters.empty() ? 0.0 : std::floor(meters[0])}},
          {"PD", Json::array()},
          {"BW", {25, 50}}};
}

Json pokerDeal(Call& call) {
  Account& account = call.account;
  PokerRound& round = account.poker;
  const int table = static_cast<int>(call.number("SI")), hands = static_cast<int>(call.number("HN"));
  const Coins bet = call.number("BT");
  const std::vector<Coins> bets = call.game.poker["bets"];
  const auto found = std::find(bets.begin(), bets.end(), bet);
  if (table != account.machine || !isPokerTable(table) || found == bets.end() ||
      call.game.poker["levels"][found - bets.begin()] > account.level || hands < 1 || hands > 100)
    throw Refusal{senseless};
  const Coins total = bet * hands;
  if (account.balance < total) throw Refusal{senseless};

  account.bet(total);
  auto meters = call.game.accounts.meters(table);
  meters.resize(1);
  meters[0] += share * static_cast<double>(total);
  call.game.accounts.setMeters(table, meters);
  // Waiting multipliers belong to the bet and the number of hands that they were won with.
  if (round.bet != bet || round.hands != hands) round.multipliers.clear();
  round.bet = bet;
  round.hands = hands;
  round.cards = shuffledDeck(gameOf(table), {}, call.game.random);
  round.cards.resize(5);

  Json answer{
      {"HL", {describeHand(call.game, table, round.cards, place(call.game, table, round.cards), 0, 1, 1)}},
      {"JC", static_cast<Coins>(meters[0])}};
  answer.update(progress(call));
  return answer;
}

Json pokerDraw(Call& call) {
  Account& account = call.account;
  PokerRound& round = account.poker;
  const int table = account.machine;
  if (call.number("SI") != table || round.cards.size() != 5) throw Refusal{senseless};
  const Hand dealt = std::exchange(round.cards, {});
  std::set<int> held;
  if (call.in.contains("HI") && call.in["HI"].is_array())
    for (const Json& position : call.in["HI"])
      if (position.is_number()) held.insert(position.get<int>() - 1);

  const Json& rows = rowsOf(call.game, table);
  const bool multiplied = table >= firstTable + 4;
  round.multipliers.resize(round.hands, 1);
  Json list = Json::array();
  for (int i = 0; i < round.hands; ++i) {
    Hand deck = shuffledDeck(gameOf(table), dealt, call.game.random), hand = dealt;
    for (int card = 0; card < 5; ++card)
      if (!held.count(card)) {
        hand[card] = deck.back();
        deck.pop_back();
      }
    const int row = place(call.game, table, hand), current = round.multipliers[i];
    Coins coins = row ? rows[row - 1][2].get<Coins>() * round.bet * current : 0;
    if (row == 1) {
      auto meters = call.game.accounts.meters(table);
      if (!meters.empty()) coins += static_cast<Coins>(meters[0]);
      call.game.accounts.setMeters(table, {0});
    }
    const int next =
        multiplied && row ? call.game.poker["multipliers"].value(rows[row - 1][0].get<std::string>(), 1) : 1;
    round.multipliers[i] = next;
    account.win(coins, call.now);
    list.push_back(describeHand(call.game, table, hand, row, coins, next, row ? current : 1));
  }
  return {{"HL", list}, {"CH", account.balance}};
}
