#pragma once
#include "shell/DialogContent.h"

namespace tessarine {

// Dialogs that show a FriendChoice: friends to invite,
class DCInviteFriends : public DialogContent {};

// friends who may get a gift,
class DCSendGifts : public DCInviteFriends {};

// and all friends, with what a gift brings them.
class DCFriends_1 : public DCInviteFriends {
 public:
  void shown() override;
};

}  // namespace tessarine
