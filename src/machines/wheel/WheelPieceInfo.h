#pragma once

namespace tessarine {

// A slice of a bonus wheel.
struct WheelPieceInfo {
  int Index;           // its place on the wheel, from 1
  int Value;           // 1, 2 and 3 are the jackpots; all others multiples of the line bet
  int Color;           // from 1
  int PieceIndex = 0;  // place in the machine's list

  bool isJackpot() const { return Value <= 3; }
};

}  // namespace tessarine
