#include "poker/PokerTotal.h"

#include "engine/Class.h"

namespace tessarine {

static const engine::Class<PokerTotal> declared("PokerTotal", [](auto& c) {
  c.field("m_oTotalWinText", &PokerTotal::m_oTotalWinText);
  c.field("m_aniNormal2xBoosterMultiply", &PokerTotal::m_aniNormal2xBoosterMultiply);
});

}  // namespace tessarine
