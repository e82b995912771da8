/*
 * Gives KitSymbol a table that maps each state to its animation clips, shared by all symbols of
 * this class.
 */
#include "engine/Class.h"

#include "slot/kit/KitSymbol.h"

namespace tessarine {

class S054Symbol : public KitSymbol {
 public:
  // The base takes the table while it is being constructed, so data() has to be static: no member
  // of this class exists yet.
  S054Symbol() : KitSymbol(data()) {}

  // The last symbol wins free games, and has clips of its own.
  static const SymbolLook& data() {
    static const SymbolLook look{
        .normalSymbols = 11,
        .acts = {{States::Base, {clip("Symbol_Idle")}},
                 {States::Spin, {clip("Symbol_Spin")}},
                 {States::Off, {clip("Symbol_Off")}},
                 {States::Win, {clip("Symbol_Win"), clip("Symbol_Win"), clip("Symbol_WinScstter")}},
                 {States::Hold, {clip("Symbol_Hold"), clip("Symbol_Hold"), clip("Symbol_HoldScatter")}}},
        .repeated = SymbolLook::Repeated::Anew};
    return look;
  }
};

static const engine::Class<S054Symbol, KitSymbol> declared("S054Symbol");

}  // namespace tessarine
