/*
 * Plays video poker for one table number: it deals five cards, finds the pay-table row that a hand
 * fits, and packs cards, winning marks, row and coins into the client's JSON. The rounds
 * themselves live in the caller's PokerRound. dealt prices the hand as it lies, then draw deals
 * every hand of the draw from it and leaves in the round the multipliers for the next one. All pay
 * tables come from the rules that the constructor gets.
 */
#include "PokerTable.h"

#include <algorithm>

// Numbers 905 to 908 come round to the same four games: 906 gives (906 - 901) % 4 = 1, so it plays
// game 1 with the rows under "902". rules_ and rows_ are references, so the rules must outlive the
// table.
PokerTable::PokerTable(const Json& rules, int number)
    : rules_(rules),
      number_(number),
      game_(static_cast<PokerGame>((number - first) % 4)),
      rows_(rules.at("games").at(std::to_string(first + (number - first) % 4))) {}

int PokerTable::open() const {
  return rules_.at("open").at(number_ - first);
}

Hand PokerTable::deal(Random& random) const {
  Hand hand = shuffledDeck(game_, {}, random);
  hand.resize(5);
  return hand;
}

bool PokerTable::has(const Hand& hand) const {
  // The seed doesn't matter, as only membership in the deck counts. The set below turns away a
  // hand that holds a card twice.
  Random random(1);
  const Hand deck = shuffledDeck(game_, {}, random);
  return hand.size() == 5 && std::set<int>(hand.begin(), hand.end()).size() == 5 &&
         std::all_of(hand.begin(), hand.end(),
                     [&](int card) { return std::find(deck.begin(), deck.end(), card) != deck.end(); });
}

// The first row that the hand fits; 0 is none.
int PokerTable::rowOf(const Hand& hand) const {
  // A hand can carry several names. The rows are searched from the best down, so their order in
  // the rules decides what is paid.
  const auto names = nameHand(game_, hand);
  for (int row = 1; row <= static_cast<int>(rows_.size()); ++row)
    if (std::find(names.begin(), names.end(), name(row)) != names.end()) return row;
  return 0;
}

// The cards that make the win: all five, or those that stand together with the wild ones.
Json PokerTable::marks(const Hand& hand, const std::string& name) const {
  static const std::set<std::string> partial = {"four", "three", "two pair", "jacks", "kings", "four deuces"};
  Json marks = Json::array();
  const bool deuces = game_ == PokerGame::DeucesWild || game_ == PokerGame::DeucesAndJokerWild;
  const auto isWild = [&](int card) { return card == joker || (deuces && card % 100 == 2); };
  const auto same = [&](int card) {
    // The card counts itself, so 1 means that it has no partner.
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
    // A name outside "partial" marks all five. For "kings", K K 9 5 3 gives 1 1 0 0 0; joker K 9 5
    // 3 has no pair, so the joker and the lonely king (13) are marked.
    marks.push_back(!partial.count(name) || isWild(card) || same(card) > 1 ||
                            (wilds && !paired && rank == lonely && name != "four deuces")
                        ? 1
                        : 0);
  }
  return marks;
}

Json PokerTable::describe(const Hand& hand, Coins bet, int multiplier, Coins gathered) const {
  const int row = rowOf(hand);
  if (!row) return {{"HD", hand}, {"WP", {0, 0, 0, 0, 0}}, {"WK", 0}, {"WC", 0}, {"NM", 1}, {"CM", 1}};
  // The multiplier raises only the row's pay: 9 at a bet of 100, doubled, is 1800. What was
  // gathered is added once, as it is.
  return {{"HD", hand}, {"WP", marks(hand, name(row))},
          {"WK", row},  {"WC", pays(row) * bet * multiplier + (row == 1 ? gathered : 0)},
          {"NM", 1},    {"CM", multiplier}};
}

Json PokerTable::dealt(const PokerRound& round, Coins gathered) const {
  return describe(round.cards, round.bet, round.multipliers.empty() ? 1 : round.multipliers[0], gathered);
}

Json PokerTable::draw(PokerRound& round, const std::set<int>& held, Coins gathered, Random& random) const {
  // Plain and multiplied tables share their rows, so the number decides here, not whether a row
  // has a fourth column.
  const bool multiplies = number_ >= first + 4;
  // Takes the dealt cards out of the round, so they can't be drawn to twice.
  const Hand dealt = std::exchange(round.cards, {});
  // Places without a multiplier start at 1; the others keep what the last draw left them.
  round.multipliers.resize(round.hands, 1);
  Json list = Json::array();
  for (int& multiplier : round.multipliers) {
    Hand deck = shuffledDeck(game_, dealt, random), hand = dealt;
    for (int card = 0; card < 5; ++card)
      if (!held.count(card)) {
        hand[card] = deck.back();
        deck.pop_back();
      }
    Json& shown = list.emplace_back(describe(hand, round.bet, multiplier, gathered));
    // The hand was priced with its old multiplier above. Only now does the place get the one for
    // its next hand: the row's, or 1 after a loss.
    const int row = shown["WK"];
    if (row == 1) gathered = 0;
    multiplier = multiplies && row ? this->multiplier(row) : 1;
    shown["NM"] = multiplier;
  }
  return list;
}

Json PokerTable::rankings() const {
  Json rankings = Json::array();
  for (int row = 1; row <= static_cast<int>(rows_.size()); ++row)
    rankings.push_back({row, rows_[row - 1][1], pays(row), multiplier(row)});
  return rankings;
}
