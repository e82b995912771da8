#pragma once
#include "machines/coast/CoastData.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {

class CoastReelMachine;

// Root of the machines on which four rows of seven pay, wherever the frame comes to rest.
class CoastSlot : public SlotWith<CoastReelMachine> {
 public:
  explicit CoastSlot(const CoastData& coast) : SlotWith(coast.round), coast(coast) {}

  const CoastData& coast;

 protected:
  void showTotal() override;
};

}  // namespace tessarine
