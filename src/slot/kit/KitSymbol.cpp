#include "slot/kit/KitSymbol.h"

#include <algorithm>

#include "engine/Animation.h"
#include "engine/Class.h"

#include "slot/Slot.h"

namespace tessarine {

void KitSymbol::ChangeState(States state) {
  if (state == this->state && !(look.spinsAnew && state == States::Spin)) return;
  const auto shown = picture();
  if (!shown) return;
  this->state = state;

  const auto animator = look.by == SymbolLook::By::Clip ? nullptr : shown->get<engine::Animator>();
  if (look.by == SymbolLook::By::Flag && animator) animator->clearBools();

  const auto found = look.names.find(state);
  if (found == look.names.end()) return;
  const auto& names = found->second;
  const int special = std::max(0, GetClientSymbolIndex(Index) - look.normalSymbols + 1);
  const char* name = names[std::min(static_cast<std::size_t>(special), names.size() - 1)];
  switch (look.by) {
    case SymbolLook::By::Clip:
      if (const auto clips = shown->get<engine::ClipPlayer>()) clips->play(name);
      break;
    case SymbolLook::By::State:
      if (animator) animator->play(name);
      break;
    case SymbolLook::By::Flag:
      if (animator) animator->setBool(name, true);
      break;
  }
}

static const engine::Class<KitSymbol, Symbol> declared("KitSymbol");

}  // namespace tessarine
