/*
 * Flicks the pointer to targetAngle and back when the reported peg changes, so a caller may report
 * the same peg each frame.
 */
#include "rewards/popups/WinbooterIndicator.h"

#include "engine/Class.h"

#include "shell/Tween.h"

namespace tessarine {

void WinbooterIndicator::touch(int peg) {
  if (std::exchange(oldCollider, peg) == peg) return;
  // The running flick goes first, so two never turn the pointer together.
  KillTween(object());
  AddTween(object(), Tween2DRotateTo(targetAngle, 0.02f, Tween::easeInOutCubic)
                         .Next(Tween2DRotateTo(0, 0.05f, Tween::easeInOutCubic)));
}

static const engine::Class<WinbooterIndicator> declared("WinbooterIndicator");

}  // namespace tessarine
