/*
 * Turns the wheel frame by frame: idling until the prize is known, then freely at full speed, then
 * along a measured way that ends at the prize's slice, with a small swing to finish. It is one
 * coroutine that holds its record by value, so the record's functions stay usable across the
 * waits.
 */
#include "rewards/PrizeWheel.h"

#include <algorithm>
#include <cmath>

#include "engine/Clock.h"
#include "engine/Random.h"

#include "foundation/LoopingSound.h"
#include "foundation/info_obj.h"
#include "shell/ProcPopup.h"
#include "shell/Tween.h"

namespace tessarine {
namespace {

constexpr float fullSpeed = 1000;  // degrees a second
constexpr float slowest = 0.05f;   // part of it: a curve that ends at 0 would never arrive

bool isMessageUp() {
  return info_obj::pn_modal->active() || ProcPopup::go_once->active();
}

// From 0 to 360.
float angleOf(const engine::Object& object) {
  // fmod keeps the sign, so -30 stays -30 and becomes 330 below.
  const float angle = std::fmod(object.angle(), 360.0f);
  return angle < 0 ? angle + 360 : angle;
}

// Chance decides among slices with the same prize.
int findSlice(const engine::Object& slices, const std::string& prize) {
  const int count = slices.childCount();
  // Starts at a random child and goes once round: of 8 children from 6 the order is 6, 7, 0, 1 and
  // so on. Without children no random number is drawn and the result is -1.
  for (int tries = 0, i = count == 0 ? 0 : engine::Random::below(count); tries < count; ++tries, ++i) {
    if (slices.child(i % count)->name() == prize) return i % count;
  }
  return -1;
}

}  // namespace

engine::Routine turn(PrizeWheel kind) {
  engine::Object& wheel = *kind.wheel;
  const auto step = [] { return fullSpeed * engine::Clock::delta(); };
  LoopingSound sound;
  if (kind.idleSpeed > 0) sound = LoopingSound("se_spin");
  while (kind.prize().empty() || (kind.waitsToStart && isMessageUp())) {
    wheel.turn(kind.idleSpeed * engine::Clock::delta());
    co_await engine::nextFrame();
  }
  if (kind.idleSpeed == 0) sound = LoopingSound("se_spin");
  for (float left = kind.freeTurn; left > 0;) {
    left -= engine::Clock::delta();
    wheel.turn(step());
    co_await engine::nextFrame();
  }

  const int slice = findSlice(*kind.slices, kind.prize());
  // With no slice of that name the wheel still comes to rest, at angle 0.
  const float place = slice < 0 ? 0 : angleOf(*kind.slices->child(slice));
  if (slice >= 0 && kind.found) kind.found(slice);
  // With way 1080, the wheel at 90 and the slice at 45, 945 degrees remain: 90 + 945 is three full
  // turns less the slice's 45.
  const float way = kind.way - angleOf(wheel) - place;
  float left = way;
  // The curve is read at the part of the way left, from 1 down towards 0. The loop ends before a
  // step that would reach or pass the goal, and the remainder is turned in one piece after it.
  for (float speed = kind.speed.at(1); left > step() * speed;
       speed = std::max(kind.speed.at(left / way), slowest)) {
    left -= step() * speed;
    wheel.turn(step() * speed);
    if (kind.turned) kind.turned();
    co_await engine::nextFrame();
  }
  while (kind.waitsToLand && isMessageUp()) co_await engine::nextFrame();
  wheel.turn(left);
  if (kind.turned) kind.turned();
  // The swing takes 0.7 s beside this routine. `settled` is copied into it, since a short pause
  // may end the routine and its record first.
  AddTween(wheel, Tween2DRotateTo(place - 5, 0.3f, Tween::easeOutCubic)
                      .Next(Tween2DRotateTo(place, 0.4f, Tween::easeInOutCubic)
                                .EndEvent(engine::Callback<>([settled = kind.settled] {
                                  SoundManager::Instance().PlayLocal("se_win", false);
                                  if (settled) settled();
                                }))));
  sound.stop();
  co_await engine::seconds(kind.pause);
}

}  // namespace tessarine
