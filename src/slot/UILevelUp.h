#pragma once
#include <cstdint>

#include "engine/Animation.h"
#include "engine/Draw.h"

namespace tessarine {

// The banner that celebrates a level with its coins.
class UILevelUp : public engine::Component {
 public:
  void created() override;
  void Set(std::uint64_t bonusChip);

  engine::Ref<engine::Text> textBonusChip;
  engine::Ref<engine::Animator> animator;
};

}  // namespace tessarine
