/*
 * Ties the states of a symbol to named switches and triggers, and registers the class under its
 * name. The constructor hands the one shared look to KitSymbol.
 */
#include "engine/Class.h"

#include "slot/kit/KitSymbol.h"

namespace tessarine {

class S041Symbol : public KitSymbol {
 public:
  S041Symbol() : KitSymbol(data()) {}

  static const SymbolLook& data() {
    // Built on the first call, so it is ready for whichever symbol is constructed first, and lives
    // on after that symbol is gone.
    static const SymbolLook look{.normalSymbols = 5,
                                 .acts = {{States::Base, {enter("rest")}},
                                          {States::Spin, {on("IsSpin")}},
                                          {States::PreWin, {on("IsRespin")}},
                                          {States::On, {trigger("IsShow")}},
                                          {States::Off, {on("IsOff")}},
                                          {States::Win, {trigger("IsWin")}},
                                          {States::Etc, {on("IsOffLoof")}}},
                                 .repeated = SymbolLook::Repeated::SpinAnew};
    return look;
  }
};

static const engine::Class<S041Symbol, KitSymbol> declared("S041Symbol");

}  // namespace tessarine
