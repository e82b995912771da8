#pragma once
#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <vector>

#include "foundation/DataManager.h"
#include "foundation/Util.h"
#include "slot/PickInfo.h"

namespace tessarine {

// The eight values that the last pick has told, in a new order, with the one among them that counts.
struct S004Values {
  explicit S004Values(std::uint64_t winner) : all(DataManager::Instance().pickInfo->dividendList) {
    all.resize(8, winner);
    if (std::find(all.begin(), all.end(), winner) == all.end()) all.front() = winner;
    Util::Shuffle(all);
    WinIndex = static_cast<std::size_t>(std::find(all.begin(), all.end(), winner) - all.begin());
  }
  std::vector<std::uint64_t> all;
  std::size_t WinIndex;
};

}  // namespace tessarine
