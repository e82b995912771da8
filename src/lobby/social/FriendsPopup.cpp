/*
 * Closes the popups that hold a FriendChoice, and adds single profile rows made from that list's
 * own row prefab.
 */
#include "lobby/social/FriendsPopup.h"

#include "engine/Class.h"

#include "lobby/dialogs/DCFriends.h"
#include "lobby/social/FriendChoice.h"
#include "shell/GUIManager.h"

namespace tessarine {

void InviteFriendsPopup::Init(const engine::Arguments&) {
  throw std::logic_error(object().name() + " takes no arguments");
}

void InviteFriendsPopup::OnClickClose() {
  // Stays open while a sending is under way: the FriendChoice inside still has to take the answer
  // and open what follows.
  if (!object().getInChildren<FriendChoice>()->clickCheck && accepts()) GUIManager::Instance().HideGUI();
}

void FriendsPopup::AddFriends(const SocialManager::Friend& someone) {
  const auto row = object().getInChildren<FriendChoice>()->friend_prefab->copy(&object());
  DCFriends::AddFriends(*row, someone);
}

static const engine::Class<InviteFriendsPopup, CustomPopup> declaredInvite("InviteFriendsPopup", [](auto& c) {
  c.method("OnClickClose", &InviteFriendsPopup::OnClickClose);
});
static const engine::Class<FriendsPopup, InviteFriendsPopup> declared("FriendsPopup");

}  // namespace tessarine
