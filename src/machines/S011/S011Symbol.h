#pragma once
#include "slot/Pieces.h"
#include "slot/hooks/BaseSymbol.h"

namespace tessarine {

// A cell, whose wild plays flags in place of clips.
class S011Symbol : public BaseSymbol {
 public:
  S011Symbol() : BaseSymbol(data()) {}
  static const SymbolLook& data();
  void ShowSymbol(bool shown) { setShown(picture(), shown); }
};

}  // namespace tessarine
