#include "shell/PopupClosing.h"

#include "foundation/ProcUtil.h"

namespace tessarine {

void PopupClosing::begin(int choice) {
  if (began_) return;
  began_ = true;
  choice_ = choice;
  ProcUtil::PlayButtonSound();
  ProcUtil::PlayHidePopup();
  if (clips_) clips_->play(clip_);
}

}  // namespace tessarine
