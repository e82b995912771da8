#pragma once
#include <cstdint>
#include <vector>

namespace tessarine {

// The last pick answer. A list that an answer doesn't carry keeps what it held.
struct PickInfo {
  std::vector<std::uint64_t> dividendList;  // multiples of the line bet or coins, in the server's order
  std::vector<int> winKindList;
  int Jackpot = 0;  // the wheels read 100, 101 and 102 as jackpot slices
};

}  // namespace tessarine
