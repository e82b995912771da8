#pragma once
#include "engine/Callback.h"
#include "engine/Scene.h"

namespace tessarine {

// A dialog of the social network lies over the game, which waits for its answer. None may ever come: then
// the game goes on, once the player has been back for a while.
class SocialDialog : public engine::Component {
 public:
  static constexpr float patience = 10;  // seconds, with the game in front

  static engine::Ref<SocialDialog> open(engine::Callback<> silent);
  static void Drop();  // nobody waits for any of them any more

  bool answered();  // ends it; false when the game has gone on without

  void step() override;
  void focused(bool focus) override;

 private:
  engine::Callback<> silent_;
  float time_ = 0;
  bool isAway_ = false, isAwaited_ = true;
};

}  // namespace tessarine
