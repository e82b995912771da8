#pragma once
#include "engine/Curve.h"
#include "engine/Draw.h"

namespace tessarine {

// Lets a mesh's picture wander along a curve: moving lights.
class MeshUVAnimation : public engine::Component {
 public:
  enum class Style { Once, Loop, PingPong };

  void created() override;
  void step() override;
  float amountPerDelta();  // progress a second; its sign is the direction
  void Sample(float factor, bool isFinished);
  void OnUpdate(float factor);

  engine::Ref<engine::MeshShape> mesh;
  engine::Curve animationCurve{{{0, 0, 0, 1}, {1, 1, 1, 0}}};
  Style style = Style::Once;
  engine::Vec2 StartOffset, EndOffset;
  engine::Vec2 Tiling{1, 1};
  bool ignoreTimeScale = true;
  float duration = 0, delay = 0;

 private:
  bool mStarted = false;
  double mStartTime = 0;
  float mDuration = 0;
  float mAmountPerDelta = 1000;
  float mFactor = 0;
};

}  // namespace tessarine
