#include "engine/Class.h"

#include "slot/kit/KitSymbol.h"

namespace tessarine {

class S037Symbol : public KitSymbol {
 public:
  S037Symbol() : KitSymbol(data()) {}

  static const SymbolLook& data() {
    static const SymbolLook look{.by = SymbolLook::By::Flag,
                                 .normalSymbols = 5,
                                 .names = {{States::Spin, {"IsSpin"}},
                                           {States::PreWin, {"IsRHold"}},
                                           {States::On, {"IsOn"}},
                                           {States::Off, {"IsOff"}},
                                           {States::Win, {"IsWin"}},
                                           {States::Etc, {"IsHold"}}},
                                 .spinsAnew = true};
    return look;
  }
};

static const engine::Class<S037Symbol, KitSymbol> declared("S037Symbol");

}  // namespace tessarine
