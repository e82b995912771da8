#pragma once
#include <vector>

namespace engine {

// A value over time through keys, smooth by their tangents.
class Curve {
 public:
  struct Key {
    float time = 0, value = 0, in = 0, out = 0;
  };
  Curve() = default;
  explicit Curve(std::vector<Key> keys) : keys_(std::move(keys)) {}
  static Curve line(float from, float to);    // over 0..1
  static Curve smooth(float from, float to);  // level at both ends
  float at(float time) const;                 // held at the ends; 0 without keys
  float length() const { return keys_.empty() ? 0 : keys_.back().time; }
  const std::vector<Key>& keys() const { return keys_; }

 private:
  std::vector<Key> keys_;
};

}  // namespace engine
