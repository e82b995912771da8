#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/Json.h"

namespace tessarine {

// What the server says of a spin. Its messages have several forms: here is one for them all, of which each
// machine reads what it knows.
//
//   open({spin({lossWindow}), spin({lineWindow, 5}), spin({.window = lineWindow, .pays = 600, .big = 1})});
struct Result {
  std::vector<int> window;   // row by row
  engine::Json pays = 0;     // any number: times the bet, coins of a jackpot, or free games that symbols win
  int big = 0;               // as what it is celebrated: 1 big, 2 super big, 3 mega big
  std::vector<int> lines;    // that pay, or codes of the machine
  int games = 0;             // free ones, where the machine is told them apart
  int multiplier = 1;        // of what it pays
  int feature = 0;           // the number of a bonus game
  std::vector<int> items;    // that lie on the cells, or have come beside the reels
  std::vector<Result> sets;  // what each has won, where a bet plays several
  std::uint64_t balance = 1'000'000;                      // after it; off line nobody asks
  std::vector<int> levelUps;                              // their coins
  std::vector<int> meters{500, 500, 500, 500, 500, 500};  // what the jackpots have gathered
  std::vector<int> jackpots;                              // what they begin with next time
  std::string more;                                       // members that only one machine has
};

std::string spin(const Result& result);
std::string freeSpin(const Result& result);

// And of a pick.
struct Prizes {
  std::vector<int> values, kinds;
  std::vector<Result> spins;  // where they are played
  int big = 0;
  int jackpot = 0;  // its code
  std::vector<int> jackpots;
  std::uint64_t balance = 5'000'000;
};

std::string picked(const Prizes& prizes);

// A classic machine's middle row, between blanks.
inline std::vector<int> row(int first, int second, int third) {
  return {-1, -1, -1, first, second, third, -1, -1, -1};
}

}  // namespace tessarine
