/*
 * Runs the free spin panel from a state, a timer and the flags of an animator. Show enters a state
 * and starts its time, and step adds up the frames until a timed state is over. Then the panel
 * goes back to Normal, or switches itself off after End.
 */
#include "machines/wheel/WheelUIFreeSpin.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Clock.h"

namespace tessarine {

void WheelUIFreeSpin::Show(State state) {
  this->state = state;
  timer = 0;
  // Only Start and Normal clear the flags. The other states add theirs to those already set.
  switch (state) {
    case State::Start:
      animator->clearBools();
      break;
    case State::Normal:
      animator->clearBools();
      animator->setBool("IsNormal", true);
      break;
    case State::Line:
      animator->setBool("IsLine", true);
      break;
    case State::Win:
    case State::FreeSpinWin:
      animator->setBool("IsWin", true);
      break;
    case State::LastWin:
      animator->setBool("IsLastWin", true);
      break;
    case State::End:
      animator->setBool("IsEnd", true);
      break;
  }
}

void WheelUIFreeSpin::step() {
  float lasts = 0;
  switch (state) {
    case State::Start:
    case State::FreeSpinWin:
      lasts = 4.5f;
      break;
    case State::Win:
      lasts = 2;
      break;
    case State::End:
      lasts = 1;
      break;
    // Normal, Line and LastWin have no time limit and stay until the next Show.
    default:
      return;
  }
  timer += engine::Clock::delta();
  if (timer < lasts) return;
  if (state == State::End) {
    setActive(false);
  } else {
    Show(State::Normal);
  }
}

// There is room for two digits.
void WheelUIFreeSpin::SetFreeGamesCount(int count) {
  // A count of 120 shows as 99, and a negative one as 0.
  count = std::clamp(count, 0, 99);
  const auto show = [&](std::size_t place, int digit, float x) {
    arrNumberSprRen[place]->picture = arrNumberSprites[digit];
    arrNumberSprRen[place]->object().setX(x);
  };
  // 12 puts the 1 at -38 and the 2 at 38, while 7 stands alone at 0 with the second image off.
  const bool hasTens = count >= 10;
  arrNumberSprRen[1]->setActive(hasTens);
  if (hasTens) {
    show(0, count / 10, -38);
    show(1, count % 10, 38);
  } else {
    show(0, count, 0);
  }
}

static const engine::Class<WheelUIFreeSpin> declared("WheelUIFreeSpin", [](auto& c) {
  c.field("arrNumberSprRen", &WheelUIFreeSpin::arrNumberSprRen);
  c.field("arrNumberSprites", &WheelUIFreeSpin::arrNumberSprites);
  c.field("animator", &WheelUIFreeSpin::animator);
});

}  // namespace tessarine
