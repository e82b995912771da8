/*
 * Turns the states of the gate into animator flags and lets the clips drive the rest. Show raises
 * a flag and keeps the callbacks; the clips call back to start the wait for a tap, to play sounds
 * and to run those callbacks. While the wait is on, step counts the time and opens the gate. Flags
 * stay up until they are cleared, so showing a state doesn't take back the one before.
 */
#include "machines/gate/GateFreeGames.h"

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Input.h"

#include "foundation/SoundManager.h"
#include "machines/S002/S002TorchEffect.h"
#include "slot/SlotInfo.h"
#include "slot/UIInformation.h"

namespace tessarine {

namespace {

constexpr const char* beams[] = {"IsBeam1", "IsBeam2", "IsBeam3"};
constexpr const char* gates[] = {"IsClose", "IsOpen", "IsEnd", "IsEndOpen"};

}  // namespace

void GateFreeGames::Show(State state, engine::Callback<> start, engine::Callback<> end) {
  this->state = state;
  // An empty callback leaves the earlier one in place. That way step can open the gate with a bare
  // Show and still keep what was handed over before.
  if (start) OnFreeGamesStartCallback = std::move(start);
  if (end) OnFreeGamesEndCallback = std::move(end);
  if (state == State::None) {
    HideAll();
  } else if (state < State::Close) {
    // States One to Three map to beams 0 to 2: Two raises "IsBeam2", or "IsBeam1" on a machine
    // without a beam for each number.
    beamAnimator->setBool(beams[hasBeams ? static_cast<int>(state) - 1 : 0], true);
  } else {
    // Counted from Close, so Open gives 1 and raises "IsOpen". The flags must stay in the order of
    // the enum.
    animator->setBool(gates[static_cast<int>(state) - static_cast<int>(State::Close)], true);
  }
}

// Ends the wait for a tap as well, or step could open the gate after all was cleared.
void GateFreeGames::HideAll() {
  for (const char* flag : beams) beamAnimator->setBool(flag, false);
  for (const char* flag : gates) animator->setBool(flag, false);
  isPressToStart = false;
}

void GateFreeGames::step() {
  if (!isPressToStart) return;
  timer += engine::Clock::delta();
  // With MaxTimer at 5, the gate opens at the first press or in the first frame that brings the
  // time above 5 seconds.
  if (timer <= MaxTimer && !engine::Input::pointerPressed()) return;
  timer = 0;
  // Cleared before the gate opens, so that one wait opens it once.
  isPressToStart = false;
  Show(State::Open);
}

void GateFreeGames::CheckPressToStart() {
  // The wait starts from zero each time, even if HideAll broke off the last one halfway.
  timer = 0;
  isPressToStart = true;
}

// Runs the callback that Show was given last; it isn't cleared afterwards and would run again if
// the clip called again.
void GateFreeGames::OnFreeGameStart() {
  OnFreeGamesStartCallback();
}

void GateFreeGames::OnFreeGamesEnd() {
  OnFreeGamesEndCallback();
}

void GateFreeGames::HideInformation() {
  uiInformation->HideAll();
}

void GateFreeGames::ShowInformation() {
  // The count is read when the clip calls, not when the gate was shown.
  uiInformation->CountFreeGame(slotInfo().FreeGamesCount);
}

// Only the beams' flags are cleared. Those of the gate stay up, so its animation isn't disturbed,
// and a wait for a tap goes on.
void GateFreeGames::OnHideBeamAndTorch() {
  torchEffect->HideAll();
  for (const char* flag : beams) beamAnimator->setBool(flag, false);
}

void GateFreeGames::OnPlayGateButtonSound() {
  playSound("se_gatebutton");
}
void GateFreeGames::OnPlayGateSound() {
  playSound("se_gate");
}
void GateFreeGames::OnPlayGateCloseSound() {
  playSound("se_gateclose");
}
void GateFreeGames::OnPlayReelOpenSound() {
  playSound("se_bigreel1");
}
void GateFreeGames::OnPlayReelRisingSound() {
  playSound("se_bigreel2");
}
void GateFreeGames::OnPlayReelStopSound() {
  playSound("se_bigreel3");
}
void GateFreeGames::OnSideReelStart() {
  playSound("se_sidereelstart");
}
void GateFreeGames::OnSideReelStop() {
  playSound("se_sidereelstop");
}

static const engine::Class<GateFreeGames> declared("GateFreeGames", [](auto& c) {
  c.field("beamAnimator", &GateFreeGames::beamAnimator);
  c.field("animator", &GateFreeGames::animator);
  c.field("torchEffect", &GateFreeGames::torchEffect);
  c.field("uiInformation", &GateFreeGames::uiInformation);
  c.method("CheckPressToStart", &GateFreeGames::CheckPressToStart);
  c.method("OnFreeGameStart", &GateFreeGames::OnFreeGameStart);
  c.method("OnFreeGamesEnd", &GateFreeGames::OnFreeGamesEnd);
  c.method("HideInformation", &GateFreeGames::HideInformation);
  c.method("ShowInformation", &GateFreeGames::ShowInformation);
  c.method("OnHideBeamAndTorch", &GateFreeGames::OnHideBeamAndTorch);
  c.method("OnPlayGateButtonSound", &GateFreeGames::OnPlayGateButtonSound);
  c.method("OnPlayGateSound", &GateFreeGames::OnPlayGateSound);
  c.method("OnPlayGateCloseSound", &GateFreeGames::OnPlayGateCloseSound);
  c.method("OnPlayReelOpenSound", &GateFreeGames::OnPlayReelOpenSound);
  c.method("OnPlayReelRisingSound", &GateFreeGames::OnPlayReelRisingSound);
  c.method("OnPlayReelStopSound", &GateFreeGames::OnPlayReelStopSound);
  c.method("OnSideReelStart", &GateFreeGames::OnSideReelStart);
  c.method("OnSideReelStop", &GateFreeGames::OnSideReelStop);
});

}  // namespace tessarine
