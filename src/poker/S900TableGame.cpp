#include "poker/S900TableGame.h"

#include "engine/Class.h"

#include "poker/PokerPayTable.h"
#include "poker/PokerTotal.h"
#include "poker/S900UIButton.h"
#include "slot/UIUserInfo.h"
#include "slot/UIWin.h"

namespace tessarine {

void S900TableGame::Init(Slot&, int, int) {}
void S900TableGame::Spin() {}
void S900TableGame::step() {}
void S900TableGame::OnDealResponseSuccess() {}
void S900TableGame::OnDrawResponseSuccess() {}
void S900TableGame::onClickSkipDraw() {}
void S900TableGame::OnClickStopButton() {}
void S900TableGame::ShowHeldInfo(bool) {}
void S900TableGame::SetDirectScrollYPos(float, float) {}
void S900TableGame::ChangeHandGroup() {}
void S900TableGame::SetHandsText(int) {}
void S900TableGame::ChangeJokboInfoMoney() {}
void S900TableGame::ClearMultiNextHands() {}
void S900TableGame::DealHandClearCheck() {}
void S900TableGame::requestFailed() {}

static const engine::Class<S900TableGame, ReelMachine> declared("S900TableGame", [](auto& c) {
  c.field("m_arrBackCard", &S900TableGame::m_arrBackCard);
  c.field("m_oJokerCard", &S900TableGame::m_oJokerCard);
  c.field("m_arrWildCard", &S900TableGame::m_arrWildCard);
  c.field("m_arrSpadesCard", &S900TableGame::m_arrSpadesCard);
  c.field("m_arrHeartsCard", &S900TableGame::m_arrHeartsCard);
  c.field("m_arrDiamondsCard", &S900TableGame::m_arrDiamondsCard);
  c.field("m_arrClubsCard", &S900TableGame::m_arrClubsCard);
  c.field("m_oCardToHoldInfo", &S900TableGame::m_oCardToHoldInfo);
  c.field("m_arrTitleImg", &S900TableGame::m_arrTitleImg);
  c.field("m_arrBackImg", &S900TableGame::m_arrBackImg);
  c.field("m_oScrollRect", &S900TableGame::m_oScrollRect);
  c.field("uiButton", &S900TableGame::uiButton);
  c.field("m_oWinPopup", &S900TableGame::m_oWinPopup);
  c.field("m_oUserInfo", &S900TableGame::m_oUserInfo);
  c.field("payTable", &S900TableGame::payTable);
  c.field("total", &S900TableGame::total);
  c.field("m_o0CardGroup", &S900TableGame::m_o0CardGroup);
  c.field("m_o0CardGroupMulti", &S900TableGame::m_o0CardGroupMulti);
  c.field("m_o5CardGroup", &S900TableGame::m_o5CardGroup);
  c.field("m_o5CardGroupMulti", &S900TableGame::m_o5CardGroupMulti);
  c.field("m_o10CardGroup", &S900TableGame::m_o10CardGroup);
  c.field("m_o10CardGroupMulti", &S900TableGame::m_o10CardGroupMulti);
  c.field("m_oHands0Group", &S900TableGame::m_oHands0Group);
  c.field("m_oHands5Group", &S900TableGame::m_oHands5Group);
  c.field("m_oHands5", &S900TableGame::m_oHands5);
  c.field("m_oHands10", &S900TableGame::m_oHands10);
  c.field("m_oCardContens", &S900TableGame::m_oCardContens);
  c.field("m_arrHandsCreateInfo", &S900TableGame::m_arrHandsCreateInfo);
  c.field("m_oHandsText", &S900TableGame::m_oHandsText);
});

}  // namespace tessarine
