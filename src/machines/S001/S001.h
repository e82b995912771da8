/*
 * The data is static, so the constructor can pass it to the base.
 */
#pragma once
#include "machines/wheel/WheelSlot.h"

namespace tessarine {

// Ferris Fortune.
class S001 : public WheelSlot {
 public:
  S001() : WheelSlot(data()) {}
  static const WheelData& data();
  void Init() override;
};

}  // namespace tessarine
