#pragma once
#include "slot/kit/KitSlot.h"

namespace tessarine {

class S013ReelMachine;

// A village under a full moon. Free symbols fill the moon; then a werewolf beats the box of reels into the
// ground, a step with each free game.
class S013 : public SlotWith<S013ReelMachine> {
 public:
  S013() : SlotWith(data()) {}
  static const RoundData& data();

 protected:
  void showTotal() override;
  void totalShown() override;
  void celebrateTotal() override;
};

}  // namespace tessarine
