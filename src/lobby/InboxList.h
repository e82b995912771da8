#pragma once
#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

namespace tessarine {

// The player's inbox of gifts: entry i of each list belongs to one gift.
struct InboxList {
  std::vector<std::uint64_t> Number;
  std::vector<std::string> Name;  // of the sender
  std::vector<int> itemType;
  std::vector<std::uint64_t> Count;
  std::vector<std::int64_t> EndTimeList;
  std::vector<bool> isCollect;
  std::uint64_t LastIndex = 0;  // the newest one received; later requests ask only for newer ones

  std::uint64_t LastNumber() const { return LastIndex; }
  int find(std::uint64_t number) const {  // -1 = it isn't listed
    const auto found = std::find(Number.begin(), Number.end(), number);
    return found == Number.end() ? -1 : static_cast<int>(found - Number.begin());
  }
  void ClearAllData() { *this = InboxList{.LastIndex = LastIndex}; }
};

}  // namespace tessarine
