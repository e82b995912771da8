#pragma once
#include <array>
#include <cstdint>
#include <fmt/format.h>
#include <string>

namespace tessarine::trio {

// What a server says to a spin of a machine with three reel sets, and to a free one.

inline constexpr const char *loss = "0,1,2,3,4,1,2,3,4,5,2,3,4,5,6", *fours = "0,1,2,3,5,4,4,4,5,6,1,2,3,0,0",
                            *jackpot = "23,1,2,3,4,1,23,23,23,23,2,3,4,5,6",
                            *plus = "0,1,2,3,4,1,2,3,4,21,2,3,4,5,6";

struct Set {
  std::uint64_t multiple = 0;
  int times = 1;
  bool hasSign = false;  // of free games; in a free game one more of them
  const char* symbols = loss;
};

inline std::string records(const std::array<Set, 3>& sets, const char* sign) {
  std::string all;
  for (const Set& set : sets)
    all += fmt::format(R"({}{{"DV":{},"SB":[{}],"WL":[{}],"MT":{},"{}":{}}})", all.empty() ? "" : ",",
                       set.multiple, set.symbols, set.multiple > 0 ? "1" : "", set.times, sign,
                       int{set.hasSign});
  return all;
}

// Off line nobody asks for balance and level.
inline std::string spin(const std::array<Set, 3>& sets, int games = 0, int kind = 0,
                        std::uint64_t balance = 1'000'000, const char* levelUps = "") {
  return fmt::format(
      R"({{"EC":0,"SP":[{}],"FC":{},"LC":[{}],"JC":[0],"JD":[15000],"VXP":[0,100],"BWKD":{},"CH":{},"LV":1,"XP":[0,100]}})",
      records(sets, "FS"), games, levelUps, kind, balance);
}

inline std::string freeSpin(const std::array<Set, 3>& sets, int kind = 0) {
  return fmt::format(R"({{"EC":0,"FS":[{}],"BWKD":{},"CH":1000000}})", records(sets, "FC"), kind);
}

inline const Set sign{.hasSign = true};

}  // namespace tessarine::trio
