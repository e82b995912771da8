#pragma once
#include "slot/kit/ReelSetData.h"

namespace tessarine {

// The numbers of a machine whose paying rows move. A twin starts from its twin's record.
struct CoastData {
  RoundData round;
  ReelSetData set;
  bool silencesMusic = true;  // as soon as free games or a jackpot are won, and until their total is over
};

}  // namespace tessarine
