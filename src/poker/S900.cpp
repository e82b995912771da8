/*
 * Runs a video poker table from its buttons: a deal, the choice of cards to hold, then a draw.
 * Both requests go out through ask(), and their answers are handed to the table game, which shows
 * the cards. m_bDrawClickLock is set while a draw is awaited; it blocks a second one and tells a
 * retry which of the two requests had failed. A new bet or number of hands is passed on to the
 * table, which then clears what the last draw left there.
 */
#include "poker/S900.h"

#include <algorithm>
#include <array>

#include "engine/Class.h"
#include "engine/Clock.h"

#include "foundation/Config.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/SoundManager.h"
#include "poker/PokerMessages.h"
#include "poker/S900TableGame.h"
#include "poker/S900UINumber.h"
#include "poker/console/AdminManager.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "shell/Tween.h"
#include "slot/ModeSlot.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"
#include "slot/UIInformation.h"
#include "slot/UISingleJackpot.h"

namespace tessarine {
namespace {

constexpr std::array<int, 5> m_ListHandsCount{5, 10, 20, 50, 100};

}  // namespace

const RoundData& S900::data() {
  static const RoundData data = [] {
    RoundData round;
    round.code = "S900";
    round.states = RoundData::States::of<States>();
    round.soundAlike("se_button");
    return round;
  }();
  return data;
}

void S900::created() {
  PanelSlot::created();
  uiNumber = m_o900BettingInfo;
  // Undone by Restore2xBoosterValue() in destroyed(), so the two calls must stay a pair.
  myInfo().Block2xBoosterValue();
  if (Config::Inside_Server()) AdminManager::init();
  m_oCheatBtn->setActive(Config::Inside_Server());
}

void S900::destroyed() {
  PanelSlot::destroyed();
  myInfo().Restore2xBoosterValue();
  AdminManager::HideCheatPopup();
}

void S900::step() {
  if (EqualsState(States::Init)) {
    ChangeState(States::Spin);  // once, also when it fails
    Init();
  }
  // The guide appears in the one frame that takes the time to 0 or below. After that this line
  // returns, as it also does once a press of the deal button has set the time to 0.
  if (untilGuide_ <= 0) return;
  untilGuide_ -= engine::Clock::delta();
  if (untilGuide_ > 0) return;
  m_oStartGuide->setActive(true);
  m_oStartGuide->play("Hit_The_Deal_Intro");
}

void S900::Init() {
  stopMusic();
  playMusic({"01_BGM_MAIN_POKER.ogg", 0.6f});
  slotInfo().Init(reelSets, payLines, true);
  m_oTableGame->Init(*this, 0, payLines);
  uiNumber->ClassicSet();
  m_oStartGuide->setActive(false);
  showBoard();
  // Comes after the table's Init, which spawns the hands that this shows or hides. The position
  // starts at 1, so a table opens with 10 hands.
  SetHandsText(m_ListHandsCount[m_iHandsSelectPos]);
  initMeters();
}

void S900::showBoard() {
  const cJackpotInfoBoard& board = m_oJackpotInfoPopup;
  board.oMain->setActive(false);
  // Tables four apart share a game: 903 and 907 both give 2, which shows the same content as 1.
  const int game = (myInfo().SlotIndex - 901) % 4;
  board.oNumb1->setActive(game == 0);
  board.oNumb2->setActive(game == 1 || game == 2);
  board.oNumb3->setActive(game == 3);
}

// ---- bets and hands ----

void S900::ChangeBetting(int index) {
  PanelSlot::ChangeBetting(index);
  m_oTableGame->ChangeJokboInfoMoney();
  tableChanged();
}

void S900::tableChanged() {
  if (m_oTableGame->m_bMultiPlay) m_oTableGame->ClearMultiNextHands();
  if (m_oTableGame->m_bNextDealHandsClear) m_oTableGame->DealHandClearCheck();
}

// The arrow keys come here too, whatever the buttons look like. A multiplier belongs to the bet that won it.
bool S900::mayBet() const {
  return slotInfo().IsStartSpin && !ApplicationManager::Instance().IsMultiplyLock;
}

void S900::OnClickBetUpButton() {
  if (mayBet()) PanelSlot::OnClickBetUpButton();
}

void S900::OnClickBetDownButton() {
  if (mayBet()) PanelSlot::OnClickBetDownButton();
}

void S900::changeHands(int step) {
  const int choices = static_cast<int>(m_ListHandsCount.size());
  // Adding the number of choices keeps the remainder from going negative: from position 0 a step
  // of -1 gives (0 - 1 + 5) % 5 = 4, so 5 hands are followed by 100.
  m_iHandsSelectPos = (m_iHandsSelectPos + step + choices) % choices;
  SetHandsText(m_ListHandsCount[m_iHandsSelectPos]);
  tableChanged();
  playSound("05_S1_BUTTON_POKER.ogg");
}

void S900::SetHandsText(int hands) {
  m_o900BettingInfo->SetHandsValue(hands);
  uiNumber->UpdateBet();
  // The table takes the number from slotInfo().Hands, not from this argument. The next line shows
  // how far the first page reaches, such as 10 / 50.
  m_oTableGame->ChangeHandGroup();
  m_oTableGame->SetHandsText(std::min(hands, 10));
}

// ---- the deal ----

void S900::OnClickSpinButton() {
  untilGuide_ = 0;
  // The flag is used up by the first press even if the guide has not appeared, so the outro plays
  // once at the most. It comes before the checks below and plays also when no deal follows.
  if (std::exchange(m_bStartGuideOnce, false) && m_oStartGuide->object().active()) {
    m_oStartGuide->play("Hit_The_Deal_Outro");
  }
  playSound("02_S1_DEAL_POKER.ogg");
  HideLevelPopup();
  if (ModeSlot::Instance()->IsExitGameStart() || ProcUtil::ImpossibleSpin() || isWin) return;
  m_oTableGame->ShowHeldInfo(false);
  if (!coversBet()) {
    sound(Press::Spin);
    GUIManager::Instance().ShowNoCredit();
    return;
  }
  if (!slotInfo().IsStartSpin) return;
  sound(Press::Spin);
  startDeal();
  ask(*this, Ask::Deal, {this, &S900::OnSpinResponseSuccess}, {this, &S900::OnSpinResponseError});
}

// Shared by the first try and by a retry of the deal. It sends nothing itself; it resets the
// round's payout, puts the table into its starting state and brings the hands back to the top.
void S900::startDeal() {
  uiButton->ChangeState(UIButton::State::Start);
  slotInfo().InitSpin();
  uiNumber->UpdateBettingCredits();
  slotInfo().WinTotalPayout = 0;
  m_oTableGame->Spin();
  m_oTableGame->SetDirectScrollYPos(0, 0.1f);
}

void S900::OnSpinResponseSuccess(IWebResponse&) {
  needHands();
  m_oTableGame->OnDealResponseSuccess();
  slotInfo().IsPressedStopButton = false;
  UISingleJackpot& meter = *meters.front();
  const std::uint64_t jackpot = slotInfo().GetTotalJackpot(0);
  // The server's amount is compared with the one the meter holds: with 5000 on the meter, an
  // answer of 1000 takes the first branch and 5010 the second.
  if (jackpot < meter.jackpot) {  // it has been won
    meter.ChangeJackpot(jackpot);
  } else {
    meter.Show(jackpot, false);
  }
}

// ---- the draw ----

void S900::OnClickDrawButton() {
  if (m_bDrawClickLock || ModeSlot::Instance()->IsExitGameStart()) return;
  // Without a network the hand stays, and can be drawn later.
  if (ApplicationManager::Instance().isOnLine && ProcUtil::IsDisConnectPopup()) return;
  // Each draw can be skipped once; OnClickSkipButton() takes this lock at its first press.
  m_bSkipClickLock = false;
  playSound("02_S1_DEAL_POKER.ogg");
  m_oTableGame->ShowHeldInfo(false);
  m_bDrawClickLock = true;
  ask(*this, Ask::Draw, {this, &S900::OnDrawResponseSuccess}, {this, &S900::OnDrawResponseError});
}

void S900::OnDrawResponseSuccess(IWebResponse&) {
  needHands();
  m_oTableGame->OnDrawResponseSuccess();
  slotInfo().IsPressedStopButton = false;
  m_bDrawClickLock = false;
}

void S900::OnDrawResponseError(ResponseType type) {
  // For a retry the lock must stay on, as spinAgain() reads it to tell a draw from a deal. It is
  // therefore set before the common error handling runs.
  m_bDrawClickLock = type == ResponseType::Retry;
  OnSpinResponseError(type);
}

void S900::OnClickSkipButton() {
  if (std::exchange(m_bSkipClickLock, true)) return;
  uiButton->ChangeState(UIButton::State::AutoPlay);
  m_oTableGame->onClickSkipDraw();
  playSound("02_S1_DEAL_POKER.ogg");
}

void S900::stopReels() {
  m_oTableGame->OnClickStopButton();
}

// ---- a request that has failed ----

void S900::failReels() {
  m_oTableGame->requestFailed();
}

// The deal may have brought a level-up.
void S900::spinFailed() {
  ModeSlot::ProcReadyPopup();
}

void S900::spinAgain() {
  if (!m_bDrawClickLock) {
    startDeal();
    return;
  }
  // A repeated draw must not call startDeal(), which would reset the payout and restart the table.
  // The dealt hand stays, and the button passes through Start to Spin, the state in which
  // showDeal() leaves it.
  slotInfo().IsStartSpin = false;
  uiButton->ChangeState(UIButton::State::Start);
  uiButton->ChangeState(UIButton::State::Spin);
}

// ---- other buttons ----

void S900::OnClickJackpotInfoButton() {
  engine::Object& board = *m_oJackpotInfoPopup.oMain;
  board.setActive(!board.active());
  playSound("05_S1_BUTTON_POKER.ogg");
}

void S900::OnClickCheatShow() {
  if (AdminManager::IsCheatPopup()) {
    AdminManager::HideCheatPopup();
  } else {
    AdminManager::ShowCheatPopup();
  }
}

void S900::OnWinPopupButton() {
  after(object(), 0.1f, {this, [this] { uiNumber->UpdateWinCredits("se_wincount"); }});
  ChangeState(States::ReadyPopup);
}

// Two of the strings differ from their members: m_o900BettingButton stands for uiButton and
// m_oJackpotText for meters, both inherited from PanelSlot.
static const engine::Class<S900, PanelSlot> declared("S900", [](auto& c) {
  c.field("m_oTableGame", &S900::m_oTableGame);
  c.field("m_o900BettingInfo", &S900::m_o900BettingInfo);
  c.field("m_o900BettingButton", &S900::uiButton);
  c.field("m_oJackpotText", &S900::meters);
  c.field("m_o900Information", &S900::uiInformation);
  c.field("m_oStartGuide", &S900::m_oStartGuide);
  c.field("m_oJackpotInfoPopup", &S900::m_oJackpotInfoPopup);
  c.field("m_oCheatBtn", &S900::m_oCheatBtn);
  c.method("OnClickDrawButton", &S900::OnClickDrawButton);
  c.method("OnClickSkipButton", &S900::OnClickSkipButton);
  c.method("OnClickHandsUpButton", &S900::OnClickHandsUpButton);
  c.method("OnClickHandsDownButton", &S900::OnClickHandsDownButton);
  c.method("OnClickJackpotInfoButton", &S900::OnClickJackpotInfoButton);
  c.method("OnClickCheatShow", &S900::OnClickCheatShow);
  c.method("OnWinPopupButton", &S900::OnWinPopupButton);
});

}  // namespace tessarine
