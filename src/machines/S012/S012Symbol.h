#pragma once
#include "slot/kit/KitSymbol.h"

namespace tessarine {

// In the state PreWin an ice cream leaves its cell, which stays empty until it is given another symbol.
class S012Symbol : public KitSymbol {
 public:
  S012Symbol();
  void ChangeState(States state) override;
  void HoldingAnimation();  // while a feature may come

 private:
  int previousIndex = 0;  // the symbol that the last state was played for
};

}  // namespace tessarine
