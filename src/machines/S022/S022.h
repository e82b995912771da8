#pragma once
#include "machines/gate/GateSlot.h"

namespace tessarine {

// The gate of ice: S002's twin.
class S022 : public GateSlot {
 public:
  S022() : GateSlot(data()) {}
  static const GateData& data();

 protected:
  void baseGameOpens() override { startMusic(); }
};

}  // namespace tessarine
