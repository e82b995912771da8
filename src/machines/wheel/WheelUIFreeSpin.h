#pragma once
#include <vector>

#include "engine/Animation.h"
#include "engine/Draw.h"

namespace tessarine {

// The panel that counts the free spins. Most of its states pass by themselves.
class WheelUIFreeSpin : public engine::Component {
 public:
  enum class State { Start, Normal, Line, Win, FreeSpinWin, LastWin, End };

  void step() override;
  void Show(State state);
  void SetFreeGamesCount(int count);

  std::vector<engine::Ref<engine::Image>> arrNumberSprRen;  // two digits
  std::vector<engine::Picture> arrNumberSprites;            // 0 to 9
  engine::Ref<engine::Animator> animator;
  State state = State::Normal;
  float timer = 0;
};

}  // namespace tessarine
