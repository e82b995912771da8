#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace tessarine {

// Other players' jackpots: entry i of each list belongs to one win.
class JackpotInfo {
 public:
  void Set(std::vector<int> TH, std::vector<std::string> NK, std::vector<int> JK,
           std::vector<std::uint64_t> JW, std::vector<int> SL, std::vector<std::string> FB);

  std::vector<int> Thumbnail;
  std::vector<std::string> NickName, FaceBookId;
  std::vector<int> Jackpot;
  std::vector<std::uint64_t> JackpotCredit;
  std::vector<int> SlotIndex;
};

}  // namespace tessarine
