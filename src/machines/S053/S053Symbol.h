#pragma once
#include "slot/kit/KitSymbol.h"

namespace tessarine {

class S053Symbol : public KitSymbol {
 public:
  S053Symbol() : KitSymbol(data()) {}
  static const SymbolLook& data();
  void SymbolHold(bool on);  // the box round its picture
};

}  // namespace tessarine
