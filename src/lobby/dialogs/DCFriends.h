#pragma once
#include "lobby/SocialManager.h"
#include "shell/DialogContent.h"

namespace tessarine {

// All friends who play, as cards.
class DCFriends : public DialogContent {
 public:
  void OnCreate() override;
  void OnInviteFriends();
  static void AddFriends(engine::Object& card, const SocialManager::Friend& someone);

  engine::Ref<engine::Object> card;  // template
};

}  // namespace tessarine
