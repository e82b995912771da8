#pragma once
#include "engine/Scene.h"

#include "lobby/social/AwaitedFace.h"
#include "lobby/social/FriendChoice.h"

namespace tessarine {

// A row of a FriendChoice. It is a button as a whole; its picture is the friend's face.
class InvitePerson : public engine::Component {
 public:
  void init(FriendChoice& owner, FriendChoice::Friend person);
  void OnToggle();
  void step() override { face.step(); }

 private:
  void ToggleSet();
  void showFace();
  engine::Ref<FriendChoice> dc;
  FriendChoice::Friend fr;
  AwaitedFace face;
};

}  // namespace tessarine
