/*
 * Shows a level and takes each frame's time off a countdown until the note hides itself; another
 * Show() sets the countdown back to its full two seconds.
 */
#include "slot/kit/LevelNote.h"

#include "engine/Class.h"
#include "engine/Clock.h"

namespace tessarine {

void LevelNote::Show(int level) {
  levelText->set(std::to_string(level));
  left_ = 2;
  setActive(true);
}

void LevelNote::step() {
  left_ -= engine::Clock::delta();
  if (left_ <= 0) Hide();
}

static const engine::Class<LevelNote> declared("LevelNote",
                                               [](auto& c) { c.field("levelText", &LevelNote::levelText); });

}  // namespace tessarine
