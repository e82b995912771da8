#pragma once
#include "engine/Scene.h"

namespace tessarine {

// The pointer of the win booster's wheel: every peg that passes flicks it.
class WinbooterIndicator : public engine::Component {
 public:
  void touch(int peg);  // the same one twice counts once

  float targetAngle = 15;
  int oldCollider = -1;  // the peg it last touched
};

}  // namespace tessarine
