/*
 * Adds up frame times until a wait is over, then restarts from zero.
 */
#include "slot/MonoState.h"

#include "engine/Clock.h"

namespace tessarine {

bool FrameWait::over(float seconds) {
  if (seconds > time_) {
    time_ += engine::Clock::delta();
    return false;
  }
  time_ = 0;
  return true;
}

}  // namespace tessarine
