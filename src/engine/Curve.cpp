/*
 * Evaluates a keyed curve as cubic Hermite pieces between neighbouring keys, which must be sorted
 * by time for the search to work.
 */
#include "engine/Curve.h"

#include <algorithm>
#include <cmath>

namespace engine {

Curve Curve::line(float from, float to) {
  return Curve({{0, from, 0, to - from}, {1, to, to - from, 0}});
}

Curve Curve::smooth(float from, float to) {
  return Curve({{0, from}, {1, to}});
}

float Curve::at(float time) const {
  if (keys_.empty()) return 0;
  const auto next = std::upper_bound(keys_.begin(), keys_.end(), time,
                                     [](float t, const Key& key) { return t < key.time; });
  if (next == keys_.begin()) return keys_.front().value;
  const Key& from = next[-1];
  // An infinite tangent on either side makes the piece a step that keeps the earlier value until
  // the next key.
  if (next == keys_.end() || !std::isfinite(from.out) || !std::isfinite(next->in)) return from.value;
  // Never zero: next lies strictly after time, from at or before it.
  const float length = next->time - from.time;
  const float t = (time - from.time) / length, t2 = t * t, t3 = t2 * t;
  return (2 * t3 - 3 * t2 + 1) * from.value + (t3 - 2 * t2 + t) * length * from.out +
         (3 * t2 - 2 * t3) * next->value + (t3 - t2) * length * next->in;
}

}  // namespace engine
