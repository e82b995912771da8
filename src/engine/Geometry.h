/*
 * Plain value types for placing things on a plane, and the affine maps that act on them. An Affine
 * holds its matrix by columns: (a, b) is where the x axis goes, (c, d) where the y axis goes and
 * (x, y) where the origin goes. It is built from position, angle and scale, chained by operator*
 * and led back by inverse(). The functions at the end blend numbers and angles.
 */
#pragma once
#include <algorithm>
#include <cstdint>

namespace engine {

// y points up; angles are degrees, anticlockwise.
struct Vec2 {
  float x = 0, y = 0;
  friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vec2 operator*(Vec2 a, float k) { return {a.x * k, a.y * k}; }
  friend Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
  friend bool operator==(Vec2, Vec2) = default;
  float length() const;
};

struct Vec3 {
  float x = 0, y = 0, z = 0;
  Vec3() = default;
  Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  // Flat and deep vectors convert into each other unasked; on the way through Vec2 z is lost and
  // comes back as 0.
  Vec3(Vec2 v) : x(v.x), y(v.y) {}
  operator Vec2() const { return {x, y}; }
  friend Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend Vec3 operator*(Vec3 a, float k) { return {a.x * k, a.y * k, a.z * k}; }
  friend bool operator==(Vec3, Vec3) = default;
};

struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  friend Color operator*(Color p, Color q) { return {p.r * q.r, p.g * q.g, p.b * q.b, p.a * q.a}; }
  friend bool operator==(Color, Color) = default;
  Color withAlpha(float alpha) const { return {r, g, b, alpha}; }
};

// Left, bottom, size.
struct Box {
  float x = 0, y = 0, width = 0, height = 0;
  // The left and bottom edges belong to the box, the right and top ones don't; a box without width
  // or height holds no point.
  bool holds(Vec2 p) const { return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height; }
  friend bool operator==(Box, Box) = default;
};

// x' = a x + c y + x, y' = b x + d y + y
struct Affine {
  float a = 1, b = 0, c = 0, d = 1, x = 0, y = 0;
  Vec2 point(Vec2 p) const { return {a * p.x + c * p.y + x, b * p.x + d * p.y + y}; }
  // Leaves out the translation: for offsets, not places.
  Vec2 direction(Vec2 p) const { return {a * p.x + c * p.y, b * p.x + d * p.y}; }
  // Applies n first, then m; n's origin goes through the whole of m, its axes only through the
  // linear part.
  friend Affine operator*(const Affine& m, const Affine& n) {
    return {m.a * n.a + m.c * n.b, m.b * n.a + m.d * n.b,       m.a * n.c + m.c * n.d,
            m.b * n.c + m.d * n.d, m.a * n.x + m.c * n.y + m.x, m.b * n.x + m.d * n.y + m.y};
  }
  static Affine of(Vec2 position, float angle, Vec2 scale) {
    // An angle of exactly 0 needs no sine or cosine.
    return angle == 0 ? Affine{scale.x, 0, 0, scale.y, position.x, position.y}
                      : turned(position, angle, scale);
  }
  static Affine turned(Vec2 position, float angle, Vec2 scale);
  Affine inverse() const;  // a flattened axis (scale 0) gives 0, never infinity
};

inline float clamp01(float t) {
  return std::clamp(t, 0.0f, 1.0f);
}
inline float lerp(float a, float b, float t) {
  return a + (b - a) * t;
}  // unclamped
float turnBetween(float from, float to, float t);  // the shorter way round, unclamped, 0..360

}  // namespace engine
