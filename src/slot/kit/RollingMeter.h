#pragma once
#include <cstdint>
#include <vector>

#include "engine/Scene.h"

namespace tessarine {

class UIScrollNumber;

// A jackpot meter whose characters roll.
class RollingMeter : public engine::Component {
 public:
  void SetNumber(std::uint64_t num);

  // What the bet in force may win: one meter for each of the machine's jackpots.
  static void showJackpots(const std::vector<engine::Ref<RollingMeter>>& meters);

  std::vector<engine::Ref<UIScrollNumber>> arrUINumber;  // from the right
};

}  // namespace tessarine
