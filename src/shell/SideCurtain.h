#pragma once
#include "engine/Draw.h"

namespace tessarine {

// Before a wide machine, while something upright is read: the window turns to that, and the machine would lie
// on its side.
class SideCurtain : public engine::Drawable {
 public:
  static bool liesOnSide();  // what stands in front
  void draw(engine::DrawList& list) override;
};

}  // namespace tessarine
