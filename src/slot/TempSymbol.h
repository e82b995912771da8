#pragma once
#include "slot/Symbol.h"

namespace tessarine {

// Picks its picture by the id itself: this machine has no symbol map.
class TempSymbol : public Symbol {
 public:
  void SetSymbol(int index, int stopIndex) override;
};

}  // namespace tessarine
