#pragma once
#include "engine/Curve.h"
#include "engine/Scene.h"

namespace tessarine {

// Drifts to a random place nearby and back, for ever.
class Wiggle : public engine::Component {
 public:
  void started() override;
  void step() override;
  void hidden() override;

  engine::Curve curve = engine::Curve::line(0, 1);
  engine::Vec3 distance;  // the farthest on each axis
  float speed = 1;        // seconds of one trip

 private:
  void setOut();
  engine::Vec3 startPos, toPos;
  double timeStart = 0;
};

}  // namespace tessarine
