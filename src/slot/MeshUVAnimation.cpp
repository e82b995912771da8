/*
 * Slides a mesh's texture offset from StartOffset to EndOffset as time passes. Each step advances
 * the progress in mFactor, folds or ends it as the style asks, and passes it through Sample(),
 * which shapes it by the curve, to OnUpdate(), which writes the offset. Without a mesh the steps
 * still run but move nothing.
 */
#include "slot/MeshUVAnimation.h"

#include <cmath>

#include "engine/Class.h"
#include "engine/Clock.h"

namespace tessarine {
namespace {

// Floor rounds down, so a negative value wraps upwards: -0.25 gives 0.75.
float fraction(float value) {
  return value - std::floor(value);
}

}  // namespace

// A mesh without a shape of its own gets that of its object.
void MeshUVAnimation::created() {
  mesh = get<engine::MeshShape>();
  if (!mesh) return;
  mesh->uvScale = Tiling;
  if (!mesh->vertices.empty()) return;
  const engine::Vec2 half = object().size() * 0.5f;
  const engine::Pixel white;
  mesh->vertices = {{{-half.x, -half.y}, white, {0, 1}},
                    {{half.x, -half.y}, white, {1, 1}},
                    {half, white, {1, 0}},
                    {{-half.x, half.y}, white, {0, 0}}};
  mesh->triangles = {0, 1, 2, 0, 2, 3};
}

void MeshUVAnimation::step() {
  const double now = ignoreTimeScale ? engine::Clock::realNow() : engine::Clock::now();
  // The delay counts from the first step, not from creation.
  if (!mStarted) {
    mStarted = true;
    mStartTime = now + delay;
  }
  if (now < mStartTime) return;

  mFactor += (ignoreTimeScale ? engine::Clock::realDelta() : engine::Clock::delta()) * amountPerDelta();
  if (style == Style::PingPong) {
    if (mFactor > 1) {
      // The overshoot is mirrored and the direction turns: 1.2 becomes 0.8 and then falls.
      mFactor = 1 - fraction(mFactor);
      mAmountPerDelta = -mAmountPerDelta;
    } else if (mFactor < 0) {
      mFactor = fraction(-mFactor);
      mAmountPerDelta = -mAmountPerDelta;
    }
  } else if (style == Style::Loop && mFactor > 1) {
    mFactor = fraction(mFactor);
  }

  // A duration of 0 ends on the very first step, at the end of the curve.
  const bool ends = style == Style::Once && (duration == 0 || mFactor > 1 || mFactor < 0);
  if (ends) mFactor = engine::clamp01(mFactor);
  Sample(mFactor, ends);
  if (ends) setEnabled(false);
}

float MeshUVAnimation::amountPerDelta() {
  if (mDuration != duration) {
    mDuration = duration;
    // Only the size of the speed follows the duration, 4 seconds giving 0.25; copysign keeps the
    // direction that PingPong has reached.
    mAmountPerDelta = std::copysign(duration > 0 ? 1 / duration : 1000, mAmountPerDelta);
  }
  return mAmountPerDelta;
}

void MeshUVAnimation::Sample(float factor, bool) {
  OnUpdate(animationCurve.at(engine::clamp01(factor)));
}

void MeshUVAnimation::OnUpdate(float factor) {
  if (mesh) mesh->uvOffset = StartOffset + (EndOffset - StartOffset) * factor;
}

static const engine::Class<MeshUVAnimation> declared("MeshUVAnimation", [](auto& c) {
  c.field("animationCurve", &MeshUVAnimation::animationCurve);
  c.field("style", &MeshUVAnimation::style);
  c.field("StartOffset", &MeshUVAnimation::StartOffset);
  c.field("EndOffset", &MeshUVAnimation::EndOffset);
  c.field("Tiling", &MeshUVAnimation::Tiling);
  c.field("ignoreTimeScale", &MeshUVAnimation::ignoreTimeScale);
  c.field("duration", &MeshUVAnimation::duration);
  c.field("delay", &MeshUVAnimation::delay);
});

}  // namespace tessarine
