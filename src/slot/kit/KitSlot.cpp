#include "slot/kit/KitSlot.h"

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Ui.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/SoundManager.h"
#include "protocol/IWebResponse.h"
#include "shell/GUIManager.h"
#include "shell/Tween.h"
#include "slot/ModeSlot.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"
#include "slot/UIInformation.h"
#include "slot/UINormalWin.h"
#include "slot/UINumber.h"
#include "slot/UISingleJackpot.h"
#include "slot/UIWin.h"
#include "slot/WinRange.h"
#include "slot/kit/KitReelMachine.h"

namespace tessarine {

void KitSlot::created() {
  Slot::created();
  ChangeState(round.states.init);
}

void KitSlot::Init() {
  Debug::LogFormat("{}.Init():: Initialize slotmachine...", round.code);
  startMusic();
  AddNormalSymbol(round.normalSymbols);
  for (const int symbol : round.specialSymbols) AddSpecialSymbol(symbol);
  slotInfo().Init(reelSets, payLines, false);
  normalWin = ProcUtil::GetLobbyObject("NormalWin")->copy(&object())->get<UINormalWin>();
  normalWin->Init(round.winPlace, {0.85f, 0.85f, 0}, &object());
  initReelSets();
  for (std::size_t i = 0; i < meters.size(); ++i) {
    const int digits = i < round.meterDigits.size() ? round.meterDigits[i] : 16;
    meters[i]->Init(slotInfo().GetTotalJackpot(static_cast<int>(i)), digits);
  }
  initNumbers();
  uiInformation->Welcome();
}

void KitSlot::initReelSets() {
  reelMachine->Init(*this, 0, payLines);
}

void KitSlot::initNumbers() {
  uiNumber->Set();
}

// ---- states ----

void KitSlot::step() {
  if (GetState()) play();
}

void KitSlot::play() {
  const StateValue state = GetState();
  const RoundData::States& states = round.states;
  if (state == states.none || state == states.spin) {
    CheckAutoPlay();
    resumesFreeGames();
  } else if (state == states.init) {
    Init();
    ChangeState(states.spin);
  } else if (state == states.delayAuto) {
    if (WaitForSeconds(round.delayAuto)) ChangeState(states.autoPlay);
  } else if (state == states.autoPlay) {
    if (!GUIManager::Instance().IsShowPopup() && WaitForSeconds(round.autoPlay)) playOn();
  } else if (state == states.bigWin) {
    celebrateBigWin();
  } else if (state == states.jackpot) {
    celebrateJackpot();
  } else if (state == states.readyPopup) {
    if (ModeSlot::ProcReadyPopup()) roundGoesOn();
  }
}

void KitSlot::playOn() {
  SlotInfo& info = slotInfo();
  const bool free = info.IsRemainFreeGames();
  if (!free && info.IsAutoPlay && !coversBet()) {
    OnClickAutoButton();
    GUIManager::Instance().ShowNoCredit();
  }
  if (!free && !info.IsAutoPlay) {  // ended since this spin was due
    ChangeState(round.states.none);
    if (info.IsStartSpin) restAfterAutoPlay();
    return;
  }
  info.IsResponseError = false;
  OnClickSpinButton();
  // A spin that was refused, because a level-up is being shown or the machine is being left, is tried again.
  const bool refused = info.IsStartSpin && !info.IsResponseError;
  ChangeState(refused ? round.states.autoPlay : round.states.spin);
}

void KitSlot::restAfterAutoPlay() {
  slotInfo().IsGreaterThanWin = false;  // it has been celebrated
  pressPrompt();
  if (reelMachine->IsWin()) reelMachine->showWinAgain();
}

void KitSlot::celebrateBigWin() {
  showCelebration();
  ChangeState(round.states.none);
  popupBigWin();
}

void KitSlot::popupBigWin() {
  const SlotInfo& info = slotInfo();
  const std::uint64_t dividend = info.Bet ? info.WinTotalPayout / info.Bet : 0;
  GUIManager::Instance().ShowWinPopup(WinRange::CheckWin(static_cast<int>(dividend)), info.Bet, dividend,
                                      {this, &KitSlot::OnWinPopupButton}, true);
}

void KitSlot::celebrateJackpot() {
  SlotInfo& info = slotInfo();
  info.IsWinJackpot = false;
  ChangeState(round.states.none);
  GUIManager::Instance().ShowWinPopup(jackpotType(), 0, info.WinTotalPayout,
                                      {this, &KitSlot::OnJackpotPopupButton}, true);
}

WinType KitSlot::jackpotType() const {
  return WinType::Jackpot;
}

void KitSlot::OnWinPopupButton() {
  OnFinishFreeGames(true);
}

void KitSlot::OnJackpotPopupButton() {
  if (!meters.empty()) meters.front()->Show(slotInfo().UpdateBaseJackpot(0), true);
  OnFinishFreeGames(true);
}

void KitSlot::OnFinishFreeGames(bool) {
  AddTween(
      object(),
      TweenDelay(round.creditsDelay).EndEvent({this, [this] { uiNumber->UpdateWinCredits("se_wincount"); }}));
  ChangeState(round.states.readyPopup);
}

void KitSlot::roundGoesOn() {
  if (slotInfo().IsAutoPlay) {
    uiButton->ChangeState(UIButton::State::EnableAuto);
    ChangeState(round.states.delayAuto);
    return;
  }
  ChangeState(round.states.none);
  uiButton->ChangeState(UIButton::State::EnableSpin);
  slotInfo().IsGreaterThanWin = false;
  reelMachine->showWinAgain();
}

void KitSlot::pressPrompt() {
  uiInformation->CheckPressSpinToPlay(true, 1.5f);
}

// ---- a spin ----

// The count says what is next: a game whose answer came is over even if it couldn't be shown.
bool KitSlot::resumesFreeGames() {
  SlotInfo& info = slotInfo();
  if (!info.IsRemainFreeGames() || !info.IsResponseError) return false;
  if (!ModeSlot::ProcReadyPopup()) return true;
  if (info.FreeGamesCount > 0) {
    ChangeState(round.states.autoPlay);
  } else {
    info.IsResponseError = false;
    endFreeGames();
  }
  return true;
}

bool KitSlot::coversBet() const {
  return myInfo().Chip() >= slotInfo().TotalBet;
}

void KitSlot::OnClickSpinButton() {
  Debug::LogFormat("{}.OnClickSpinButton()::...", round.pressLog);
  HideLevelPopup();
  if (ModeSlot::Instance()->IsExitGameStart() || ProcUtil::ImpossibleSpin() || isWin) return;
  normalWin->HideWinPopup();

  SlotInfo& info = slotInfo();
  const bool free = info.IsRemainFreeGames();
  const auto click = [&] {
    if (!info.IsAutoPlay && !free) SoundManager::Instance().Play(round.buttonSound, false);
  };
  if (!free && !coversBet()) {
    click();
    GUIManager::Instance().ShowNoCredit();
    return;
  }
  if (!info.IsStartSpin) return;
  click();
  startSpin();
  ask(*this, free ? round.freeSpin : round.spin, {this, &KitSlot::OnSpinResponseSuccess},
      {this, &KitSlot::OnSpinResponseError});
  startFreeMusic();  // off line the answer is already in
}

void KitSlot::startSpin() {
  SlotInfo& info = slotInfo();
  uiButton->ChangeState(UIButton::State::Start);
  info.InitSpin();
  spinStarts();
  if (info.IsRemainFreeGames()) {
    spinFreeReels();
  } else {
    uiNumber->UpdateBettingCredits();
    info.WinTotalPayout = 0;
    spinReels();
  }
}

void KitSlot::spinStarts() {
  SoundManager::Instance().Play("se_reelstart", false);
  if (uiWinPopup) uiWinPopup->HideWinPopup();
  uiInformation->CheckPressSpinToPlay(false, 1.5f);
}

void KitSlot::startFreeMusic() {
  SlotInfo& info = slotInfo();
  if (!info.IsRemainFreeGames() || !info.IsFreeGamesPlayBgm) return;
  info.IsFreeGamesPlayBgm = false;
  SoundManager::Instance().StopBGM();
  SoundManager::Instance().PlayBGM("bgm_freegame.mp3", round.freeMusicVolume, true);
}

void KitSlot::spinReels() {
  reelMachine->OnClickSpinButton();
}

void KitSlot::OnSpinResponseSuccess(IWebResponse& answer) {
  SlotInfo& info = slotInfo();
  if (info.IsRemainFreeGames()) {
    uiInformation->CountFreeGame(--info.FreeGamesCount);  // as the server has, whatever the answer holds
  } else {
    checkLevelUp();
  }
  takeAnswer(answer);
  info.IsPressedStopButton = false;
}

void KitSlot::checkLevelUp() {
  uiButton->CheckLevelUp(
      {uiNumber.get(), [number = uiNumber](const std::string& sound) { number->UpdateWinCredits(sound); }},
      "se_wincount");
}

void KitSlot::takeAnswer(IWebResponse&) {
  reelMachine->OnResponseSuccess();
}

// The player may send the same request again: the spin then starts anew, and no other may start beside it.
// Until then the reels rest, the balance is the true one and auto-play is over. Free games go on by
// themselves.
void KitSlot::OnSpinResponseError(ResponseType type) {
  SlotInfo& info = slotInfo();
  info.IsPressedStopButton = false;
  if (type == ResponseType::Retry) {
    startSpin();
    return;
  }
  info.IsStartSpin = info.IsResponseError = true;
  failReels();
  if (info.IsRemainFreeGames()) return;
  uiNumber->UpdateReviewCredits();
  if (info.IsAutoPlay) uiButton->ChangeState(UIButton::State::AutoStop);
  info.IsAutoPlay = false;
  uiButton->ChangeState(UIButton::State::Stop);
  reelMachine->SetReadyPopup(KitReelMachine::Ready::NothingWon);  // the answer may have brought a level-up
}

void KitSlot::failReels() {
  reelMachine->fail();
}

// ---- the spin button, held down ----

void KitSlot::OnSpinButtonDown() {
  Debug::LogFormat("{}.OnSpinButtonDown()::...", round.holdLog);
  SlotInfo& info = slotInfo();
  if (!coversBet() || !uiButton->InteractableSpinButton() || !info.IsStartSpin) return;
  info.IsCheckAutoPlay = true;
  info.AutoPlayTimer = 0;
  info.IsAutoPlay = false;
}

void KitSlot::OnSpinButtonDownEnd() {
  slotInfo().IsCheckAutoPlay = false;
  slotInfo().AutoPlayTimer = 0;
}

void KitSlot::CheckAutoPlay() {
  SlotInfo& info = slotInfo();
  if (!info.IsCheckAutoPlay || info.IsAutoPlay) return;
  if (GUIManager::Instance().IsShowPopup()) {
    OnSpinButtonDownEnd();
    return;
  }
  info.AutoPlayTimer += engine::Clock::delta();
  if (info.AutoPlayTimer < round.hold) return;
  info.IsCheckAutoPlay = false;
  info.IsAutoPlay = true;
  uiButton->ChangeState(UIButton::State::AutoPlay);
  playOn();
}

// ---- other buttons ----

void KitSlot::OnClickAutoButton() {
  Debug::Log("Slot.OnClickAutoButton()::...");
  SoundManager::Instance().Play(round.buttonSound, false);
  HideLevelPopup();
  SlotInfo& info = slotInfo();
  info.IsAutoPlay = false;
  uiButton->ChangeState(info.IsStartSpin ? UIButton::State::AutoStop : UIButton::State::AutoSpinStop);
}

void KitSlot::OnClickStopButton() {
  Debug::Log("Slot.OnClickStopButton()::...");
  SlotInfo& info = slotInfo();
  if (info.IsPressedStopButton) return;
  if (!ModeSlot::IsLongPush()) SoundManager::Instance().Play(round.buttonSound, false);
  HideLevelPopup();
  info.AutoPlayTimer = 0;
  info.IsCheckAutoPlay = false;
  info.IsPressedStopButton = true;
  reelMachine->OnClickStopButton();
}

void KitSlot::OnClickBetButton() {
  if (slotInfo().IsCheckAutoPlay) return;
  Debug::Log("Slot.OnClickBetButton()::...");
  SoundManager::Instance().Play("se_button02", false);
  GUIManager::Instance().BetPopup(*this, uiButton->arrInfoButton.at(UIButton::Bet)->object().worldPosition());
}

void KitSlot::ChangeBetting(int index) {
  slotInfo().SetBetIndex(index);
  uiNumber->UpdateBet();
  for (std::size_t i = 0; i < meters.size(); ++i) {
    meters[i]->ChangeJackpot(slotInfo().GetTotalJackpot(static_cast<int>(i)));
  }
}

void KitSlot::UpdateCredits() {
  if (uiNumber) uiNumber->UpdateBuyCredits("se_wincount");
}

void KitSlot::SetCredits() {
  if (uiNumber) uiNumber->UpdateReviewCredits();
}

static const engine::Class<KitSlot, Slot> declared("KitSlot", [](auto& c) {
  c.field("reelMachine", &KitSlot::reelMachine);
  c.field("uiJackpot", &KitSlot::meters);
  c.field("uiInformation", &KitSlot::uiInformation);
  c.field("uiWinPopup", &KitSlot::uiWinPopup);
});

}  // namespace tessarine
