#pragma once
#include <cstdint>

#include "engine/Animation.h"
#include "engine/Draw.h"

#include "slot/kit/CountUp.h"

namespace tessarine {

// "Total Win", as the hands of a draw add up.
class PokerTotal : public engine::Component {
 public:
  void hide();
  void clear();                   // for a new draw
  void add(std::uint64_t coins);  // with a quick count
  void finish();                  // no count: all of it
  void UpdateWinResult();         // once the draw has been shown; a booster doubles it
  std::uint64_t coins() const { return m_ulWinAccMoney; }

  engine::Ref<engine::Text> m_oTotalWinText;
  engine::Ref<engine::Animator> m_aniNormal2xBoosterMultiply;  // may be none

 private:
  void write(std::uint64_t coins);

  std::uint64_t m_ulWinAccMoney = 0, m_ulWinAccMoneyOld = 0;  // the total, and the one shown
  CountUp count_{*this};
};

}  // namespace tessarine
