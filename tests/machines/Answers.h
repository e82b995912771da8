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

// The same in the longer form, which tells also of free `games` won and a multiplier.
struct Result {
  std::vector<int> window;
  double pays = 0;  // times the bet, or coins
  int games = 0, kind = -1, multiplier = 0;
};

inline std::string spin(const Result& result) {
  return fmt::format(
      R"({{"EC":0,"SP":[{{"DV":{},"SB":[{}],"WL":[],"MT":{},"FS":0}}],"FC":{},"LC":[],"JC":[500],"JD":[1000],"VXP":[0,100],"BWKD":{}}})",
      result.pays, fmt::join(result.window, ","), result.multiplier, result.games, result.kind);
}

inline std::string freeSpin(const Result& result) {
  return fmt::format(R"({{"EC":0,"FK":0,"FS":[{{"DV":{},"SB":[{}],"WL":[],"MT":{},"FC":{}}}],"BWKD":{}}})",
                     result.pays, fmt::join(result.window, ","), result.multiplier, result.games,
                     result.kind);
}

}  // namespace tessarine
