#pragma once
#include <array>
#include <vector>

#include "engine/Ui.h"

#include "poker/PokerHand.h"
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
  void OnClickSpinButton() { Spin(); }
  void OnDealResponseSuccess();
  void OnDrawResponseSuccess();
  void onClickSkipDraw();    // no more waits, not even the one that runs
  void SkipFinishPageSet();  // the same, from the first hand on
  void OnClickStopButton() { isForcedStopReels = true; }
  void SetHeldHand(int iIndex);  // holds one of the player's cards, or lets go of it
  void OnClickHand0(int iIndex) { SetHeldHand(iIndex); }
  void ShowHeldInfo(bool shows);
  void SetDirectScrollYPos(float y, float seconds);
  void ChangeHandGroup();  // to the layout for as many hands as are played
  void SetHandsText(int hand);
  void ChangeJokboInfoMoney();
  void ClearMultiNextHands();
  void DealHandClearCheck();
  void requestFailed();  // ready for a deal; an answer that comes all the same goes on with the round
  engine::Picture GetCardIndexToSprite(int iCardNum) const;  // none for a code that doesn't exist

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

 private:
  void InitHandGroupLink();
  PokerHand& hand(int index);  // in the layout for so many; 0 is the player's
  void takeHands();            // of the answer that has come
  void showWin(int index, const RecvHandInfo& result);

  engine::Routine showDeal();
  engine::Routine showDraw();
  engine::Routine endRound();
  engine::Routine PageScroll(int i);
  engine::Routine pause(float seconds);  // left out after a skip
  bool turnLooseCards();

  void keepMultipliers();
  void MoveMultiNextHands();  // those that wait come into force

  ePokerType m_ePokerType = ePokerType::JACKSORBETTER;
  PokerHand player_;
  std::vector<PokerHand> small_, large_;  // the others, when five are played and when more are
  std::vector<RecvHandInfo> hands_;       // of the last answer; no more than are played
  std::array<int, 100> m_iNM{};           // multipliers that wait for the next deal, by hand
  bool m_bDealCardClickEnable = false;
  bool m_bDrawAniPass = false;  // the player has skipped
  engine::RoutineHandle draw_;
};

}  // namespace tessarine
