#pragma once
#include <string>
#include <utility>
#include <vector>

#include "slot/kit/RoundData.h"

namespace tessarine {

// What differs between the rounds of hook-based machines. Of a RoundData they use what a PanelSlot does, and
// the music.
struct HookData : RoundData {
  explicit HookData(std::string machine) {
    code = std::move(machine);
    hold = 0.6f;
    music.name = "bgm_basic.mp3";
  }

  engine::Vec3 counterPlace{0, -320, 0};  // of the counter of small wins
  float linePause = 0;                    // seconds between two lines of the cycle
  std::vector<int> opens, opensInRush;    // the window before the first spin, row by row; in a jackpot rush
  bool finaleFollows = false;             // free games lead on to something that gives bar and ticker back
};

}  // namespace tessarine
