/*
 * Lays single-cell reels out on a grid and says which of them still have to stop. A reel's index
 * gives its column and line, and the window positions follow from that. Strips are filled either
 * from the normal symbols or from what filler() of the concrete machine names. A held reel drops
 * out of the stop order, while the strips are still filled for it like for the others.
 */
#include "machines/block/BlockReelMachine.h"

#include "engine/Class.h"
#include "engine/Random.h"

#include "machines/block/BlockReel.h"
#include "slot/Slot.h"
#include "slot/SlotInfo.h"

namespace tessarine {

using engine::Random;

BlockReel& BlockReelMachine::reel(int index) const {
  // The cast is unchecked: index must be that of an existing reel, and the machine must be built
  // from BlockReels.
  return static_cast<BlockReel&>(*reels[index]);
}

std::vector<BlockReel*> BlockReelMachine::all() const {
  std::vector<BlockReel*> all;
  for (int i = 0; i < reelCols; ++i) all.push_back(&reel(i));
  return all;
}

std::vector<KitReel*> BlockReelMachine::stopOrder() const {
  // Keeps index order, and is empty when all reels are held.
  std::vector<KitReel*> open;
  for (BlockReel* reel : all()) {
    if (!reel->Hold) open.push_back(reel);
  }
  return open;
}

bool BlockReelMachine::isSeries() const {
  return slotInfo().IsRemainBonusGames();
}

// Free games are quicker.
void BlockReelMachine::OnResponseSuccess() {
  if (isFreeSpin()) reel(0).spinDuration = 0.8f;
  KitReelMachine::OnResponseSuccess();
}

void BlockReelMachine::loseRespin() {
  won(Outcome::Respin);
  ChangeState(data.states.result);
}

void BlockReelMachine::changeLines() {
  baseReelLine_obj->setActive(!isFreeSpin());
  freeReelLine_obj->setActive(isFreeSpin());
}

// ---- places ----

void BlockReelMachine::SetStartPosition() {
  startPosition = {-(symbolSize.x + spacing.x), symbolSize.y};
}

engine::Vec2 BlockReelMachine::GetSymbolPosition(int reel, int row) const {
  const auto column = static_cast<float>(reel % columns), line = static_cast<float>(reel / columns);
  return {startPosition.x + column * (symbolSize.x + spacing.x),
          (1 - line) * spacing.y + static_cast<float>(row - 1) * symbolSize.y};
}

// Each reel has a window of its own, below which its cells hang.
ReelMachine::Column BlockReelMachine::columnOf(Reel& reel) const {
  const auto window = reel.object().child(0);
  // Row 1 makes the row term zero, so the window sits exactly on its grid place.
  window->setPosition(GetSymbolPosition(reel.index, 1));
  return {window, 0};
}

// ---- what scrolls past ----

// As the machine opens three strips of ten hold one special symbol, of any kind on every other reel.
void BlockReelMachine::RandomReelSymbols(int mode) {
  const int normal = *Slot::normalSymbolCount, kinds = static_cast<int>(Slot::dicSymbolMapping->size());
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int position = 0; position < reelStripsLength; ++position) {
      reelStrips(reel, position) =
          Slot::GetServerSymbolIndex(mode == 0 ? Random::below(normal) : filler(reel));
    }
    if (mode != 0 || Random::below(100) >= 30) continue;
    // An odd reel gets the first index after the normal ones. One position is overwritten, so the
    // strip keeps its length.
    const int special = reel % 2 == 1 ? normal : Random::range(normal, kinds);
    reelStrips(reel, Random::below(reelStripsLength)) = Slot::GetServerSymbolIndex(special);
  }
}

static const engine::Class<BlockReel, KitReel> declaredReel("BlockReel");
static const engine::Class<BlockReelMachine, KitReelMachine> declared("BlockReelMachine", [](auto& c) {
  c.field("baseReelLine_obj", &BlockReelMachine::baseReelLine_obj);
  c.field("freeReelLine_obj", &BlockReelMachine::freeReelLine_obj);
});

}  // namespace tessarine
