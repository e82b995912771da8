#pragma once
#include "engine/Scene.h"

namespace tessarine {

// The pointer of the wheel: every slice's edge flicks it.
class WheelIndicator : public engine::Component {
 public:
  void touch(int edge);  // the same one twice counts once

  float targetAngle = 15;  // that it swings
  int oldCollider = -1;    // the edge it last touched
};

}  // namespace tessarine
