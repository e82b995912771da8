#include "machines/S016/S016Symbol.h"

#include "engine/Class.h"

namespace tessarine {

static const SymbolLook& clipsOfCells() {
  using States = Symbol::States;
  static const SymbolLook look{.acts = {{States::Base, {ActWords::clip("SymbolBase")}},
                                        {States::PreWin, {ActWords::clip("SymbolHolding")}},
                                        {States::On, {ActWords::clip("SymbolOn")}},
                                        {States::Off, {ActWords::clip("SymbolOff")}},
                                        {States::Win, {ActWords::clip("SymbolWin")}}},
                               .repeated = SymbolLook::Repeated::Anew};
  return look;
}

S016Symbol::S016Symbol() : KitSymbol(clipsOfCells()) {}

void S016Symbol::ShowTarget() const {
  clip("Symbol_Target").play(*picture());
}

static const engine::Class<S016Symbol, KitSymbol> declared("S016Symbol");

}  // namespace tessarine
