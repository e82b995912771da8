#pragma once
#include <array>
#include <map>
#include <string>
#include <vector>

#include "engine/Animation.h"
#include "engine/Draw.h"

namespace tessarine {

struct gamejokboui {
  template <class V>
  void fields(V& v) {
    v("oNumBack", oNumBack)("oTitleBack", oTitleBack)("oWinCountText", oWinCountText);
    v("oTitleText", oTitleText)("oMoneyText", oMoneyText);
  }
  engine::Ref<engine::Object> oNumBack, oTitleBack;
  engine::Ref<engine::Text> oWinCountText, oTitleText, oMoneyText;
};
struct gamejackpotui {
  template <class V>
  void fields(V& v) {
    v("oNumParent", oNumParent)("oWinCountText", oWinCountText)("oAnimation", oAnimation);
    v("oJackpotTitleParent", oJackpotTitleParent)("arrJackpotTitle", arrJackpotTitle);
  }
  engine::Ref<engine::Object> oNumParent;
  engine::Ref<engine::Text> oWinCountText;
  engine::Ref<engine::Animator> oAnimation;
  engine::Ref<engine::Object> oJackpotTitleParent;
  std::vector<engine::Ref<engine::Object>> arrJackpotTitle;  // the common one, then one for each game
};

// What each hand pays, how many made it in this draw, and the jackpot above them.
class PokerPayTable : public engine::Component {
 public:
  std::vector<gamejokboui> m_ListGameJokboUI;
  gamejackpotui m_oJakckptUI;
};

}  // namespace tessarine
