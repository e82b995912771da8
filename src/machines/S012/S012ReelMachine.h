#pragma once
#include <vector>

#include "slot/kit/KitReelMachine.h"

namespace tessarine {

class S012Sales;

class S012ReelMachine : public KitReelMachine {
 public:
  engine::Ref<S012Sales> sales;
  std::vector<engine::Ref<engine::Object>> arrReelLineEffect;  // the light round each reel
};

}  // namespace tessarine
