/*
 * Turns button events and a per-frame state into spins that the reel machine carries out. Creation
 * enters Init, whose first step wires the buttons and moves on to Spin, where each step looks for
 * a press that should become auto-play. When the reels are at rest in auto-play, TempReelMachine
 * sets this slot to AutoPlay, and playOn starts the next spin after a wait. The handlers share
 * their flags and timer through SlotInfo.
 */
#include "slot/Temp.h"

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Ui.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "slot/SlotInfo.h"
#include "slot/TempReelMachine.h"
#include "slot/UIButton.h"

namespace tessarine {

void Temp::created() {
  Slot::created();
  ChangeState(States::Init);
}

void Temp::Init() {
  Debug::Log("Temp.Init():: Initialize slotmachine...");
  stopMusic();
  reelMachine->Init(*this, 0, payLines);
  const auto& buttons = uiButton->arrSpinButton;
  buttons.at(UIButton::SpinPress)->add({this, &Temp::OnClickSpinButton});
  // The down event arms the timer that CheckAutoPlay counts; the click listener above starts the
  // spin.
  Util::AddEventTrigger(*buttons.at(UIButton::SpinPress), {this, &Temp::OnSpinButtonDown},
                        &engine::Control::down);
  buttons.at(UIButton::AutoPress)->add({this, &Temp::OnClickAutoButton});
  buttons.at(UIButton::StopPress)->add({this, &Temp::OnClickStopButton});
}

void Temp::step() {
  switch (GetState().as<States>()) {
    case States::Init:
      Init();
      ChangeState(States::Spin);
      break;
    case States::AutoPlay:
      playOn();
      break;
    default:
      CheckAutoPlay();
  }
}

void Temp::playOn() {
  if (!WaitForSeconds(autoPlayTime)) return;
  const SlotInfo& info = slotInfo();
  // Auto-play ends here only when no free games remain and the chips do not cover the total bet.
  if (!info.IsRemainFreeGames() && info.IsAutoPlay && myInfo().Chip() < info.TotalBet) {
    OnClickAutoButton();
    ChangeState(States::None);
  } else {
    OnClickSpinButton();
    ChangeState(States::Spin);
  }
}

void Temp::CheckAutoPlay() {
  SlotInfo& info = slotInfo();
  if (!info.IsCheckAutoPlay || info.IsAutoPlay) return;
  // Time since the press adds up frame by frame. At 1 auto-play begins, unless IsCheckAutoPlay has
  // been cleared before, as the stop button does.
  info.AutoPlayTimer += engine::Clock::delta();
  if (info.AutoPlayTimer < 1) return;
  info.IsCheckAutoPlay = false;
  info.IsAutoPlay = true;
  uiButton->ChangeState(UIButton::State::AutoPlay);
  OnClickSpinButton();
}

void Temp::OnClickSpinButton() {
  Debug::Log("Temp Slot.OnClickSpinButton()::...");
  // The Spin look hides the spin button and brings up stop, so it is left out in auto-play, where
  // the bar keeps its auto button.
  if (!slotInfo().IsAutoPlay) uiButton->ChangeState(UIButton::State::Spin);
  slotInfo().InitSpin();
  reelMachine->OnClickSpinButton();
}

void Temp::OnSpinButtonDown() {
  Debug::Log("TempSlotMachines.OnSpinButtonDown()::...");
  SlotInfo& info = slotInfo();
  info.IsCheckAutoPlay = true;
  info.IsAutoPlay = false;
  info.AutoPlayTimer = 0;
}

void Temp::OnClickAutoButton() {
  Debug::Log("Slot.OnClickAutoButton()::...");
  reelMachine->OnClickAutoButton();
  if (EqualsState(States::AutoPlay)) ChangeState(States::Spin);  // what was to come next is off
}

void Temp::OnClickStopButton() {
  Debug::Log("Slot.OnClickStopButton()::...");
  SlotInfo& info = slotInfo();
  info.AutoPlayTimer = 0;
  info.IsCheckAutoPlay = false;
  info.IsPressedStopButton = true;
  reelMachine->OnClickStopButton();
}

static const engine::Class<Temp, Slot> declared("Temp", [](auto& c) {
  c.field("reelMachine", &Temp::reelMachine);
  c.field("autoPlayTime", &Temp::autoPlayTime);
});

}  // namespace tessarine
