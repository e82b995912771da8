/*
 * Gives off grains, moves them and draws each as a quad. play starts afresh with a burst, step
 * advances by the frame's time, and advance ages, moves and removes grains before giving off those
 * owed by the rate. stop only ends the giving off: grains in the air live on, and playing holds
 * until the last is gone.
 */
#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/DrawList.h"

namespace engine {

void Particles::shown() {
  play();
}

void Particles::play() {
  grains_.clear();
  time_ = owed_ = 0;
  on_ = true;
  for (int i = 0; i < burst; ++i) giveOff();
}

void Particles::stop() {
  on_ = false;
}
bool Particles::playing() const {
  return on_ || !grains_.empty();
}
int Particles::count() const {
  return static_cast<int>(grains_.size());
}

void Particles::setTime(float time) {
  // Replays from the start, 0.25 s as 0.1, 0.1 and 0.05. In a single step every grain owed would
  // be given off at the end, at age 0.
  play();
  for (; time > 0; time -= 0.1f) advance(std::min(time, 0.1f));
}

void Particles::step() {
  advance(Clock::delta());
}

void Particles::giveOff() {
  // A small source of chance of its own: what is merely seen must not change what is dealt.
  const auto spread = [this](float middle, float width) {
    chance_ = chance_ * 1664525u + 1013904223u;
    // With 32 bits of chance the fraction runs from -1 to just under 1, so spread(180, 180) gives
    // an angle from 0 to 360.
    return middle + width * (static_cast<float>(chance_ >> 8) / static_cast<float>(1 << 23) - 1);
  };
  const Affine turned = Affine::of({}, spread(direction, directionSpread), {1, 1});
  const Vec2 place{spread(0, area.x / 2), spread(0, area.y / 2)};
  const Vec2 velocity = turned.direction({spread(speed, speedSpread), 0});
  // A life is at least 0.01 s, since age is divided by it. With a trail each grain lives exactly
  // that long.
  grains_.push_back(
      {object().world(), place, velocity, 0, trail > 0 ? trail : std::max(0.01f, spread(life, lifeSpread)),
       std::max(0.0f, spread(size, sizeSpread)), spin == 0 ? 0 : spread(180, 180), spread(spin, spin / 2)});
}

void Particles::advance(float seconds) {
  time_ += seconds;
  for (Grain& grain : grains_) {
    grain.age += seconds;
    // A curve with keys sets the speed anew in each step, in place of the one at birth.
    if (!speedX.keys().empty()) grain.speed.x = speedX.at(grain.age / grain.life);
    if (!speedY.keys().empty()) grain.speed.y = speedY.at(grain.age / grain.life);
    grain.speed.y -= gravity * seconds;
    grain.place = grain.place + grain.speed * seconds;
    grain.angle += grain.spin * seconds;
  }
  std::erase_if(grains_, [](const Grain& grain) { return grain.age >= grain.life; });
  if (!on_) return;
  // The step that reaches the duration still gives off its share.
  if (!loops && time_ >= duration) on_ = false;
  // Parts of a grain are carried over: 10 a second at 0.016 s a step owe 0.16, so the seventh step
  // gives off one and keeps 0.12.
  owed_ += rate * seconds;
  for (; owed_ >= 1; --owed_) giveOff();
}

void Particles::draw(DrawList& list) {
  const Texture* texture = picture ? picture->texture.get() : nullptr;
  Box uv{0, 0, 1, 1};
  float shape = 1;  // height to width
  if (texture) {
    const Vec2 whole{static_cast<float>(texture->width()), static_cast<float>(texture->height())};
    uv = {picture->area.x / whole.x, picture->area.y / whole.y, picture->area.width / whole.x,
          picture->area.height / whole.y};
    if (picture->size.x > 0) shape = picture->size.y / picture->size.x;
  }
  for (const Grain& grain : grains_) {
    // Grains of a trail move from where the object was at their birth; others go along with it.
    const Affine& world = trail > 0 ? grain.from : object().world();
    const float t = grain.age / grain.life;
    // The end values are factors: size 20 and endSize 0.5 give 15 at half the life.
    const float width = grain.size * lerp(1, endSize, t);
    const Color now{color.r * lerp(1, endColor.r, t), color.g * lerp(1, endColor.g, t),
                    color.b * lerp(1, endColor.b, t), color.a * lerp(1, endColor.a, t)};
    list.quad(world * Affine::of(grain.place, grain.angle, {1, 1}),
              {-width / 2, -width * shape / 2, width, width * shape}, texture, uv, now, now);
  }
}

static const Class<Particles, Drawable> declared("Particles", [](auto& c) {
  c.field("picture", &Particles::picture);
  c.field("rate", &Particles::rate);
  c.field("speedX", &Particles::speedX);
  c.field("speedY", &Particles::speedY);
  c.field("burst", &Particles::burst);
  c.field("duration", &Particles::duration);
  c.field("loops", &Particles::loops);
  c.field("life", &Particles::life);
  c.field("lifeSpread", &Particles::lifeSpread);
  c.field("trail", &Particles::trail);
  c.field("size", &Particles::size);
  c.field("sizeSpread", &Particles::sizeSpread);
  c.field("endSize", &Particles::endSize);
  c.field("speed", &Particles::speed);
  c.field("speedSpread", &Particles::speedSpread);
  c.field("direction", &Particles::direction);
  c.field("directionSpread", &Particles::directionSpread);
  c.field("spin", &Particles::spin);
  c.field("gravity", &Particles::gravity);
  c.field("area", &Particles::area);
  c.field("endColor", &Particles::endColor);
  c.method("play", &Particles::play);
  c.method("stop", &Particles::stop);
});

}  // namespace engine
