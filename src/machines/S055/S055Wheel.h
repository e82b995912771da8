#pragma once
#include <vector>

#include "engine/Animation.h"

namespace tessarine {

// A wheel of six slices that stops on a multiplier, which then comes down to the reels.
class S055Wheel : public engine::Component {
 public:
  void StartWheel(int index);  // of the multiplier, 1 to 6

  engine::Ref<engine::Object> wheel_in, wheel_ing, wheel_end;  // one is to be seen at a time
  std::vector<engine::Ref<engine::Object>> freeSpin_Multi_In;  // by multiplier
  engine::Ref<engine::Object> wheel;                           // turns
  engine::Curve aniCurve;                                      // its speed on the last way
  engine::Ref<engine::Animator> endAnimator;
  engine::Ref<engine::Object> freeSpineBG;
  int multiply = 0;
  int targetNumber = 0;  // the slice to land on

 private:
  void show(const engine::Object* phase);
  engine::Routine play();
  engine::Routine turn();
  void comeDown();
};

}  // namespace tessarine
