/*
 * Runs a screen fade on a timer: FadeInOut starts it, step calls back at 0.5 seconds and hides the
 * object at 0.8.
 */
#include "shell/UIFadeInOut.h"

#include "engine/Animation.h"
#include "engine/Class.h"
#include "engine/Clock.h"

namespace tessarine {

constexpr float darkest = 0.5f, end = 0.8f;  // seconds

void UIFadeInOut::FadeInOut(engine::Callback<> action) {
  get<engine::ClipPlayer>()->play("FadeInOut");
  callback = std::move(action);
  timer = 0;
  isRunCallBack = true;
  isStartFadeInOut = true;
}

void UIFadeInOut::step() {
  if (!isStartFadeInOut) return;
  timer += engine::Clock::delta();
  // The flag is cleared first, so the call comes once, even when a long frame jumps past both
  // times.
  if (timer >= darkest && std::exchange(isRunCallBack, false)) callback();
  if (timer < end) return;
  isStartFadeInOut = false;
  timer = 0;
  setActive(false);
}

static const engine::Class<UIFadeInOut> declared("UIFadeInOut");

}  // namespace tessarine
