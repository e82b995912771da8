/*
 * Plays the multiplier wheel as one routine: it comes in, turns, shows its end animation and sends
 * the multiplier down. StartWheel stores multiply and targetNumber, which the later steps read, so
 * they must not change while the routine runs.
 */
#include "machines/S055/S055Wheel.h"

#include <fmt/format.h>

#include "engine/Class.h"
#include "engine/Clock.h"

#include "shell/Tween.h"

namespace tessarine {

void S055Wheel::StartWheel(int index) {
  // The place of each multiplier on the wheel, counted in slices of 60 degrees: index 1 lies on
  // slice 2, at 120 degrees.
  constexpr int slices[] = {2, 5, 1, 4, 3, 0};
  for (const auto& multiplier : freeSpin_Multi_In) {
    multiplier->setActive(false);
    multiplier->setPosition({567, 350, 0});
  }
  multiply = index;
  if (index >= 1 && index <= 6) targetNumber = slices[index - 1];
  setActive(true);
  show(nullptr);
  run(play());
}

void S055Wheel::show(const engine::Object* phase) {
  for (const auto& part : {wheel_in, wheel_ing, wheel_end}) part->setActive(part.get() == phase);
}

engine::Routine S055Wheel::play() {
  show(wheel_in.get());
  co_await engine::seconds(1.9f);
  show(wheel_ing.get());
  co_await turn();
  show(wheel_end.get());
  endAnimator->play(fmt::format("3_Wheel_end_{}ani", multiply));
  co_await engine::seconds(1.8f);
  show(nullptr);
  co_await engine::seconds(0.5f);
  comeDown();
}

// Two stretches at full speed, one that slows down and goes a little too far, and back.
engine::Routine S055Wheel::turn() {
  const float slice = 60 * static_cast<float>(targetNumber);
  // The last way ends 30 degrees past the target. For slice 2 it is 390 - 120 = 270, and -270 is
  // the same angle as 90; the way back then brings it to 120.
  const struct {
    float way, speed;
    bool slows;
  } stretches[] = {{720, 1000, false}, {360, 800, false}, {390 - slice, 700, true}};
  for (const auto& [way, speed, slows] : stretches) {
    // The first two ways are whole turns, so starting again from 0 doesn't show.
    wheel->setAngle(0);
    for (float turned = 0; turned < way;) {
      // The curve is read by the share of the way done and must stay above 0, or the way never
      // ends.
      const float step = speed * (slows ? aniCurve.at(turned / way) : 1) * engine::Clock::delta();
      wheel->turn(-step);
      turned += step;
      co_await engine::nextFrame();
    }
  }
  // Frames rarely end exactly on the way's length; this takes out what was turned too much.
  wheel->setAngle(slice - 30);
  for (float turned = 0; turned < 30;) {
    const float step = 100 * engine::Clock::delta();
    wheel->turn(step);
    turned += step;
    co_await engine::nextFrame();
  }
  wheel->setAngle(slice);
}

void S055Wheel::comeDown() {
  // multiply must be from 1 to the length of the list.
  const auto& multiplier = freeSpin_Multi_In.at(multiply - 1);
  multiplier->setActive(true);
  AddTween(multiplier,
           TweenMoveTo(0, -650, 0, 0.3f, Tween::easeOutCubic).EndEvent({this, [this] {
                                                                          freeSpineBG->setActive(true);
                                                                        }}));
}

static const engine::Class<S055Wheel> declared("S055Wheel", [](auto& c) {
  c.field("wheel_in", &S055Wheel::wheel_in);
  c.field("wheel_ing", &S055Wheel::wheel_ing);
  c.field("wheel_end", &S055Wheel::wheel_end);
  c.field("freeSpin_Multi_In", &S055Wheel::freeSpin_Multi_In);
  c.field("wheel", &S055Wheel::wheel);
  c.field("aniCurve", &S055Wheel::aniCurve);
  c.field("endAnimator", &S055Wheel::endAnimator);
  c.field("freeSpineBG", &S055Wheel::freeSpineBG);
});

}  // namespace tessarine
