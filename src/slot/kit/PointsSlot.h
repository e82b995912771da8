#pragma once
#include "slot/kit/ClassicSlot.h"

namespace tessarine {

// The root of a classic machine with a jackpot for each count of points: see PointsReelMachine.
class PointsSlot : public ClassicSlot {
 public:
  using ClassicSlot::ClassicSlot;
  WinType GetJackpotType(int points) const;
  void OnJackpotPopupButton() override;

 protected:
  WinType jackpotType() const override { return GetJackpotType(points()); }
  int points() const;  // in the last result
};

}  // namespace tessarine
