#pragma once
#include <vector>

#include "engine/Draw.h"
#include "engine/Sound.h"

namespace tessarine {

// A small scene that shows what the engine does, without servers: reels that spin and stop, a win that
// is counted up, a popup, coins, a list and music. Robot scripts open it with "scene demo/demo".
class Demo : public engine::Component {
 public:
  void started() override;
  void Spin();

  std::vector<engine::Ref<engine::Object>> strips;  // each ends with the symbols it begins with
  float cell = 120;                                 // height of a symbol
  int symbols = 8;                                  // on a strip, without those that come again
  engine::Ref<engine::Text> credits, amount;
  engine::Ref<engine::Object> win;  // the popup

 private:
  engine::Routine round();
  engine::Routine turn(engine::Ref<engine::Object> strip, float duration);
  engine::Routine count(int from, int to);
  void sound(const char* name);

  engine::SoundChannel music_, effect_;
  engine::RoutineHandle round_;
  int balance_ = 10'000;
};

}  // namespace tessarine
