#pragma once
#include <vector>

#include "slot/SymbolType.h"

namespace tessarine {

// A winning run of machines that pay a symbol on neighbouring reels, wherever it stands there.
class WinReel {
 public:
  explicit WinReel(int reel) : Reel(reel) {}
  WinReel(int symbol, int sameCount, int dividend)
      : Symbol(symbol), SameCount(sameCount), Dividend(dividend) {}
  void SetSymbol(int symbol, int sameCount) {
    if (symbol == SymbolType::Blank) return;
    Symbol = symbol;
    SameCount = sameCount;
  }
  void Clear() { SymbolList.clear(); }

  int Reel = 0;
  std::vector<int> SymbolList;
  int Symbol = 0;
  int SameCount = 0;
  int Dividend = 0;
};

}  // namespace tessarine
