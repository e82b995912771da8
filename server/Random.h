#pragma once

#include <random>
#include <vector>

// One seeded source for everything that is left to chance, so that a seed gives the same evening again.
class Random {
 public:
  explicit Random(std::uint64_t seed) : engine_(seed) {}
  double unit() { return (engine_() >> 11) * 0x1.0p-53; }
  bool chance(double probability) { return unit() < probability; }
  Random aside() const {  // another one, which takes nothing from this
    auto engine = engine_;
    return Random(~engine());
  }
  int below(int limit) { return static_cast<int>(unit() * limit); }
  // An index drawn by weight; the weights need not add up to anything.
  int weighted(const std::vector<double>& weights) {
    double sum = 0;
    for (double weight : weights) sum += weight;
    double place = unit() * sum;
    int last = 0;
    for (int i = 0; i < static_cast<int>(weights.size()); ++i) {
      if (weights[i] <= 0) continue;
      last = i;
      if (place < weights[i]) break;
      place -= weights[i];
    }
    return last;
  }

 private:
  std::mt19937_64 engine_;
};
