#pragma once
#include "slot/SlotInfo.h"
#include "slot/kit/ClassicInformation.h"

namespace tessarine {

// What the bar of Wheel of Hearts says besides the usual.
class S044UIInformation : public ClassicInformation {
 public:
  void Welcome() override {
    singleLine(welcomeText, 0);
    CheckPressSpinToPlay(true, 5);
  }
  void SpinStarts() override {  // the line of the free games stays
    if (!slotInfo().IsRemainFreeGames()) ClassicInformation::SpinStarts();
  }
  void LookUp() { line(aniBlinkText, textBlink, 1, "Look Up!"); }
  void GetFreeCount(int games) { singleLine(fmt::format("YOU WON {} FREE GAMES!", games)); }
};

}  // namespace tessarine
