/*
 * Runs the way out of a small popup: begin starts the clip or animator state once, and over, asked
 * repeatedly, turns true when seconds_ have passed and the clip has stopped.
 */
#include "shell/PopupClosing.h"

#include "engine/Clock.h"

#include "foundation/ProcUtil.h"

namespace tessarine {

void PopupClosing::begin(int choice) {
  if (began_) return;
  began_ = true;
  time_ = engine::Clock::now();
  choice_ = choice;
  ProcUtil::PlayHidePopup();
  if (clips_) clips_->play(name_);
  if (animator_) animator_->play(name_);
}

void PopupClosing::press(int choice) {
  if (!began_) ProcUtil::PlayButtonSound();
  begin(choice);
}

bool PopupClosing::over() const {
  // With a clip seconds_ is 0, so the clip alone decides; with an animator the seconds do.
  return began_ && engine::Clock::now() - time_ >= seconds_ && !(clips_ && clips_->playing(name_));
}

}  // namespace tessarine
