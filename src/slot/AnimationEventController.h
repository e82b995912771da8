#pragma once
#include <string>

#include "engine/Scene.h"

namespace tessarine {

// A named moment of a clip, as the hook-based machines receive it.
struct AnimationEvent {
  std::string action;
  engine::Ref<engine::Object> source;
};

// Passes the events of a template's clips on to the machine that must react. Without such a machine
// nothing happens.
class AnimationEventController : public engine::Component {
 public:
  void SendEvent(const std::string& action);
  void PlaySound(const std::string& name);
  void ShowS011BonusWin();
  void ShowS012BonusWin();
};

}  // namespace tessarine
