#pragma once
#include "slot/SlotInfo.h"
#include "slot/kit/ClassicInformation.h"

namespace tessarine {

// What the bar of Wheel of Hearts says besides the usual.
class S044UIInformation : public ClassicInformation {
 public:
  void SpinStarts() override {  // the line of the free games stays
    if (!slotInfo().IsRemainFreeGames()) ClassicInformation::SpinStarts();
  }
  void LookUp() { singleLine("Look Up!", 1); }
  void GetFreeCount(int games) { singleLine(fmt::format("YOU WON {} FREE GAMES!", games)); }
};

}  // namespace tessarine
