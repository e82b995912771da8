/*
 * Gives the symbols one shared table that ties six states to animator flags, then registers the
 * class with the engine. Flag and state names differ in places: PreWin turns on IsRHold, while Etc
 * turns on IsHold. The table is built once, at the first call.
 */
#include "engine/Class.h"

#include "slot/kit/KitSymbol.h"

namespace tessarine {

class S037Symbol : public KitSymbol {
 public:
  S037Symbol() : KitSymbol(data()) {}

  static const SymbolLook& data() {
    static const SymbolLook look{.normalSymbols = 5,
                                 .acts = {{States::Spin, {on("IsSpin")}},
                                          {States::PreWin, {on("IsRHold")}},
                                          {States::On, {on("IsOn")}},
                                          {States::Off, {on("IsOff")}},
                                          {States::Win, {on("IsWin")}},
                                          {States::Etc, {on("IsHold")}}},
                                 .repeated = SymbolLook::Repeated::SpinAnew};
    return look;
  }
};

static const engine::Class<S037Symbol, KitSymbol> declared("S037Symbol");

}  // namespace tessarine
