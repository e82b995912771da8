#pragma once
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <functional>
#include <string>

// One figure that must stay below its limit:
//
//   MEASURE("vertices of moving sprites", 3.0) {
//     Scenery scenery;
//     return ratio([&] { scenery.ours(); }, [&] { scenery.plain(); });
//   }
struct Measure {
  Measure(std::string name, double limit, std::function<double()> take);
  std::string name;
  double limit;  // 0 = only told
  std::function<double()> take;
};

// How much longer `ours` takes than `plain`. Both run in turns, and the best run of each counts:
// other programs can only make a run longer.
template <class Ours, class Plain>
double ratio(Ours&& ours, Plain&& plain, int runs = 40) {
  using Clock = std::chrono::steady_clock;
  const auto time = [](auto& work) {
    const auto start = Clock::now();
    work();
    return std::chrono::duration<double>(Clock::now() - start).count();
  };
  double best = 1e9, plainBest = 1e9;
  for (int i = 0; i < runs; ++i) {
    best = std::min(best, time(ours));
    plainBest = std::min(plainBest, time(plain));
  }
  if (std::getenv("MEASURE_TIMES"))
    std::fprintf(stderr, "%.1f us against %.1f us\n", best * 1e6, plainBest * 1e6);
  return best / plainBest;
}

// Keeps the compiler from leaving out work whose result nobody reads.
template <class T>
void used(const T& value) {
  asm volatile("" : : "r,m"(value) : "memory");
}

double processorMilliseconds();  // of this process, since its start; what other programs do doesn't count
double threadMilliseconds();     // the same, of this thread alone
double residentMegabytes();

#define MEASURE_JOIN_(a, b) a##b
#define MEASURE_JOIN(a, b) MEASURE_JOIN_(a, b)
#define MEASURE(name, limit)                                                                       \
  static double MEASURE_JOIN(take, __LINE__)();                                                    \
  static const Measure MEASURE_JOIN(measure, __LINE__)(name, limit, MEASURE_JOIN(take, __LINE__)); \
  static double MEASURE_JOIN(take, __LINE__)()
