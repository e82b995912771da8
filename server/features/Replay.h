#pragma once

#include "../Dealer.h"

// Gives recorded answers in their order, from the first at each selection of the machine. An answer says in
// "win" what it pays, in line bets.
class Replay : public Dealer {
 public:
  Replay(const Machine& machine, const Json& answers);  // {"0":{...},"1":{...}}
  std::vector<std::string> words() const override { return {}; }

 protected:
  Deal spin(Play& play, Random&) override { return next(play); }
  bool raisesHope(const Deal&) const override { return false; }  // none is dealt anew
  Deal freeSpin(Play& play, Random&) override { return next(play); }
  bool mayEndEmpty() const override { return true; }
  Deal pick(Play& play, int, Random&) override { return next(play); }

 private:
  Deal next(Play& play);
  std::vector<Json> answers_;
};
