/*
 * Shows five symbol states by switching animator flags. The table that pairs them is built with
 * the first FlagSymbol and shared by all later ones, so nothing that belongs to a single cell may
 * go into it.
 */
#include "engine/Class.h"

#include "slot/kit/KitSymbol.h"

namespace tessarine {

// Each state is a flag of the picture's animator.
class FlagSymbol : public KitSymbol {
 public:
  FlagSymbol() : KitSymbol(data()) {}
  static const SymbolLook& data() {
    static const SymbolLook look{.acts = {{States::Spin, {on("IsSpin")}},
                                          {States::PreWin, {on("IsShow")}},
                                          {States::On, {on("IsOn")}},
                                          {States::Off, {on("IsOff")}},
                                          {States::Win, {on("IsWin")}}},
                                 .repeated = SymbolLook::Repeated::SpinAnew};
    return look;
  }
};

static const engine::Class<FlagSymbol, KitSymbol> declared("FlagSymbol");

}  // namespace tessarine
