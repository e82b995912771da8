#include "slot/kit/BlankReel.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Random.h"

#include "slot/Slot.h"
#include "slot/SymbolType.h"
#include "slot/kit/KitReelMachine.h"

namespace tessarine {

void BlankReel::land(int place, Symbol& cell) {
  const auto show = [&](int symbol, int slot) {
    cell.SetSymbol(symbol, slot);
    cell.ChangeState(landed);
  };
  const int symbol = landingSymbol(stopSymbolCount);
  if (stopSymbolCount >= set().reelRows) {
    looping = false;
  } else {
    const bool isBlank = symbol == SymbolType::Blank;
    const bool isOnBlank = GetSymbol((place == 0 ? GetSymbolCount() : place) - 1)->Equals(SymbolType::Blank);
    if (isBlank && isOnBlank) {
      show(engine::Random::below(*Slot::normalSymbolCount - 1), 0);  // without the wild
      return;
    }
    if (!isBlank && !isOnBlank) {
      show(SymbolType::Blank, 0);
      return;
    }
    SetStopSymbolIndex(stopSymbolCount, place);
  }
  show(symbol, ++stopSymbolCount);
}

void BlankReel::BounceDown() {
  const int bottom = stopSymbolIndexes.back();
  GetSymbol((bottom == 0 ? GetSymbolCount() : bottom) - 1)->ChangeState(Symbol::States::Base);
  KitReel::BounceDown();
}

void BlankReel::SetForcedStopReel(Symbol::States state) {
  const auto lowest = *std::min_element(
      symbolList.begin(), symbolList.end(),
      [](const auto& a, const auto& b) { return a->object().position().y < b->object().position().y; });
  const int below = lowest->Index;
  KitReel::SetForcedStopReel(state);
  Symbol& cell = *symbolList.front();
  cell.SetSymbol(below, cell.stopIndex);
  cell.ChangeState(state);
}

static const engine::Class<BlankReel, KitReel> declared("BlankReel");

}  // namespace tessarine
