#pragma once
#include "engine/Animation.h"
#include "engine/Static.h"

namespace tessarine {

// How most small popups go: the button's sound, their closing clip, and then they are done.
class PopupClosing {
 public:
  PopupClosing() = default;
  explicit PopupClosing(engine::Ref<engine::ClipPlayer> clips, const char* clip = "WelcomeBonus_Out")
      : clips_(std::move(clips)), clip_(clip) {}
  void begin(int choice = 0);  // a second press is ignored
  bool began() const { return began_; }
  bool over() const { return began_ && !(clips_ && clips_->playing(clip_)); }
  int choice() const { return choice_; }

 private:
  engine::Ref<engine::ClipPlayer> clips_;
  const char* clip_ = "";
  bool began_ = false;
  int choice_ = 0;
};

}  // namespace tessarine
