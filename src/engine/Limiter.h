#pragma once
#include <array>
#include <cstddef>
#include <span>

namespace engine {

// The last step before the device. Sounds are mixed with headroom; what is louder still is turned down
// just before it comes, and up again slowly, so no peak is cut off. It answers a block late.
class Limiter {
 public:
  static constexpr std::size_t block = 64;  // 3 ms; whoever calls brings whole blocks
  static constexpr float headroom = 0.45f;
  void run(std::span<float> samples);

 private:
  std::array<float, block> waiting_{};
  float allowed_ = 1, gain_ = 1;  // of the waiting block: its loudest sample's, and its first one's
};

}  // namespace engine
