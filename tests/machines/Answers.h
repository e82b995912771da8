#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/Json.h"

namespace tessarine {

using Ints = std::vector<int>;

// Five reels that win nothing, and three alike from the first one on, in the middle row.
inline const Ints lossWindow{0, 1, 2, 3, 4, 5, 6, 7, 0, 1, 2, 3, 4, 5, 6};
inline const Ints lineWindow{0, 1, 2, 4, 5, 3, 3, 3, 6, 7, 1, 2, 4, 5, 0};

// What the server says of a spin. Its messages have several forms: here is one for them all, of which each
// machine reads what it knows.
//
//   open({spin({lossWindow}), spin({lineWindow, 5}), spin({.window = lineWindow, .pays = 600, .big = 1})});
struct Result {
  Ints window;               // row by row
  engine::Json pays = 0;     // any number: times the bet, coins of a jackpot, or free games that symbols win
  int big = 0;               // as what it is celebrated: 1 big, 2 super big, 3 mega big
  Ints lines;                // that pay, or codes of the machine
  int games = 0;             // free ones, where the machine is told them apart
  int multiplier = 1;        // of what it pays
  int feature = 0;           // the number of a bonus game
  Ints items;                // that lie on the cells, or have come beside the reels
  std::vector<Result> sets;  // what each has won, where a bet plays several
  std::uint64_t balance = 1'000'000;          // after it; off line nobody asks
  Ints levelUps;                              // their coins
  Ints meters{500, 500, 500, 500, 500, 500};  // what the jackpots have gathered
  Ints jackpots;                              // what they begin with next time
  std::string more;                           // members that only one machine has
};

std::string spin(const Result& result);
std::string freeSpin(const Result& result);

// And of a pick.
struct Prizes {
  Ints values, kinds;
  std::vector<Result> spins;  // where they are played
  int big = 0;
  int jackpot = 0;  // its code
  Ints jackpots;
  std::uint64_t balance = 5'000'000;
};

std::string picked(const Prizes& prizes);

// A classic machine's middle row, between blanks.
inline Ints row(int first, int second, int third) {
  return {-1, -1, -1, first, second, third, -1, -1, -1};
}

}  // namespace tessarine
