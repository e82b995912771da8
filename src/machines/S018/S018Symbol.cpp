/*
 * Builds the look shared by the cells of this machine and lets a cell trade the picture of its
 * free symbol. Init() runs the kit's set-up first and then scales the object.
 */
#include "machines/S018/S018Symbol.h"

#include "engine/Class.h"

#include "slot/SymbolType.h"

namespace tessarine {

const SymbolLook& S018Symbol::data() {
  static const SymbolLook look =
      clipLook({.normalSymbols = 5,
                .acts = {{States::Spin, {clip("SymbolSpin_Off"), clip("SymbolSpin_Off"), clip("SymbolSpin")}},
                         {States::PreWin, {clip("symbolTension")}}},
                .repeated = SymbolLook::Repeated::SpinAnew});
  return look;
}

void S018Symbol::Init(int count, int index, int stopIndex, engine::Vec2 pos, engine::Object* parent) {
  KitSymbol::Init(count, index, stopIndex, pos, parent);
  object().setScale(0.537f);
}

// The shown index is saved first because the cell passes through Blank while the picture is
// exchanged, then returns to it at the same stopIndex. bonusSymbols needs two entries, 0 outside
// free games and 1 in them.
void S018Symbol::SwapBonusSymbol(bool freeGame) {
  const int shown = Index;
  SetSymbol(SymbolType::Blank, stopIndex);
  arrGoSymbols.at(GetClientSymbolIndex(SymbolType::Free)) = bonusSymbols.at(freeGame ? 1 : 0);
  SetSymbol(shown, stopIndex);
}

static const engine::Class<S018Symbol, KitSymbol> declared("S018Symbol", [](auto& c) {
  c.field("bonusSymbols", &S018Symbol::bonusSymbols);
});

}  // namespace tessarine
