/*
 * Passes what happens in free games on to the object's animator: the open panel and a win are
 * flags that stay until their counterpart resets them, a spin is a trigger without one.
 */
#include "slot/kit/UiAnimator.h"

#include "engine/Animation.h"
#include "engine/Class.h"

namespace tessarine {

void UiAnimator::FreeSpin() {
  get<engine::Animator>()->setTrigger("IsFreeSpin");
}

void UiAnimator::set(const char* flag, bool on) {
  get<engine::Animator>()->setBool(flag, on);
}

static const engine::Class<UiAnimator, ClipSounds> declared("UiAnimator", [](auto& c) {
  c.method("FreeGameStart", &UiAnimator::FreeGameStart);
  c.method("FreeGameEnd", &UiAnimator::FreeGameEnd);
  c.method("FreeWin", &UiAnimator::FreeWin);
  c.method("FreeWinEnd", &UiAnimator::FreeWinEnd);
  c.method("FreeSpin", &UiAnimator::FreeSpin);
});

}  // namespace tessarine
