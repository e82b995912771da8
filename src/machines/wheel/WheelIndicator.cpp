/*
 * Flicks the pointer aside and back as slices pass it, with a sound.
 */
#include "machines/wheel/WheelIndicator.h"

#include "engine/Class.h"
#include "engine/Clock.h"

#include "foundation/SoundManager.h"
#include "shell/Tween.h"

namespace tessarine {

void WheelIndicator::touch(int edge) {
  if (edge == oldCollider) return;
  oldCollider = edge;
  playSound("se_pin");
  // A fast wheel brings the next edge within the three frames that a flick takes, so the old one
  // must go first.
  KillTween(object());
  AddTween(object(), Tween2DRotateTo(-targetAngle, 3 * engine::Clock::delta(), Tween::easeInOutCubic)
                         .EndEvent({this, [this] { object().setAngle(0); }}));
}

static const engine::Class<WheelIndicator> declared("WheelIndicator", [](auto& c) {
  c.field("targetAngle", &WheelIndicator::targetAngle);
});

}  // namespace tessarine
