#pragma once
#include "slot/kit/KitSymbol.h"

namespace tessarine {

class S016Symbol : public KitSymbol {
 public:
  S016Symbol();
  void ShowTarget() const;  // somebody aims at it
};

}  // namespace tessarine
