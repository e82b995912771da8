#pragma once
#include "slot/kit/KitSymbol.h"

namespace tessarine {

// A cell of a hook-based machine. The clips of a picture sort by their names in the order base, on, off, win.
class BaseSymbol : public KitSymbol {
 public:
  explicit BaseSymbol(const SymbolLook& look = data()) : KitSymbol(look) {}
  static const SymbolLook& data();
};

}  // namespace tessarine
