/*
 * Lays one claw mark over each cell and plays the clips of those that belong to this spin.
 */
#include "machines/S013/S013FreeWild.h"

#include "engine/Class.h"

namespace tessarine {

void S013FreeWild::CreatefreeWild(int reels, int rows) {
  // The reel is the outer loop, so with three rows the mark of reel 2, row 1 is number 7, just as
  // layWindow() counts.
  for (int reel = 0; reel < reels; ++reel) {
    for (int row = 0; row < rows; ++row) addWild(reel, row);
  }
}

void S013FreeWild::Active() {
  Active(static_cast<int>(activeList.size()) - 1);
}

void S013FreeWild::Active(int count) {
  // The bound is an index and is included: -1 shows none, 0 the first.
  for (int i = 0; i <= count; ++i) {
    const auto& wild = activeList.at(i);
    // Marks already there are passed over, or their fade-in would start again with each reveal.
    if (wild->active()) continue;
    wild->setActive(true);
    clip("Wild2Fadein").play(*wild);
  }
}

void S013FreeWild::ChangeState(States state) {
  switch (state) {
    case States::Base:
      play(activeList, clip("Wild2base"));
      break;
    case States::Reslut:
      play(loseWildList, clip("Wild2off"));
      play(winWildList, clip("Wild2on"));
      break;
    case States::FadeIn:
      play(activeList, clip("Wild2Fadein"));
      break;
    case States::FadeOut:
      play(activeList, clip("Wild2Fadeout"));
      break;
  }
}

static const engine::Class<S013FreeWild, WildLayer> declared("S013FreeWild");

}  // namespace tessarine
