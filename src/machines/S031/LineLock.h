#pragma once
#include "engine/Animation.h"
#include "engine/Draw.h"

namespace tessarine {

// Bars a row of the nest until so many eggs have been counted. What lands there meanwhile waits.
class LineLock : public engine::Component {
 public:
  void Init();
  int SetText(int eggs);  // counted so far; returns those that it lets go as it opens

  int OpenCount = 0;
  int SaveSymbol = 0;  // eggs that wait
  engine::Ref<engine::Animator> ani, textani;
  engine::Ref<engine::Text> numText;      // eggs still needed
  engine::Ref<engine::Object> Egg, Eggs;  // beside it: one, or several

 private:
  int oldnum_ = 0;
};

}  // namespace tessarine
