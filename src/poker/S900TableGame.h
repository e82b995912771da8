#pragma once
#include <array>
#include <vector>

#include "engine/Ui.h"

#include "slot/ReelMachine.h"

namespace tessarine {

class PokerPayTable;
class PokerTotal;
class S900UIButton;
class UIUserInfo;
class UIWin;

struct HandsCreatInfo {
  template <class V>
  void fields(V& v) {
    v("iHandsCount", iHandsCount)("iHeight", iHeight);
  }
  int iHandsCount = 0, iHeight = 0;
};

// The table: it turns the player's five cards, lets him hold some, and then shows every hand of the draw.
class S900TableGame : public ReelMachine {
 public:
  enum class ePokerType { JACKSORBETTER, JOKERWILD, DEUCESWILD, DEUCESJOKERWILD };
  enum class States {
    Ready,
    Start,
    Spin,
    Deal,
    DealWait,
    Draw,
    Result,
    ResultWait,
    WinJackpot,
    WinJackpotEnd,
    WinWait,
    Win,
    ReadyPopup = 1000
  };

  void Init(Slot& slot, int index, int payLines) override;
  void Spin() override;
  void step() override;
  void OnDealResponseSuccess();
  void OnDrawResponseSuccess();
  void onClickSkipDraw();
  void OnClickStopButton();
  void ShowHeldInfo(bool shows);
  void SetDirectScrollYPos(float y, float seconds);
  void ChangeHandGroup();  // to the layout for as many hands as are played
  void SetHandsText(int hand);
  void ChangeJokboInfoMoney();
  void ClearMultiNextHands();
  void DealHandClearCheck();
  void requestFailed();  // no answer will come: ready for a deal

  bool m_bMultiPlay = false;           // hands win multipliers for the next deal
  bool m_bNextDealHandsClear = false;  // the hands of the last draw still lie there

  // Set by the template.
  std::vector<engine::Picture> m_arrBackCard, m_arrWildCard;  // by game; by suit
  engine::Picture m_oJokerCard;
  std::vector<engine::Picture> m_arrSpadesCard, m_arrHeartsCard, m_arrDiamondsCard, m_arrClubsCard;
  engine::Ref<engine::Object> m_oCardToHoldInfo;
  std::vector<engine::Ref<engine::Object>> m_arrTitleImg, m_arrBackImg;  // by table; by game
  engine::Ref<engine::ScrollView> m_oScrollRect;
  engine::Ref<S900UIButton> uiButton;
  engine::Ref<UIWin> m_oWinPopup;
  engine::Ref<UIUserInfo> m_oUserInfo;
  engine::Ref<PokerPayTable> payTable;
  engine::Ref<PokerTotal> total;
  engine::Ref<engine::Object> m_o0CardGroup, m_o0CardGroupMulti;    // the player's hand
  engine::Ref<engine::Object> m_o5CardGroup, m_o5CardGroupMulti;    // four small hands
  engine::Ref<engine::Object> m_o10CardGroup, m_o10CardGroupMulti;  // a row of three
  engine::Ref<engine::Object> m_oHands0Group, m_oHands5Group, m_oHands5, m_oHands10, m_oCardContens;
  std::vector<HandsCreatInfo> m_arrHandsCreateInfo;
  engine::Ref<engine::Text> m_oHandsText;
};

}  // namespace tessarine
