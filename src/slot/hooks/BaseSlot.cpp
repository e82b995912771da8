/*
 * Leads the player's press, auto-play and free games into one way of starting a spin, and keeps
 * the round going when a press is refused or an answer fails. OnClickSpinButton decides whether a
 * spin may start, startSpin sets the flags and turns the reels, and the answer goes to
 * reelMachine, which opens the gate again by setting IsSpinEnable. On each step goOn takes up what
 * was left undone. All of this rests on the flags in SlotInfo, which this class and
 * BaseReelMachine both write, so their order matters.
 */
#include "slot/hooks/BaseSlot.h"

#include "engine/Class.h"

#include "foundation/Config.h"
#include "foundation/Debug.h"
#include "foundation/ProcUtil.h"
#include "foundation/SoundManager.h"
#include "protocol/IWebResponse.h"
#include "shell/GUIManager.h"
#include "slot/AnimationEventController.h"
#include "slot/ModeSlot.h"
#include "slot/SlotInfo.h"
#include "slot/Symbol.h"
#include "slot/UIButton.h"
#include "slot/UIInformation.h"
#include "slot/UINormalWin.h"
#include "slot/UINumber.h"
#include "slot/hooks/BaseNeonsignEffect.h"
#include "slot/hooks/BaseReelMachine.h"

