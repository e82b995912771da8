#include "engine/Class.h"

#include "slot/kit/KitSymbol.h"

namespace tessarine {

// Each state has a clip of its own, which plays anew when a cell is told again.
class ClipSymbol : public KitSymbol {
 public:
  ClipSymbol() : KitSymbol(data()) {}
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

static const engine::Class<ClipSymbol, KitSymbol> declared("ClipSymbol");

}  // namespace tessarine
