/*
 * Gives the symbols of this machine one clip for each of five states and registers the class by
 * name. The table is built on first use and shared by the symbols, so it must not hold anything
 * that belongs to one of them.
 */
#include "engine/Class.h"

#include "slot/kit/KitSymbol.h"

namespace tessarine {

class S007Symbol : public KitSymbol {
 public:
  S007Symbol() : KitSymbol(data()) {}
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

static const engine::Class<S007Symbol, KitSymbol> declared("S007Symbol");

}  // namespace tessarine
