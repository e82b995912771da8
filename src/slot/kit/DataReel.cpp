/*
 * Feeds a reel its fillers row by row from a strip table, chosen anew at each call by whether free
 * games remain. With an empty table KitReel supplies them.
 */
#include "slot/kit/DataReel.h"

#include "engine/Class.h"

#include "slot/SlotInfo.h"
#include "slot/kit/KitReelMachine.h"

namespace tessarine {

const Grid& DataReel::table() const {
  const Grid& free = set().jsonFreeReelStrips;
  return slotInfo().IsRemainFreeGames() && !free.empty() ? free : set().jsonReelStrips;
}

int DataReel::nextFiller() {
  const Grid& strips = table();
  if (strips.empty()) return KitReel::nextFiller();
  // Wraps at the table's end: of 30 rows, 29 is followed by 0.
  const int row = stopIndexCount % strips.cols();
  stopIndexCount = (row + 1) % strips.cols();
  return set().GetJsonReelStripsSymbolIndex(strips(index, row));
}

static const engine::Class<DataReel, KitReel> declared("DataReel");

}  // namespace tessarine
