#pragma once
#include "machines/coast/CoastData.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {

// Root of the machines on which four rows of seven pay, wherever the frame comes to rest.
class CoastSlot : public KitSlot {
 public:
  explicit CoastSlot(const CoastData& coast) : KitSlot(coast.round), coast(coast) {}

  const CoastData& coast;

 protected:
  void showTotal() override;
};

}  // namespace tessarine
