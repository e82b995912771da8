#include "engine/Class.h"
#include "engine/Random.h"

#include "slot/Slot.h"
#include "slot/SymbolType.h"
#include "slot/kit/KitReel.h"

namespace tessarine {

class S009Reel : public KitReel {
 public:
  S009Reel() : KitReel(Bounce::slow()) {}
  engine::Routine Stop() override;
};

// A jackpot symbol just below the result would look like one missed by a hair.
engine::Routine S009Reel::Stop() {
  Symbol& last = *GetSymbol(entering());
  if (last.Equals(SymbolType::Jackpot))
    last.SetSymbol(Slot::GetServerSymbolIndex(engine::Random::below(8)), 0);
  last.ChangeState(Symbol::States::Base);
  return KitReel::Stop();
}

static const engine::Class<S009Reel, KitReel> declared("S009Reel");

}  // namespace tessarine
