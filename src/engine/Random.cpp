/*
 * Draws numbers from one generator, seeded by chance at the start or anew through seed.
 */
#include "engine/Random.h"

#include <random>

#include "engine/Static.h"

namespace engine {
namespace {
Static<std::mt19937_64> source{std::mt19937_64(std::random_device()())};
}  // namespace

void Random::seed(std::uint64_t seed) {
  source->seed(seed);
}

int Random::below(int bound) {
  return bound <= 0 ? 0 : static_cast<int>((*source)() % static_cast<std::uint64_t>(bound));
}

int Random::range(int from, int to) {
  return to <= from ? from : from + below(to - from);
}

float Random::range(float from, float to) {
  // 24 bits, as many as a float holds exactly, make a fraction from 0 to just under 1.
  return from + (to - from) * static_cast<float>((*source)() >> 40) / static_cast<float>(1 << 24);
}

}  // namespace engine
