#pragma once
#include "engine/Animation.h"
#include "engine/Static.h"

namespace tessarine {

// How most small popups go: a closing clip, or a state of their animator for so many seconds, and then
// they are done.
class PopupClosing {
 public:
  PopupClosing() = default;
  explicit PopupClosing(engine::Ref<engine::ClipPlayer> clips, const char* clip = "WelcomeBonus_Out")
      : clips_(std::move(clips)), name_(clip) {}
  PopupClosing(engine::Ref<engine::Animator> animator, const char* state, float seconds = 0.35f)
      : animator_(std::move(animator)), name_(state), seconds_(seconds) {}
  void begin(int choice = 0);  // a second call is ignored
  void press(int choice = 0);  // the same, with the sound of a button
  bool began() const { return began_; }
  bool over() const;
  int choice() const { return choice_; }

 private:
  engine::Ref<engine::ClipPlayer> clips_;
  engine::Ref<engine::Animator> animator_;
  const char* name_ = "";
  float seconds_ = 0;
  bool began_ = false;
  double time_ = 0;  // when
  int choice_ = 0;
};

}  // namespace tessarine
