/*
 * Keeps symbols and blanks taking turns while a reel spins and as it lands. During the spin
 * nextFiller() picks what differs in kind from the cell below, and mayStop() holds the reel until
 * the lowest row of the result fits the entering cell. land() then writes the result cell by cell
 * and puts in an extra one where two of a kind would meet.
 */
#include "slot/kit/BlankReel.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Random.h"

#include "slot/SymbolType.h"
#include "slot/kit/KitReelMachine.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {

float BlankReel::landingSpeed() const {
  return set().maxSpeed;
}

bool BlankReel::mayStop() const {
  if (set().data.fillers.waitsForTurn) return set().CheckReelStripsOrder(index, stopIndexCount);
  const bool landsOnBlank = symbolList[entering()]->Equals(SymbolType::Blank);
  // True when exactly one of the two is blank, so the reel may stop with a symbol coming in on a
  // blank or a blank on a symbol.
  return landsOnBlank != (set().serverReelStrips(set().reelRows - 1, index) == SymbolType::Blank);
}

void BlankReel::comesIn(Symbol& cell) {
  const bool spins = boost > 0 || set().data.teaser.boost == 0;
  cell.ChangeState(spins ? Symbol::States::Spin : Symbol::States::Base);
}

int BlankReel::nextFiller() {
  const auto isBlank = [](int symbol) { return symbol == SymbolType::Blank; };
  const int next = DataReel::nextFiller();
  // Drawn again once, not in a loop: the second filler fits only if it differs in kind from the
  // first.
  return isBlank(next) == isBlank(below(entering()).Index) ? DataReel::nextFiller() : next;
}

int BlankReel::symbolAbove(int landed) {
  return table().empty() ? KitReel::symbolAbove(landed) : nextFiller();
}

// Two blanks, or two symbols.
int BlankReel::between(bool blanks) {
  if (!table().empty()) return nextFiller();
  const auto& round = static_cast<const KitSlot&>(*set().slot).round;
  return blanks ? engine::Random::below(round.normalSymbols) : SymbolType::Blank;
}

void BlankReel::land(int place, Symbol& cell) {
  if (speed > landingSpeed()) {
    cell.SetSymbol(nextFiller(), 0);
    comesIn(cell);
    return;
  }
  const auto show = [&](int symbol, int slot) {
    cell.SetSymbol(symbol, slot);
    cell.ChangeState(stateOf(symbol));
  };
  const int symbol = landingSymbol(stopSymbolCount);
  // With three rows this is the cell at count 3, above the window: the last one to land.
  if (stopSymbolCount >= set().reelRows) {
    looping = false;
  } else {
    const bool isBlank = symbol == SymbolType::Blank;
    // The cell put in takes slot 0 and leaves stopSymbolCount alone, so the same result symbol is
    // tried again on the next cell.
    if (isBlank == below(place).Equals(SymbolType::Blank)) {
      show(between(isBlank), 0);
      return;
    }
    SetStopSymbolIndex(stopSymbolCount, place);
  }
  show(symbol, ++stopSymbolCount);
}

void BlankReel::BounceDown() {
  below(stopSymbolIndexes.back()).ChangeState(Symbol::States::Base);
  KitReel::BounceDown();
}

void BlankReel::SetForcedStopReel(Symbol::States state) {
  // Found by height, not by its place in the list, and its symbol is copied before the base class
  // stops the reel.
  const auto lowest = *std::min_element(
      symbolList.begin(), symbolList.end(),
      [](const auto& a, const auto& b) { return a->object().position().y < b->object().position().y; });
  const int below = lowest->Index;
  KitReel::SetForcedStopReel(state);
  Symbol& cell = *symbolList.front();
  if ((below == SymbolType::Blank) == symbolList[1]->Equals(SymbolType::Blank)) return;
  cell.SetSymbol(below, cell.stopIndex);
  cell.ChangeState(state);
}

static const engine::Class<BlankReel, DataReel> declared("BlankReel");

}  // namespace tessarine
