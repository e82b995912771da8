#pragma once
#include "engine/Scene.h"

namespace tessarine {

// A small banner that slides in when the player's new level unlocks a bet of this machine.
class UILevelUpInfo : public engine::Component {
 public:
  bool Check() const;
  void Play();
  void Set() { PositionSet(); }
  void PositionSet();
  void PlayEnd();
  void ResolutionSet();

  bool Resolution720x1280 = true;
};

}  // namespace tessarine
