#pragma once
#include "lobby/SocialManager.h"
#include "shell/DialogContent.h"

namespace tessarine {

// All friends who play, as cards.
class DCFriends : public DialogContent {
 public:
  void OnCreate() override;
  void OnInviteFriends();

  engine::Ref<engine::Object> card;  // template

 private:
  void AddFriends(const SocialManager::Friend& someone);
};

}  // namespace tessarine
