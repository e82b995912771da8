#pragma once
#include "slot/kit/ReelSetData.h"

namespace tessarine {

// What makes a machine with three reel sets on one bet. Times are seconds.
struct TrioData {
  RoundData round;
  ReelSetData set;

  bool landsInTurn = true;          // the sets land one after the other; else together
  bool celebratesBigWin = true;     // also one that came with free games
  float award = 1, counted = 1.2f;  // a free symbol in a free game: until it is counted, and after that
  float othersWait = 2.2f;          // the sets without one, meanwhile
  bool dims = true;                 // the sets that wait while another one shows its lines
  bool saysFreeGames = false;       // in the bar, as they are won
  int totalDigits = 9;              // of what free games have won
  bool doublesTotal = true;         // with a booster
  bool totalHidesBar = true;
};

TrioData trioData(const std::string& code);  // the usual one

}  // namespace tessarine
