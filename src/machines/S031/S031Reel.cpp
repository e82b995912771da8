/*
 * Picks the random symbols that fill a turning reel, eggs of random value among them.
 */
#include <array>

#include "engine/Class.h"
#include "engine/Random.h"

#include "machines/S031/S031.h"
#include "machines/S031/S031Symbol.h"
#include "slot/Slot.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/kit/KitReel.h"

namespace tessarine {

class S031Reel : public KitReel {
 public:
  S031Reel() : KitReel(Bounce::slow()) {}
  int nextFiller() override;
};

// Anything, but free symbols only where they may land.
int S031Reel::nextFiller() {
  using engine::Random;
  constexpr std::array values{10, 20, 30, 50, 70, 90};  // of eggs
  // Reels 0, 2 and 4 may get free symbols, but not during the egg bonus; where they may not, the
  // loop draws again until another symbol comes.
  const bool hasFree = index % 2 == 0 && !slotInfo().IsRemainBonusGames();
  int symbol;
  do symbol = Slot::GetServerSymbolIndex(Random::below(11));
  while (symbol == SymbolType::Free && !hasFree);
  if (symbol != S031Symbol::egg) return symbol;
  const int value = values[Random::below(static_cast<int>(values.size()))];
  // Eggs are negative, so a drawn 30 is passed on as -30.
  return object().getInParents<S031>()->shownValue(-value);
}

static const engine::Class<S031Reel, KitReel> declared("S031Reel");

}  // namespace tessarine
