/*
 * Gives a symbol of this machine one clip for each of its five states and leaves the playing of
 * them to KitSymbol.
 */
#include "engine/Class.h"

#include "slot/kit/KitSymbol.h"

namespace tessarine {

class S005Symbol : public KitSymbol {
 public:
  S005Symbol() : KitSymbol(data()) {}
  // Static, because the constructor needs the table before the object exists. It is built at the
  // first call and then shared by all symbols.
  static const SymbolLook& data() {
    static const SymbolLook look{.acts = {{States::Base, {clip("SymbolBase")}},
                                          {States::Spin, {clip("SymbolSpin")}},
                                          {States::On, {clip("SymbolOn")}},
                                          {States::Off, {clip("SymbolOff")}},
                                          {States::Win, {clip("SymbolWin")}}},
                                 .repeated = SymbolLook::Repeated::Anew};
    return look;
  }
};

static const engine::Class<S005Symbol, KitSymbol> declared("S005Symbol");

}  // namespace tessarine
