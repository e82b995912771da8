/*
 * Plain record of a symbol, a run length and a dividend.
 */
#pragma once

namespace tessarine {

struct WinSymbol {
  int Symbol = 0;
  int SameCount = 0;
  int Dividend = 0;
};

}  // namespace tessarine
