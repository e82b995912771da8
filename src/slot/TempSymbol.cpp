/*
 * Shows a symbol by switching on the one picture whose place equals the id, so Blank, at -1, hides
 * them all.
 */
#include "slot/TempSymbol.h"

#include "engine/Class.h"

namespace tessarine {

void TempSymbol::SetSymbol(int index, int stopIndex) {
  this->stopIndex = stopIndex;
  Index = index;
  for (int i = 0; i < static_cast<int>(arrGoSymbols.size()); ++i) {
    arrGoSymbols[i]->setActive(i == index);
  }
}

static const engine::Class<TempSymbol, Symbol> declared("TempSymbol");

}  // namespace tessarine
