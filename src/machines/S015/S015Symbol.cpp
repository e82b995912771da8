/*
 * Gives this machine's symbols their animation clips, as a table of states against kinds of symbol
 * that the base class gets on construction. It is built once and shared by all symbols.
 */
#include "engine/Class.h"

#include "slot/kit/KitSymbol.h"

namespace tessarine {

class S015Symbol : public KitSymbol {
 public:
  S015Symbol() : KitSymbol(data()) {}
  static const SymbolLook& data();
};

// Each row keeps the order of kinds noted below. PreWin has a clip just for the jackpot, which is
// held while more may come.
const SymbolLook& S015Symbol::data() {
  // Normal, wild, jackpot, monsters.
  static const SymbolLook look{
      .acts = {
          {States::Base,
           {clip("SymbolBase"), clip("SymbolBase_Wild"), clip("SymbolBase_Jackpot"), clip("SymbolBase")}},
          {States::Spin,
           {clip("SymbolSpin"), clip("SymbolSpin"), clip("SymbolSpin_Jackpot"), clip("SymbolSpin")}},
          {States::PreWin, {{}, {}, clip("Symbol_Holding"), {}}},
          {States::On, {clip("SymbolOn"), clip("SymbolOn"), clip("SymbolOn_Jackpot"), clip("SymbolOn")}},
          {States::Off, {clip("SymbolOff"), clip("SymbolOff"), clip("SymbolOff_Jackpot"), clip("SymbolOff")}},
          {States::Win,
           {clip("SymbolWin"), clip("SymbolWin_Wild"), clip("SymbolWin_Jackpot"), clip("SymbolWin_Bonus")}},
      }};
  return look;
}

static const engine::Class<S015Symbol, KitSymbol> declared("S015Symbol");

}  // namespace tessarine
