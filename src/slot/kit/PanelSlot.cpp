/*
 * Runs the buttons, the bet, the jackpot meters and the shown balance of a machine, whatever its
 * rounds are. The button handlers record what the player wants as flags in the shared SlotInfo,
 * then call hooks such as playOn() and stopReels(), which are empty here and filled by derived
 * roots. Holding the spin button arms a timer that CheckAutoPlay() advances by the frame time
 * until auto-play begins. A failed request either repeats the spin or puts flags and buttons back
 * so that the player can start another.
 */
#include "slot/kit/PanelSlot.h"

#include "engine/Class.h"
#include "engine/Clock.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "protocol/IWebResponse.h"
#include "shell/ApplicationManager.h"
#include "shell/GUIManager.h"
#include "slot/ModeSlot.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"
#include "slot/UIInformation.h"
#include "slot/UINumber.h"
#include "slot/UISingleJackpot.h"
#include "slot/kit/LevelNote.h"

namespace tessarine {

void PanelSlot::created() {
  Slot::created();
  // ticker() dereferences this without a check, so a root that was given no bar gets one here.
  if (!uiInformation) uiInformation = object().add<UIInformation>();
  ChangeState(round.states.init);
}

UIInformation& PanelSlot::ticker() const {
  return *uiInformation;
}

void PanelSlot::sound(Press button) const {
  const auto sounds = round.sounds.find(button);
  if (sounds == round.sounds.end()) return;
  for (const std::string& name : sounds->second) playSound(name);
}

// ---- bets and meters ----

void PanelSlot::initMeters() {
  for (std::size_t i = 0; i < meters.size(); ++i) {
    // With meterDigits {12, 10} a third meter falls back to 16 digits.
    const int digits = i < round.meterDigits.size() ? round.meterDigits[i] : 16;
    meters[i]->Init(slotInfo().GetTotalJackpot(static_cast<int>(i)), digits);
  }
}

void PanelSlot::restartMeter(int index) {
  if (index < 0 || index >= static_cast<int>(meters.size())) return;
  meters[index]->Show(slotInfo().UpdateBaseJackpot(index), true);
}

void PanelSlot::ChangeBetting(int index) {
  slotInfo().SetBetIndex(index);
  uiNumber->UpdateBet();
  for (std::size_t i = 0; i < meters.size(); ++i) {
    const std::uint64_t coins = slotInfo().GetTotalJackpot(static_cast<int>(i));
    if (round.metersCount) {
      meters[i]->Show(coins, true);
    } else {
      meters[i]->ChangeJackpot(coins);
    }
  }
}

void PanelSlot::ShowLevelPopup() {
  const auto& limits = slotInfo().betLevelLimit;
  // Limits are looked up by bet index: at BetIndex 2 the note names limits[3], and only while the
  // player's level is below it. At the highest bet there is no next entry and nothing shows.
  const auto next = static_cast<std::size_t>(slotInfo().BetIndex) + 1;
  if (levelNote && next < limits.size() && myInfo().Level < limits[next]) levelNote->Show(limits[next]);
}

void PanelSlot::HideLevelPopup() {
  if (levelNote) levelNote->Hide();
}

bool PanelSlot::coversBet() const {
  return myInfo().Chip() >= slotInfo().TotalBet;
}

// ---- the balance ----

void PanelSlot::UpdateCredits() {
  if (uiNumber) uiNumber->UpdateBuyCredits("se_wincount");
}

void PanelSlot::SetCredits() {
  if (uiNumber) uiNumber->UpdateReviewCredits();
}

void PanelSlot::winOffLine(std::uint64_t coins) {
  // On line this leaves the balance alone.
  if (!ApplicationManager::Instance().isOnLine) myInfo().Chip(myInfo().Chip() + coins);
}

void PanelSlot::checkLevelUp() {
  uiButton->CheckLevelUp(
      {uiNumber.get(), [number = uiNumber](const std::string& sound) { number->UpdateWinCredits(sound); }},
      round.creditsSound);
}

// ---- the spin button, held down ----

void PanelSlot::OnSpinButtonDown() {
  Debug::LogFormat("{}.OnSpinButtonDown()::...", round.holdLog);
  SlotInfo& info = slotInfo();
  // If one of these fails the timer stays unarmed, and CheckAutoPlay() returns at once however
  // long the button is held.
  if (!coversBet() || !uiButton->InteractableSpinButton() || !info.IsStartSpin) return;
  info.IsCheckAutoPlay = true;
  info.AutoPlayTimer = 0;
  info.IsAutoPlay = false;
}

void PanelSlot::OnSpinButtonDownEnd() {
  // IsAutoPlay is left as it is, so auto-play that has begun goes on after the button is let go.
  slotInfo().IsCheckAutoPlay = false;
  slotInfo().AutoPlayTimer = 0;
}

void PanelSlot::CheckAutoPlay() {
  SlotInfo& info = slotInfo();
  if (!info.IsCheckAutoPlay || info.IsAutoPlay) return;
  // A popup cancels the hold instead of pausing it: the time gathered so far is dropped and the
  // button has to be pressed anew.
  if (GUIManager::Instance().IsShowPopup()) {
    OnSpinButtonDownEnd();
    return;
  }
  info.AutoPlayTimer += engine::Clock::delta();
  // With a hold of 0.5 seconds and frames of 0.2, the timer reads 0.2, 0.4 and 0.6, so auto-play
  // begins on the third frame. The two flags set next make later frames return at the top, so one
  // hold calls playOn() once.
  if (info.AutoPlayTimer < round.hold) return;
  info.IsCheckAutoPlay = false;
  info.IsAutoPlay = true;
  uiButton->ChangeState(UIButton::State::AutoPlay);
  playOn();
}

// ---- other buttons ----

void PanelSlot::OnClickAutoButton() {
  Debug::Log("Slot.OnClickAutoButton()::...");
  sound(Press::Auto);
  HideLevelPopup();
  Debug::LogFormat("{}SlotMachines.OnClickAutoButton()::...", round.code);
  SlotInfo& info = slotInfo();
  info.IsAutoPlay = false;
  uiButton->ChangeState(info.IsStartSpin ? UIButton::State::AutoStop : UIButton::State::AutoSpinStop);
}

void PanelSlot::OnClickStopButton() {
  Debug::Log("Slot.OnClickStopButton()::...");
  SlotInfo& info = slotInfo();
  // Further presses do nothing, not even a sound, until the flag is cleared again.
  if (info.IsPressedStopButton) return;
  if (!ModeSlot::IsLongPush()) sound(Press::Stop);
  HideLevelPopup();
  info.AutoPlayTimer = 0;
  info.IsCheckAutoPlay = false;
  info.IsPressedStopButton = true;
  stopReels();
}

void PanelSlot::OnClickBetButton() {
  // The bet can't be changed while a held spin button is being timed.
  if (slotInfo().IsCheckAutoPlay) return;
  Debug::Log("Slot.OnClickBetButton()::...");
  sound(Press::Bet);
  GUIManager::Instance().BetPopup(*this, uiButton->arrInfoButton.at(UIButton::Bet)->object().worldPosition());
}

void PanelSlot::pressPrompt() {
  ticker().CheckPressSpinToPlay(true, 1.5f);
}

// ---- a request that has failed ----

// The player may send the same request again: the spin then starts anew, and no other may start beside it.
// Until then the reels rest, the balance is the true one and auto-play is over. Free games go on by
// themselves.
void PanelSlot::OnSpinResponseError(ResponseType type) {
  Debug::LogFormat("{}ReelMachine.OnSpinResponseError()::...", round.code);
  SlotInfo& info = slotInfo();
  // Cleared on both paths, since OnClickStopButton() ignores presses while it is set.
  info.IsPressedStopButton = false;
  if (type == ResponseType::Retry) {
    spinAgain();
    return;
  }
  info.IsStartSpin = info.IsResponseError = true;
  failReels();
  // During free games auto-play and the button states stay as they are; what follows is for the
  // base game alone.
  if (info.IsRemainFreeGames()) return;
  uiNumber->UpdateReviewCredits();
  // This has to be tested before the next line clears the flag.
  if (info.IsAutoPlay) uiButton->ChangeState(UIButton::State::AutoStop);
  info.IsAutoPlay = false;
  uiButton->ChangeState(UIButton::State::Stop);
  uiButton->ChangeState(UIButton::State::EnableSpin);  // a feature may have taken it
  spinFailed();
}

// Both jackpot names fill the same list, so a template may use either.
static const engine::Class<PanelSlot, Slot> declared("PanelSlot", [](auto& c) {
  c.field("uiJackpot", &PanelSlot::meters);
  c.field("arr_uiJackpot", &PanelSlot::meters);
  c.field("uiInformation", &PanelSlot::uiInformation);
  c.field("levelNote", &PanelSlot::levelNote);
});

}  // namespace tessarine
