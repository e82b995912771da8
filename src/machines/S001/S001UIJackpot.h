#pragma once
#include <cstdint>
#include <vector>

#include "engine/Scene.h"

namespace tessarine {

class UIScrollNumber;

// A jackpot meter whose characters roll.
class S001UIJackpot : public engine::Component {
 public:
  void SetNumber(std::uint64_t num);

  std::vector<engine::Ref<UIScrollNumber>> arrUINumber;  // from the right
};

}  // namespace tessarine
