#include "machines/S054/S054.h"

#include "engine/Class.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "machines/S054/S054Animator.h"
#include "machines/S054/S054ReelMachine.h"
#include "machines/S054/S054UIInformation.h"
#include "machines/S054/S054UIPaytable.h"
#include "shell/GUIManager.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UINormalWin.h"
#include "slot/UIWideButton.h"

namespace tessarine {

const RoundData& S054::data() {
  static const RoundData data = [] {
    RoundData round;
    round.code = "S054";
    round.pressLog = "S054 Slot";
    round.holdLog = "S054SlotMachines";
    round.states = RoundData::States::of<States>();
    round.normalSymbols = 11;
    round.specialSymbols = {SymbolType::Wild, SymbolType::Free};
    round.spin = Ask::SpinEx;
    round.freeSpin = Ask::FreeSpinEx;
    round.soundAlike("se_button");
    round.start.clear();
    round.creditsDelay = 0.1f;
    round.creditsSound = "01_COIN_LOOP_VURADOZUR.ogg";
    round.afterFreeGames = round.afterNothing = {};
    return round;
  }();
  return data;
}

// ---- its start ----

void S054::created() {
  KitSlot::created();
  IsWideSlot = true;
}

// The bars lie along the edges of a phone that is held sideways.
void S054::Init() {
  KitSlot::Init();
  constexpr float edge = engine::Canvas::size.x / 2;
  ui_Top->setY(edge - 36);
  ui_bottom->setY(49 - edge);
  object().setAngle(-90);
  reels().uiInformation->Win();
  reels().uiInformation->SetWinValue(0);
  Intro();
}

void S054::startMusic() {
  stopMusic();
  playSound("01_BGM_INTRO_VURADOZUR.ogg");
}

void S054::Intro() {
  isIntro = true;
  slotInfo().IsStartSpin = false;
  reels().IntroSpin();
  ChangeState(States::Intro);
}

void S054::play() {
  switch (GetState().as<States>()) {
    case States::Intro:
      if (WaitForSeconds(5)) ChangeState(States::Spin);
      break;
    case States::FreeGamesResult:  // a clip leads on from their total
      ChangeState(States::None);
      playSound("01_BGM_INTRO_VURADOZUR.ogg");
      reels().uiAnimator->FreeGameEndPopup();
      break;
    default:
      KitSlot::play();
  }
}

// ---- a spin ----

// An extra spin asks as its game does, and comes whatever is left to pay it with.
Turn S054::turn() const {
  Turn next = KitSlot::turn();
  if (reels().isExtraSpinDue()) next.needsBet = next.isFreeGame = false;
  return next;
}

void S054::landAnswer() {
  if (played().isFreeGame) reels().uiInformation->SetFreeGameCount(slotInfo().FreeGamesCount);
  KitSlot::landAnswer();
}

// An extra spin whose answer can't be read has been played: it brought nothing.
void S054::OnSpinResponseError(ResponseType type) {
  KitSlot::OnSpinResponseError(type);
  if (!isUnread() || !reels().isReSpinStart) return;
  slotInfo().IsResponseError = false;
  reels().loseExtraSpin();
}

// One that is still due keeps the bet that has won it.
void S054::spinFailed() {
  KitSlot::spinFailed();
  if (reels().isExtraSpinDue()) uiButton->ActivateInfoButtons(false);
}

void S054::showCelebration() {
  reels().PaylineReset();
}

// ---- free games ----

bool S054::isRunOver() const {
  return KitSlot::isRunOver() && !reels().isExtraSpinDue();
}

void S054::showTotal() {
  reels().finishFreeGames();
}

void S054::OnFreeWinPopupButton() {
  reels().ChangeAllSymbolState(Symbol::States::Base);
  KitSlot::OnFreeWinPopupButton();
}

void S054::OnFinishFreeGames(bool isWin) {
  reels().uiInformation->HideFreeGame();
  KitSlot::OnFinishFreeGames(isWin);
}

// ---- buttons ----

// A feature goes on by itself: nothing may come between.
void S054::OnClickPayTableButton() {
  if (!slotInfo().IsStartSpin || free.runs() || reels().isReSpinStart) return;
  if (!opens("OnClickPayTableButton", Press::Info)) return;
  if (isWin) {  // its count ends
    reels().normalWin->HideWinPopup();
    reels().uiInformation->SetWinValue(slotInfo().WinTotalPayout);
  }
  reels().ChangeState(S054ReelMachine::States::Ready);
  reels().PayLinePoolActive(false);
  uiButton->get<UIWideButton>()->SetarrSpinButton(false);
  uiPaytable->ShowPaytable();
}

bool S054::goesBack() {
  if (!uiPaytable->object().active()) return false;
  uiPaytable->OnClickBackButton();
  return true;
}

void S054::OnClickSettingButton() {
  if (opens("OnClickSettingButton", Press::Info)) GUIManager::Instance().ShowDialog("DCSetting");
}

static const engine::Class<S054, KitSlot> declared("S054", [](auto& c) {
  c.field("ui_Top", &S054::ui_Top);
  c.field("ui_bottom", &S054::ui_bottom);
  c.field("uiPaytable", &S054::uiPaytable);
  c.method("OnClickPayTableButton", &S054::OnClickPayTableButton);
  c.method("OnClickSettingButton", &S054::OnClickSettingButton);
});

}  // namespace tessarine
