/*
 * Flicks the pointer and sounds a pin when the wheel moves on to another slice.
 */
#include "machines/S001/S001WheelIndicator.h"

#include "engine/Class.h"
#include "engine/Clock.h"

#include "foundation/SoundManager.h"
#include "shell/Tween.h"

namespace tessarine {

void S001WheelIndicator::touch(int edge) {
  // The wheel calls this each frame, mostly within the same slice.
  if (edge == oldCollider) return;
  oldCollider = edge;
  playSound("se_pin");
  // A flick still under way would otherwise work against the new one.
  KillTween(object());
  AddTween(object(), Tween2DRotateTo(-targetAngle, 3 * engine::Clock::delta(), Tween::easeInOutCubic)
                         .EndEvent({this, [this] { object().setAngle(0); }}));
}

static const engine::Class<S001WheelIndicator> declared("S001WheelIndicator");

}  // namespace tessarine
