#pragma once
#include <array>

#include "engine/Ui.h"

#include "shell/DialogContent.h"

namespace tessarine {

// The game's options: what the device keeps, the player's account, and ways to us. In house also the
// server that the game talks to.
class DCSetting : public DialogContent {
 public:
  enum Index { Music, Effects, Notifications, Server, Touch };

  static bool IsMusic();
  static void IsMusic(bool on);
  static bool IsSFX();
  static void IsSFX(bool on);
  static bool IsNotify();  // what the push service says
  static void IsNotify(bool on);
  static bool IsTouch();
  static void IsTouch(bool on);

  void SetValue(int index);
  void TypeSetting(int number);
  void OnReview();
  void OnFAQ();
  void OnSendMail();
  void OnPrivacyPolicy();
  void OnTermsofUse();

  void started() override;
  void OnRemove() override;

  std::array<engine::Ref<engine::Toggle>, 5> button;
  std::array<engine::Ref<engine::Object>, 5> text;  // shown while the switch is on
  bool init = true;                                 // the switches are being set: no change of the player's

 private:
  void showServer();
};

}  // namespace tessarine
