#pragma once
#include "machines/coast/CoastSlot.h"

namespace tessarine {

// A bay by day. Its free games are played by moonlight.
class S010 : public CoastSlot {
 public:
  S010() : CoastSlot(data()) {}
  static const CoastData& data();
};

}  // namespace tessarine
