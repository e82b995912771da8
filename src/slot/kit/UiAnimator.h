#pragma once
#include "slot/kit/ClipSounds.h"

namespace tessarine {

// Clips, or the machine, tell its animator what comes next: the panel of the free games opens, a win in them
// is near, one more is spun.
class UiAnimator : public ClipSounds {
 public:
  void FreeGameStart() { set("IsFreeInfoOpen", true); }
  void FreeGameEnd() { set("IsFreeInfoOpen", false); }
  void FreeWin() { set("IsFreeWin", true); }
  void FreeWinEnd() { set("IsFreeWin", false); }
  void FreeSpin();

 private:
  void set(const char* flag, bool on);
};

}  // namespace tessarine
