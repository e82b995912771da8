#pragma once
#include <string>

#include "slot/kit/ReelSetData.h"

namespace tessarine {

// The numbers of a machine with a bonus wheel. A twin starts from its twin's record.
struct WheelData {
  // Of the wheel itself.
  struct Turning {
    float pointer = -68;                // degrees: where a prize comes to rest
    int play = 5;                       // and how far beside at most
    int plates = 24;                    // behind the slices
    float plateTime = 0.5f;             // part of the time that they turn
    float drag = 10, plateDrag = 0;     // degrees a frame that it gives way to the finger
    std::string sound;                  // while it turns; may be none
    bool hasManyColors = true;          // else the slices that pay coins take turns with two
    bool countsAtOnce = false;          // a prize in coins, as it is told; else once that has been
    float prize = 2, boostedPrize = 2;  // seconds that it is told
  };

  RoundData round;
  ReelSetData set;
  int hopesFrom = 2;                          // so many special symbols make the next reel wait for more
  std::string specialSound = "se_line{:02}";  // of a reel that lands with one of them: its number
  bool countsTotalFirst = false;              // of free spins, before a big one is celebrated
  Turning wheel;
};

}  // namespace tessarine
