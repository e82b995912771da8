#pragma once
#include <cstdint>

namespace tessarine {

// The server's play statistics of one machine, for developers.
class Statistics {
 public:
  int Kind = 1;  // which ones to ask for
  std::uint64_t Credits = 0, WinCredits = 0, UseCredits = 0;
  int Spins = 0, Win = 0;
  int BigWin = 0;
  std::uint64_t BigWinChips = 0;
  int SuperWin = 0;
  std::uint64_t SuperWinChips = 0;
  int MegaWin = 0;
  std::uint64_t MegaWinChips = 0;
  int Grand = 0;
  std::uint64_t GrandChips = 0;
  int Major = 0;
  std::uint64_t MajorChips = 0;
  int Minor = 0;
  std::uint64_t MinorChips = 0;
  int Free = 0;
  std::uint64_t FreeChips = 0;
  int Bonus = 0;
  std::uint64_t BonusChips = 0;
  float Payout = 0;
};

}  // namespace tessarine
