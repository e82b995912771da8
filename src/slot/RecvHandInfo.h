#pragma once
#include <array>
#include <cstdint>

namespace tessarine {

// One hand of a video-poker answer.
struct RecvHandInfo {
  std::array<int, 5> HD{};  // card codes
  std::array<int, 5> WP{};  // which of them win
  int WK = 0;               // hand ranking
  std::uint64_t WC = 0;     // coins won
  int NM = 0, CM = 0;       // next and current multiplier
};

}  // namespace tessarine
