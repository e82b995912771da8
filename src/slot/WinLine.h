#pragma once

namespace tessarine {

// A winning pay line that the client found again, to light it up.
struct WinLine {
  int Line = 0;       // place in the pay-line table, from 0
  int SameCount = 0;  // length of the run, from the leftmost reel
  int Dividend = 0;   // pay, as a multiple of the line bet
  friend bool operator==(const WinLine&, const WinLine&) = default;
};

}  // namespace tessarine
