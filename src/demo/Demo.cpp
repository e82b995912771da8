/*
 * Plays rounds on a set of strips with a win drawn at random. Spin() starts round() as a routine,
 * which lets the strips turn, waits for them, and then shows the win and counts it into the
 * balance. The routines give control back to the engine at each co_await, and round_ keeps a
 * second round from starting meanwhile.
 */
#include "demo/Demo.h"

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Random.h"
#include "engine/Template.h"

#include "foundation/Util.h"

namespace tessarine {
namespace {

// Fast first, then a little too far and back.
float landing(float part) {
  // Part 0 gives 0 and part 1 gives 1; 0.5 gives 0.925 and 0.8 about 1.005, the bit too far.
  const float left = part - 1;
  return 1 + left * left * (1.4f * left + 0.4f);
}

}  // namespace

void Demo::started() {
  music_.setClip(engine::Resources::sound("Sounds/bgm_lobby"));
  music_.setLoops(true);
  music_.play();
}

void Demo::Spin() {
  if (!round_) round_ = run(round());
}

engine::Routine Demo::round() {
  win->setActive(false);
  sound("se_reelstart");
  std::vector<engine::RoutineHandle> turning;
  for (std::size_t i = 0; i < strips.size(); ++i) {
    // Each strip turns 0.4 seconds longer than the one before, so waiting for the last is enough.
    turning.push_back(run(turn(strips[i], 1 + 0.4f * static_cast<float>(i))));
  }
  while (turning.back()) co_await engine::nextFrame();

  const int won = 100 * engine::Random::range(5, 100);
  amount->text = Util::AddComma(won);
  win->setActive(true);
  sound("me_bigwin");
  co_await count(balance_, balance_ + won);
  balance_ += won;
  co_await engine::seconds(1.5f);
  win->setActive(false);
}

engine::Routine Demo::turn(engine::Ref<engine::Object> strip, float duration) {
  const float length = cell * static_cast<float>(symbols), start = -strip->position().y;
  const float stop = cell * static_cast<float>(engine::Random::range(0, symbols));
  // Whole lengths are added to the way, so the strip ends exactly at stop: 1.4 seconds add 5.
  const float way = stop - start + length * std::ceil(duration * 3);
  for (float time = 0; time < duration;) {
    co_await engine::nextFrame();
    // The limit makes the last step land on part 1 exactly.
    time = std::min(time + engine::Clock::delta(), duration);
    strip->setY(-std::fmod(start + way * landing(time / duration), length));
  }
  sound("se_reelstop");
}

engine::Routine Demo::count(int from, int to) {
  constexpr float duration = 1;
  for (float time = 0; time < duration;) {
    co_await engine::nextFrame();
    time = std::min(time + engine::Clock::delta(), duration);
    credits->text = Util::AddComma(Util::EaseLinear(from, to, time / duration));
  }
}

void Demo::sound(const char* name) {
  effect_.setClip(engine::Resources::sound(std::string("Sounds/") + name));
  effect_.play();
}

static const engine::Class<Demo> declared("Demo", [](auto& c) {
  c.field("strips", &Demo::strips);
  c.field("cell", &Demo::cell);
  c.field("symbols", &Demo::symbols);
  c.field("credits", &Demo::credits);
  c.field("amount", &Demo::amount);
  c.field("win", &Demo::win);
  c.method("Spin", &Demo::Spin);
});

}  // namespace tessarine
