#pragma once
#include <cstdint>
#include <string>

#include "shell/CustomPopup.h"

namespace tessarine {

// Popups that show a FriendChoice: friends to invite,
class InviteFriendsPopup : public CustomPopup {
 public:
  void Init(const engine::Arguments&) override;  // takes none
  void step() override { BackButton(); }
  void OnClickClose();
};

// and friends to send gifts to.
class FriendsPopup : public InviteFriendsPopup {};

}  // namespace tessarine
