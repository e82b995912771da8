#pragma once
#include "engine/Callback.h"
#include "engine/Scene.h"

namespace tessarine {

// Darkens the whole screen for a moment; the callback runs where it is darkest.
class UIFadeInOut : public engine::Component {
 public:
  void FadeInOut(engine::Callback<> action);
  void step() override;

  engine::Callback<> callback;
  float timer = 0;
  bool isRunCallBack = false;
  bool isStartFadeInOut = false;
};

}  // namespace tessarine
