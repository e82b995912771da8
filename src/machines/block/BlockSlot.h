#pragma once
#include "slot/kit/KitSlot.h"

namespace tessarine {

// The usual record of these machines.
RoundData blockRound(const std::string& code);

// The root of a machine whose boxes may be held while the others spin again. Such a respin asks as its game
// does, and costs nothing.
class BlockSlot : public KitSlot {
 public:
  using KitSlot::KitSlot;
  void OnSpinResponseError(ResponseType type) override;
  bool isRunOver() const override;

 protected:
  Turn turn() const override;
  void spinStarts() override;
};

}  // namespace tessarine
