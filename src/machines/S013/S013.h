#pragma once
#include "slot/kit/KitSlot.h"

namespace tessarine {

class S013ReelMachine;

// A village under a full moon. Free symbols fill the moon; then a werewolf beats the box of reels into the
// ground, a step with each free game.
class S013 : public KitSlot {
 public:
  S013() : KitSlot(data()) {}
  static const RoundData& data();

 protected:
  void showTotal() override;
  void totalShown() override;
  void celebrateTotal() override;

 private:
  S013ReelMachine& reels() const;
};

}  // namespace tessarine
