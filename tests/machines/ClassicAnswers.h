#pragma once
#include <fmt/format.h>
#include <string>
#include <vector>

namespace tessarine {

// What a server says to a spin of a classic machine, and to a free one. `kind` is the class of the win.
inline std::string answer(double multiple, const std::vector<int>& window, int kind = -1,
                          const std::string& lines = {}) {
  return fmt::format(
      R"({{"EC":0,"DV":{},"SB":[{}],"WL":[{}],"LC":[],"JC":[500,500,500,500,500],"JD":[1000,1000,1000,1000,1000],"VXP":[0,100],"BWKD":{}}})",
      multiple, fmt::join(window, ","), lines, kind);
}

inline std::string freeAnswer(int multiple, const std::vector<int>& window, int kind = -1) {
  return fmt::format(R"({{"EC":0,"FS":[{{"DV":{},"SB":[{}],"WL":[]}}],"BWKD":{}}})", multiple,
                     fmt::join(window, ","), kind);
}

// A middle row between blanks.
inline std::vector<int> row(int first, int second, int third) {
  return {-1, -1, -1, first, second, third, -1, -1, -1};
}

}  // namespace tessarine
