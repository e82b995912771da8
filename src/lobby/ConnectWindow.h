#pragma once
#include "engine/Geometry.h"

#include "shell/CustomPopup.h"
#include "shell/DialogContent.h"

namespace tessarine {

// "ConnectWindow": play as a guest, or sign in with the social network? The device has forgotten its
// account when this opens.
class ConnectWindow : public CustomPopup {
 public:
  void Init(const engine::Arguments& val) override;
  void OnClickGuestButton();
  void OnClickFackbookButton();
  void hidden() override;

 private:
  bool clickCheck = false;
  bool changedBackdrop = false;
  engine::Color tmp;  // the backdrop's colour before
};

// "FacebookAccount": the social account owns another game account; go on with that one?
class FacebookAccount : public CustomPopup {
 public:
  void Init(const engine::Arguments& val) override;
  void OnYes();
  void OnNo();
};

// A dialog with one button that signs in from the lobby.
class DCLogin : public DialogContent {
 public:
  void OnLogin();
};

}  // namespace tessarine
