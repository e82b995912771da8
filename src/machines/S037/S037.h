#pragma once
#include "slot/kit/ClassicSlot.h"

namespace tessarine {

// Neon Nights: the points on the middle row win one of five jackpots.
class S037 : public ClassicSlot {
 public:
  S037() : ClassicSlot(data()) {}
  static const RoundData& data();
  void OnJackpotPopupButton() override;
};

}  // namespace tessarine
