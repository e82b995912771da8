/*
 * Moves an object from its starting place to a random point and back, then picks the next point.
 * started() must record the place first, since every trip is measured from it.
 */
#include "shell/Wiggle.h"

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Random.h"

namespace tessarine {

void Wiggle::started() {
  startPos = object().worldPosition();
  setOut();
}

void Wiggle::setOut() {
  const auto part = [] { return engine::Random::range(-1.0f, 1.0f); };
  toPos = startPos + engine::Vec3{part() * distance.x, part() * distance.y, part() * distance.z};
  timeStart = engine::Clock::now();
}

void Wiggle::step() {
  const auto t = static_cast<float>((engine::Clock::now() - timeStart) / speed);
  if (t > 1) return setOut();
  const float way = curve.at(t);
  // The curve's first half leads out, the second back: with a straight curve both t = 0.25 and t =
  // 0.75 give 0.5.
  const float out = t < 0.5f ? engine::clamp01(2 * way) : 1 - engine::clamp01(2 * (way - 0.5f));
  object().setWorldPosition(startPos + (toPos - startPos) * out);
}

// Time passes meanwhile: shown again, it sets out anew.
void Wiggle::hidden() {
  // Before a first trip startPos has not been recorded, so the object must not be moved there.
  if (timeStart > 0) object().setWorldPosition(startPos);
}

static const engine::Class<Wiggle> declared("Wiggle", [](auto& c) {
  c.field("curve", &Wiggle::curve);
  c.field("distance", &Wiggle::distance);
  c.field("speed", &Wiggle::speed);
});

}  // namespace tessarine
