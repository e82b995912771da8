#pragma once
#include "slot/kit/KitSymbol.h"

namespace tessarine {

// In the state PreWin an ice cream leaves its cell, which stays empty until it is given another symbol.
class S012Symbol : public KitSymbol {
 public:
  S012Symbol();
  void SetSymbol(int index, int stopIndex) override;
  void HoldingAnimation();  // while a feature may come
};

}  // namespace tessarine
