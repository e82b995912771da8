/*
 * Gives the symbols S002's look with two clips replaced.
 */
#include "engine/Class.h"

#include "machines/S002/S002Symbol.h"
#include "slot/kit/KitSymbol.h"

namespace tessarine {

class S022Symbol : public KitSymbol {
 public:
  S022Symbol() : KitSymbol(data()) {}
  static const SymbolLook& data();
};

const SymbolLook& S022Symbol::data() {
  static const SymbolLook look = [] {
    // A copy again, so S002's symbols keep their clips. Entry 1 of the On and Off acts must exist
    // already, since it is overwritten in place.
    SymbolLook look = S002Symbol::data();  // but the wild has clips of its own
    look.acts[States::On][1] = clip("SymbolOnWild");
    look.acts[States::Off][1] = clip("SymbolOffWild");
    return look;
  }();
  return look;
}

static const engine::Class<S022Symbol, KitSymbol> declared("S022Symbol");

}  // namespace tessarine
