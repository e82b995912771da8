#pragma once
#include <cstdint>
#include <utility>

namespace engine {

// The one source of chance, seeded by tests and the robot.
class Random {
 public:
  static void seed(std::uint64_t seed);
  static int below(int bound);         // 0 to bound - 1; 0 when the bound is not positive
  static int range(int from, int to);  // the upper bound is left out; from when the range is empty
  static float range(float from, float to);
  template <class List>
  static void shuffle(List& list) {
    for (int i = static_cast<int>(list.size()) - 1; i > 0; --i) std::swap(list[i], list[below(i + 1)]);
  }
};

}  // namespace engine
