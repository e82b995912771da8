#include "engine/Class.h"

#include "slot/kit/KitSymbol.h"

namespace tessarine {

// A cell whose special symbols have clips of their own names.
class TrioSymbol : public KitSymbol {
 public:
  TrioSymbol() : KitSymbol(data()) {}
  static const SymbolLook& data();
};

const SymbolLook& TrioSymbol::data() {
  // Normal, wild, free, jackpot.
  static const SymbolLook look{
      .acts = {
          {States::Base, {clip("SymbolBase"), clip("SymbolWBase"), clip("SymbolFBase"), clip("SymbolJBase")}},
          {States::On, {clip("SymbolOn"), clip("SymbolWWin"), clip("SymbolFOn"), clip("SymbolJWin")}},
          {States::Off, {clip("SymbolOff"), clip("SymbolWOff"), clip("SymbolFOff"), clip("SymbolJOff")}},
          {States::Win, {clip("SymbolWin"), clip("SymbolWWin"), clip("SymbolFWin"), clip("SymbolJWin")}}}};
  return look;
}

static const engine::Class<TrioSymbol, KitSymbol> declared("TrioSymbol");

}  // namespace tessarine
