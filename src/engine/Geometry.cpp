#include "engine/Geometry.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

float Vec2::length() const {
  return std::hypot(x, y);
}

Affine Affine::turned(Vec2 position, float angle, Vec2 scale) {
  const float radians = angle * std::numbers::pi_v<float> / 180;
  const float sine = std::sin(radians), cosine = std::cos(radians);
  return {cosine * scale.x, sine * scale.x, -sine * scale.y, cosine * scale.y, position.x, position.y};
}

Affine Affine::inverse() const {
  const float area = a * d - b * c;
  const float k = area == 0 ? 0 : 1 / area;
  Affine m{d * k, -b * k, -c * k, a * k, 0, 0};
  m.x = -(m.a * x + m.c * y);
  m.y = -(m.b * x + m.d * y);
  return m;
}

float turnBetween(float from, float to, float t) {
  // Along the chord between the two directions of half the angle, as whole rotations are mixed: a
  // little slower at both ends.
  constexpr float half = std::numbers::pi_v<float> / 360;  // of a degree, in radians
  const float way = std::remainder(to - from, 360.0f) * half;
  const float turned = std::atan2(t * std::sin(way), 1 - t + t * std::cos(way)) / half;
  const float angle = std::fmod(from + turned, 360.0f);
  return angle < 0 ? angle + 360 : angle;
}

}  // namespace engine
