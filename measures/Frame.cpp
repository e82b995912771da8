/*
 * Compares a frame of the engine with 5,000 counting components against a plain loop of virtual
 * calls that do the same counting, and reads the memory that an engine with an empty scene holds.
 */
#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Engine.h"

#include "Measure.h"

using namespace engine;

namespace {

class Counter : public Component {
 public:
  void step() override {
    left -= Clock::delta();
    // Adding a second instead of setting one keeps the overshoot: -0.01 becomes 0.99, so the
    // rounds don't drift.
    if (left <= 0) left += 1, ++rounds;
  }
  float left = 1;
  int rounds = 0;
};
const Class<Counter> declared("Counter");

struct Plain {
  virtual ~Plain() = default;
  virtual void step(float delta) = 0;
};
template <int kind>  // two, or the compiler would see through the virtual call
struct PlainCounter : Plain {
  void step(float delta) override {
    left -= delta;
    if (left <= 0) left += kind, ++rounds;
  }
  float left = 1;
  int rounds = 0;
};

}  // namespace

MEASURE("frame of 5,000 components that count a timer", 3) {
  constexpr int count = 5'000;
  Engine engine({});
  std::vector<std::unique_ptr<Plain>> plain;
  for (int i = 0; i < count; ++i) {
    Object::create("counter")->add<Counter>();
    // Fifty of the 5,000 are of the other kind, enough to keep both types behind the call.
    if (i % 100 == 0)
      plain.push_back(std::make_unique<PlainCounter<2>>());
    else
      plain.push_back(std::make_unique<PlainCounter<1>>());
  }
  return ratio([&] { engine.frame(1 / 60.0f); },
               [&] {
                 for (const auto& counter : plain) counter->step(1 / 60.0f);
               },
               500);
}

// What the program holds in memory while it shows nothing.
MEASURE("memory of the empty scene in MB", 0) {
  Engine engine({});
  engine.frame(1 / 60.0f);
  return residentMegabytes();
}
