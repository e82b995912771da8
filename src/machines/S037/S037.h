#pragma once
#include "slot/kit/PointsSlot.h"

namespace tessarine {

// Neon Nights: the points on the middle row win one of five jackpots.
class S037 : public PointsSlot {
 public:
  enum class States { None, Init, DelayAuto, AutoPlay, Spin, BigWin, Jackpot, ReadyPopup = 1000 };
  S037() : PointsSlot(data()) {}
  static const RoundData& data();
  void OnJackpotPopupButton() override;
};

}  // namespace tessarine
