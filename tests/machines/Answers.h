#pragma once
#include <cstdint>
#include <fmt/format.h>
#include <string>
#include <vector>

namespace tessarine {

// What the server says of a spin whose lines the client finds itself. `kind` is that of the celebration.
inline std::string answer(std::uint64_t dividend, const std::vector<int>& window, int kind = -1) {
  return fmt::format(
      R"({{"EC":0,"DV":{},"SB":[{}],"WL":[],"LC":[],"JC":[0],"JD":[1000],"VXP":[0,100],"BWKD":{}}})",
      dividend, fmt::join(window, ","), kind);
}

inline std::string freeAnswer(int dividend, const std::vector<int>& window, int kind = 0) {
  return fmt::format(R"({{"EC":0,"FS":[{{"DV":{},"SB":[{}],"WL":[]}}],"BWKD":{}}})", dividend,
                     fmt::join(window, ","), kind);
}

}  // namespace tessarine
