#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "engine/Animation.h"
#include "engine/Draw.h"

namespace tessarine {

struct RecvHandInfo;

struct gamejokboui {
  template <class V>
  void fields(V& v) {
    v("oNumBack", oNumBack)("oTitleBack", oTitleBack)("oWinCountText", oWinCountText);
    v("oTitleText", oTitleText)("oMoneyText", oMoneyText);
  }
  engine::Ref<engine::Object> oNumBack, oTitleBack;
  engine::Ref<engine::Text> oWinCountText, oTitleText, oMoneyText;
  int count = 0;  // hands of this draw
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
  int count = 0;
};

// What each hand pays, how many made it in this draw, and the jackpot above them.
class PokerPayTable : public engine::Component {
 public:
  struct info_gamejokbo {
    std::string strTitle;
    double dDividend = 0;  // times the bet
  };

  void Init(int game);  // for the open machine
  void step() override;
  void JokboUIClear();               // for the next draw
  void ChangeJokboInfoMoney();       // the bet has changed
  void SetJokboUI(int iJokboIndex);  // one more hand of this row; -1 is the jackpot
  std::string title(const RecvHandInfo& hand) const;
  std::string pay(const RecvHandInfo& hand, bool hasMultipliers) const;

  std::vector<gamejokboui> m_ListGameJokboUI;
  gamejackpotui m_oJakckptUI;

 private:
  void ReadGameJokboJson();
  const info_gamejokbo* find(int id) const;
  void writePay(std::size_t row);
  void SetJackpotUI();

  std::map<int, info_gamejokbo> m_dicJokboInfo;  // by ranking: 1 the jackpot, 2 the first row
  engine::Ref<engine::Object> shownTitle_, otherTitle_;
  float timer_ = 0;
};

}  // namespace tessarine
