/*
 * Hangs a waiting component on SocialManager's object, which calls silent once if no answer comes
 * in time.
 */
#include "lobby/SocialDialog.h"

#include "engine/Class.h"
#include "engine/Clock.h"

#include "foundation/Debug.h"
#include "lobby/SocialManager.h"

namespace tessarine {

engine::Ref<SocialDialog> SocialDialog::open(engine::Callback<> silent) {
  const auto dialog = SocialManager::Instance().object().add<SocialDialog>();
  dialog->silent_ = std::move(silent);
  return dialog;
}

void SocialDialog::Drop() {
  while (const auto dialog = SocialManager::Instance().get<SocialDialog>()) dialog->destroy();
}

bool SocialDialog::answered() {
  destroy();
  // Only the first answer before the timeout gets true.
  return std::exchange(isAwaited_, false);
}

void SocialDialog::step() {
  if (!isAwaited_ || isAway_) return;
  time_ += engine::Clock::realDelta();
  if (time_ < patience) return;
  isAwaited_ = false;
  Debug::Log("SocialDialog - no answer");
  silent_();
}

void SocialDialog::focused(bool focus) {
  isAway_ = !focus;
  // Leaving and coming back both restart the wait, so the full ten seconds count from the return.
  time_ = 0;
}

static const engine::Class<SocialDialog> declared("SocialDialog");

}  // namespace tessarine
