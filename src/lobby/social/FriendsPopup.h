#pragma once
#include "lobby/SocialManager.h"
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
class FriendsPopup : public InviteFriendsPopup {
 public:
  void AddFriends(const SocialManager::Friend& someone);  // a row that leads to his profile
};

}  // namespace tessarine
