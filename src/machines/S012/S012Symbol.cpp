#include "machines/S012/S012Symbol.h"

#include "engine/Class.h"

namespace tessarine {

// Clips are named after the kind of symbol: fruit, guests, the special ones, ice creams.
static const SymbolLook& clipsOfCells() {
  static const SymbolLook look = [] {
    const auto clips = [](const std::string& what) {
      std::vector<Acts> acts;
      for (const char* kind : {"Symbol", "SymbolChar", "SymbolChar", "SymbolChar", "SymbolChar", "SymbolChar",
                               "SymbolWild", "SymbolFree", "SymbolJackpot", "Symbol"}) {
        acts.emplace_back(ActWords::clip(kind + what));
      }
      return acts;
    };
    using States = Symbol::States;
    SymbolLook look{.normalSymbols = 4,
                    .acts = {{States::Base, clips("Base")},
                             {States::Spin, clips("Base")},
                             {States::PreWin, {ActWords::clip("SymbolIceWin")}},
                             {States::On, clips("Win")},
                             {States::Off, clips("Off")},
                             {States::Win, clips("Win")}}};
    look.acts[States::On].back() = ActWords::clip("SymbolIceOn");
    return look;
  }();
  return look;
}

S012Symbol::S012Symbol() : KitSymbol(clipsOfCells()) {}

// Whatever comes next is news to a symbol that has just come in.
void S012Symbol::SetSymbol(int index, int stopIndex) {
  KitSymbol::SetSymbol(index, stopIndex);
  state = States::Etc;
}

void S012Symbol::HoldingAnimation() {
  state = States::On;
  if (const auto shown = picture()) clip("Symbol_Holding").play(*shown);
}

static const engine::Class<S012Symbol, KitSymbol> declared("S012Symbol");

}  // namespace tessarine
