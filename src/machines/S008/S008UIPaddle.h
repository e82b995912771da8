#pragma once
#include <cstdint>

#include "engine/Draw.h"

namespace tessarine {

// What a row of the board pays; grey once it has.
class S008UIPaddle : public engine::Component {
 public:
  void created() override { originColor = uiText->color; }
  void SetNumber(std::uint64_t coins);
  void SwabGray();
  void SwabOriginColor();

  engine::Ref<engine::Text> uiText;
  engine::Color originColor;
};

}  // namespace tessarine
