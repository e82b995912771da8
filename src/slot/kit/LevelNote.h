#pragma once
#include "engine/Draw.h"

namespace tessarine {

// Which level a bet asks for, shown for two seconds.
class LevelNote : public engine::Component {
 public:
  void step() override;
  void Show(int level);
  void Hide() { setActive(false); }

  engine::Ref<engine::Text> levelText;

 private:
  float left_ = 0;  // seconds
};

}  // namespace tessarine
