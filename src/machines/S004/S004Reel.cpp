/*
 * Keeps jackpot symbols from showing just beyond the window and has the reel set dress each
 * visible cell, whether the reel lands by itself or is stopped.
 */
#include "machines/S004/S004Reel.h"

#include "engine/Class.h"
#include "engine/Random.h"

#include "machines/S004/S004ReelMachine.h"
#include "machines/S004/S004Symbol.h"
#include "slot/SymbolType.h"

namespace tessarine {

S004ReelMachine& S004Reel::box() const {
  return static_cast<S004ReelMachine&>(set());
}

// No jackpot symbol teases from just outside the window.
int S004Reel::symbolAbove(int landed) {
  const int symbol = BlankReel::symbolAbove(landed);
  // Draws 0 to 7 instead, the ordinary symbols.
  return symbol == SymbolType::Jackpot ? engine::Random::below(8) : symbol;
}

void S004Reel::land(int place, Symbol& cell) {
  const int landed = stopSymbolCount;
  if (landed == 0 && below(place).Equals(SymbolType::Jackpot)) below(place).SetSymbol(symbolAbove(0), 0);
  BlankReel::land(place, cell);
  // Cells land from the bottom up: with 3 rows the first gets row 2 and the third row 0. A fourth
  // gets -1, lies above the window and isn't dressed.
  const int row = box().reelRows - 1 - landed;
  if (stopSymbolCount > landed && row >= 0) box().dress(row, index, static_cast<S004Symbol&>(cell));
}

void S004Reel::SetForcedStopReel(Symbol::States state) {
  BlankReel::SetForcedStopReel(state);
  for (int row = 0; row < box().reelRows; ++row)
    box().dress(row, index, static_cast<S004Symbol&>(*GetStopSymbol(row)));
}

static const engine::Class<S004Reel, BlankReel> declared("S004Reel");

}  // namespace tessarine
