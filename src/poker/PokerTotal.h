#pragma once
#include "engine/Animation.h"
#include "engine/Draw.h"

namespace tessarine {

// "Total Win", as the hands of a draw add up.
class PokerTotal : public engine::Component {
 public:
  engine::Ref<engine::Text> m_oTotalWinText;
  engine::Ref<engine::Animator> m_aniNormal2xBoosterMultiply;
};

}  // namespace tessarine
