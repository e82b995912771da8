#pragma once

namespace tessarine {

// Special ids in the server's symbol windows. Ordinary symbols count up from 0; some machines use
// ids of their own beside these.
struct SymbolType {
  enum : int {
    Blank = -1,
    Wild = 20,
    Free = 21,
    Bonus = 22,
    Jackpot = 23,
    Free1 = 24,
    Free2 = 25,
    Free3 = 26,
    Paddle = 27,
  };
};

}  // namespace tessarine
