/*
 * Gives the cells of the reels a holding clip for PreWin, which starts anew when the state is set
 * again. ShowTarget() plays its clip straight on the picture and changes no state.
 */
#include "machines/S016/S016Symbol.h"

#include "engine/Class.h"

namespace tessarine {

static const SymbolLook& clipsOfCells() {
  static const SymbolLook look =
      clipLook({.acts = {{Symbol::States::PreWin, {ActWords::clip("SymbolHolding")}}},
                .repeated = SymbolLook::Repeated::Anew});
  return look;
}

S016Symbol::S016Symbol() : KitSymbol(clipsOfCells()) {}

void S016Symbol::ShowTarget() const {
  clip("Symbol_Target").play(*picture());
}

static const engine::Class<S016Symbol, KitSymbol> declared("S016Symbol");

}  // namespace tessarine
