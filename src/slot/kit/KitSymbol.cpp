/*
 * Plays the acts of a cell's state on the picture it shows, choosing them by the kind of symbol,
 * and clears the animator flags of a picture before it is replaced or given a new state.
 */
#include "slot/kit/KitSymbol.h"

#include <algorithm>

#include "engine/Animation.h"
#include "engine/Class.h"

#include "slot/Slot.h"

namespace tessarine {

// A picture that goes takes no flags along: it may come back in another state.
void KitSymbol::SetSymbol(int index, int stopIndex) {
  const auto left = picture();
  if (left && index != Index) {
    if (const auto animator = left->get<engine::Animator>()) animator->clearBools();
  }
  Symbol::SetSymbol(index, stopIndex);
}

void KitSymbol::ChangeState(States state) {
  using Repeated = SymbolLook::Repeated;
  const bool isAnew =
      look.repeated == Repeated::Anew || (look.repeated == Repeated::SpinAnew && state == States::Spin);
  const auto shown = picture();
  // With no picture the state isn't recorded either, so asking for it again later still plays its
  // acts.
  if (!shown || (state == this->state && !isAnew)) return;
  this->state = state;
  if (const auto animator = shown->get<engine::Animator>()) animator->clearBools();

  const auto found = look.acts.find(state);
  if (found == look.acts.end()) return;
  const auto& acts = found->second;
  // With eight normal symbols, picture 7 gives 0, picture 8 gives 1 and picture 9 gives 2; a list
  // of two entries then serves both 8 and 9 with its second.
  const int special = std::max(0, GetClientSymbolIndex(Index) - look.normalSymbols + 1);
  for (const Act& act : acts[std::min(static_cast<std::size_t>(special), acts.size() - 1)]) act.play(*shown);
}

static const engine::Class<KitSymbol, Symbol> declared("KitSymbol");

}  // namespace tessarine
