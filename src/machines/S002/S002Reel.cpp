/*
 * Picks the symbols that run past while a reel turns. A reel of the big set walks that set's own
 * list from a random start; any other reel takes what DataReel gives, with special symbols swapped
 * out during free games.
 */
#include "machines/S002/S002Reel.h"

#include "engine/Class.h"
#include "engine/Random.h"

#include "machines/S002/S002ReelMachineBig.h"
#include "slot/Slot.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"

namespace tessarine {

const std::vector<int>* S002Reel::bigStrip() const {
  const auto* big = dynamic_cast<const S002ReelMachineBig*>(reelMachine.get());
  return big ? &big->symbolIndexList : nullptr;
}

// Only for a reel of the big set, since bigStrip gives null elsewhere.
void S002Reel::SetRandomIndex() {
  const auto* strip = bigStrip();
  if (!strip->empty()) stopIndexCount = engine::Random::below(static_cast<int>(strip->size()));
}

int S002Reel::nextFiller() {
  if (const auto* strip = bigStrip()) {
    // Wraps at the end: with five entries, a count of 4 gives entry 4 and goes on to 0. The list
    // must not be empty.
    const auto place = static_cast<std::size_t>(stopIndexCount) % strip->size();
    stopIndexCount = static_cast<int>((place + 1) % strip->size());
    return (*strip)[place];
  }
  const int symbol = DataReel::nextFiller();
  const bool isSpecial = symbol >= SymbolType::Wild;
  return isSpecial && slotInfo().IsRemainFreeGames() ? Slot::GetServerSymbolIndex(engine::Random::below(8))
                                                     : symbol;
}

static const engine::Class<S002Reel, DataReel> declared("S002Reel");

}  // namespace tessarine
