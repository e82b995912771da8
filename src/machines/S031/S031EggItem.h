#pragma once
#include <vector>

#include "engine/Animation.h"

#include "slot/Symbol.h"

namespace tessarine {

class S031EggLabel;

// An egg that lies in the nest: it rocks as it comes, cracks, and lets its dragon out.
class S031EggItem : public engine::Component {
 public:
  void SetBonusVlaue(int value, int color);
  void ChangeState(Symbol::States state);

  std::vector<engine::Ref<engine::Animator>> arrSymbol;  // an egg of each colour
  engine::Ref<S031EggLabel> label;
  int bonusIndex = 0;  // its colour
};

}  // namespace tessarine
