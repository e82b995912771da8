#pragma once

#include "../Dealer.h"

// Gives recorded answers in their order, from the first at each selection of the machine: for machines that
// are not dealt, and to play one evening again. An answer says in "win" what it pays, in line bets.
class Replay : public Dealer {
 public:
  Replay(const Machine& machine, const Json& answers);  // {"0":{...},"1":{...}}
  Deal spin(Play& play, Coins lineBet, Random& random) override;
  Deal freeSpin(Play& play, Random& random) override;
  Deal pick(Play& play, Random& random) override;

 private:
  Deal next(Play& play);
  std::vector<Json> answers_;
};
