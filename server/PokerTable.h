#pragma once

#include <set>

#include "Accounts.h"
#include "Cards.h"

// One of the eight video-poker tables. Four games are played plain, and again with multipliers. Their rules
// stand in content/server/poker.json.
class PokerTable {
 public:
  static constexpr int first = 901, last = 908;

  PokerTable(const Json& rules, int number);

  int open() const;                          // as machines say it: 0 soon, 1 open, 3 hot
  Coins jackpot() const { return pays(1); }  // a bet; what the table has gathered is added
  Hand deal(Random& random) const;
  bool has(const Hand& hand) const;  // whether it can be dealt here
  // A round's dealt hand with what it pays as it lies, and then all hands of the draw. A royal flush also
  // takes what the table has gathered; the first of several.
  Json dealt(const PokerRound& round, Coins gathered) const;
  Json draw(PokerRound& round, const std::set<int>& held, Coins gathered, Random& random) const;
  Json rankings() const;  // as the client's pay table reads them

 private:
  std::string name(int row) const { return rows_[row - 1][0]; }
  Coins pays(int row) const { return rows_[row - 1][2]; }
  int multiplier(int row) const { return rows_[row - 1].size() > 3 ? rows_[row - 1][3].get<int>() : 1; }
  int rowOf(const Hand& hand) const;
  Json marks(const Hand& hand, const std::string& name) const;
  Json describe(const Hand& hand, Coins bet, int multiplier, Coins gathered) const;

  const Json& rules_;
  int number_;
  PokerGame game_;
  // Of the pay table, the best hand first: name, title, what it pays, and on the tables with multipliers what
  // the next hand at its place is multiplied by. They count from 1.
  const Json& rows_;
};
