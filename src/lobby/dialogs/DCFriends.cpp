/*
 * Fills the dialog with a copy of the template card for each friend that SocialManager knows, and
 * passes a wish to invite others on to it. The list is read once, on creation, so later changes to
 * it do not show here.
 */
#include "lobby/dialogs/DCFriends.h"

#include "engine/Class.h"

#include "foundation/Debug.h"
#include "foundation/ProcUtil.h"
#include "lobby/social/Person.h"

namespace tessarine {

void DCFriends::OnCreate() {
  const auto& friends = SocialManager::Instance().Friends;
  // No list at all is not the same as an empty one: "Empty" is then left as it was.
  if (!friends) return;
  for (const auto& someone : *friends) {
    if (someone) AddFriends(*card->copy(find("Scroll View/Content")), *someone);
  }
  find("Empty")->setActive(friends->empty());
}

void DCFriends::AddFriends(engine::Object& card, const SocialManager::Friend& someone) {
  Debug::Log(fmt::format("add friends={},{},{},{},{}", someone.id, someone.name, someone.friendID,
                         someone.chips, someone.vip));
  // The Person is added here, so the template need not carry one.
  card.add<Person>()->fill({.value = someone.chips,
                            .FacebookID = someone.id,
                            .FriendID = someone.friendID,
                            .NickName = someone.name});
}

void DCFriends::OnInviteFriends() {
  ProcUtil::PlayButtonSound();
  SocialManager::Instance().AppRequest({});
}

static const engine::Class<DCFriends, DialogContent> declared("DCFriends", [](auto& c) {
  c.field("friend", &DCFriends::card);
  c.method("OnInviteFriends", &DCFriends::OnInviteFriends);
});

}  // namespace tessarine
