#pragma once

#include "../Dealer.h"

// Free games on three side sets at once. Reels two to four of a set lie behind one big symbol.
class Gate : public Dealer {
 public:
  using Dealer::Dealer;

 protected:
  Deal dealFree(Play& play, Random& random) override;
};