namespace tessarine {

void BaseSlot::started() {
  PanelSlot::started();
  Init();
}

// A special symbol is known by the name of its picture.
void BaseSlot::Init() {
  PanelSlot::Init();
  // Symbols are added before reelMachine->Init, as RandomReelSymbols draws from the mapping. It
  // takes the lowest numbers for the normal ones, so these go in first.
  AddNormalSymbol(round.normalSymbols);
  for (const auto& picture : reelMachine->symbolClone->arrGoSymbols) {
    for (const auto& special : Config::a().symbolIndex) {
      if (picture->name() == special.name) AddSpecialSymbol(special.index);
    }
  }
  slotInfo().Init(1, payLines, false);
  slotInfo().IsSpin = false;
  slotInfo().IsSpinEnable = true;
  reelMachine->Init(*this, 0, payLines);
  initMeters();
  uiNumber->Set();
  ticker().Welcome();
  startMusic();
  IsPlayReady = true;
}

void BaseSlot::startMusic() {
  playMusic(round.music);
}

void BaseSlot::step() {
  CheckAutoPlay();
  goOn();
}

void BaseSlot::HideNeonsign() {
  neonsignEffect->Show(BaseNeonsignEffect::State::None);
}

void BaseSlot::RecieveAnimationEvent(const AnimationEvent& event) {
  Debug::LogFormat("BaseSlot::RecieveAnimationEvent({})", event.action);
  if (event.action == "EnableSpin") {
    reelMachine->SetEnableSpin();
  } else if (event.action == "ShowWinPopup") {
    reelMachine->ShowWinPopup();
  } else {
    RecieveAnimationSpecialEvent(event.action, *event.source);
  }
}

// ---- a spin ----

void BaseSlot::OnClickSpinButton() {
  Debug::LogFormat("Slot.OnClickSpinButton()::...{}", JackpotWheel);
  HideLevelPopup();
  SlotInfo& info = slotInfo();
  const bool isFree = info.IsRemainFreeGames();
  if (JackpotWheel || ModeSlot::Instance()->IsExitGameStart() || ProcUtil::ImpossibleSpin() || isWin) {
    // A refused press is kept for goOn only if the gate was open and the spin is a free or
    // automatic one; players can press again themselves.
    isSpinDue_ = info.IsSpinEnable && (isFree || info.IsAutoPlay);
    return;
  }
  reelMachine->normalWin->HideWinPopup();
  // A free game takes no bet, so it starts whatever the balance is.
  if (!isFree && !coversBet()) {
    if (info.IsAutoPlay) {
      OnClickAutoButton();
      pressPrompt();
    }
    GUIManager::Instance().ShowNoCredit();
    return;
  }
  if (!info.IsSpinEnable) return;
  sound(Press::Spin);
  startSpin(!isFree);
  ask(*this, isFree ? round.freeSpin : round.spin, {this, &BaseSlot::OnSpinResponseSuccess},
      {this, &BaseSlot::OnSpinResponseError});
}

// While a result is being shown no spin can start: the button waits with the player.
void BaseSlot::OnClickAutoButton() {
  PanelSlot::OnClickAutoButton();
  if (!slotInfo().IsSpin && !slotInfo().IsSpinEnable) uiButton->InteractableSpinBtn(false);
}

void BaseSlot::startSpin(bool takesBet) {
  SlotInfo& info = slotInfo();
  uiButton->ChangeState(UIButton::State::Start);
  info.InitSpin();
  // Remembered for the answer, which checks the level only after a paid spin, and for spinAgain,
  // which repeats the same kind.
  info.TakesBet = takesBet;
  info.IsSpin = true;
  info.IsSpinEnable = info.IsPressedStopButton = false;
  isSpinDue_ = isUnread_ = false;
  if (takesBet) uiNumber->UpdateBettingCredits();
  reelMachine->Spin();
}

void BaseSlot::stopReels() {
  reelMachine->SetForcedStopReels();
}

void BaseSlot::OnSpinResponseSuccess(IWebResponse&) {
  if (slotInfo().TakesBet) checkLevelUp();
  // Stays set if the call below is left by an exception; goOn then knows that the answer had come.
  isUnread_ = true;
  reelMachine->OnResponseSuccess();
  isUnread_ = false;
}

// ---- what doesn't come by itself ----

void BaseSlot::spinAgain() {
  startSpin(slotInfo().TakesBet);
}

void BaseSlot::failReels() {
  reelMachine->fail();
  // Has to be cleared before spinFailed, since SetEnableSpin returns at once while IsSpin is set.
  slotInfo().IsSpin = false;
  slotInfo().IsSpinEnable = true;
}

void BaseSlot::spinFailed() {
  pressPrompt();
  reelMachine->SetEnableSpin();
}

// The machine's own press is made good for once nothing refuses it. A free game whose answer couldn't be
// shown is over; one without an answer is played again.
void BaseSlot::goOn() {
  SlotInfo& info = slotInfo();
  const bool isFree = info.IsRemainFreeGames();
  const bool hasFailed = isFree && info.IsResponseError;
  if (!isSpinDue_ && !hasFailed) return;
  if (JackpotWheel || ModeSlot::Instance()->IsExitGameStart() || (hasFailed && !ModeSlot::ProcReadyPopup()))
    return;
  // Cleared before acting, because OnClickSpinButton may be refused again and set isSpinDue_ anew.
  isSpinDue_ = info.IsResponseError = false;
  if (hasFailed && isUnread_) {
    // failReels has left the gate open, but endFreeGames waits for it to open: without this line
    // it would go on before the machine has shown the total.
    info.IsSpinEnable = false;
    if (!reelMachine->CheckRemainFreeGame()) reelMachine->SetEnableSpin();
  } else if (isFree) {
    // Pressed directly, since SetEnableSpin would take another game off the count for the same
    // one.
    OnClickSpinButton();
  } else if (info.IsAutoPlay) {
    reelMachine->SetEnableSpin();
  }
}

static const engine::Class<BaseSlot, PanelSlot> declared("BaseSlot", [](auto& c) {
  c.field("reelMachine", &BaseSlot::reelMachine);
  c.field("neonsignEffect", &BaseSlot::neonsignEffect);
  c.field("reelRows", &BaseSlot::reelRows);
  c.field("symbolSize", &BaseSlot::symbolSize);
  c.field("spacing", &BaseSlot::spacing);
  c.method("RecieveAnimationEvent", &BaseSlot::RecieveAnimationEvent);
});

}  // namespace tessarine
