/*
 * Runs the rounds of this machine with symbols drawn at random on the spot. OnClickSpinButton
 * resets the round, fills the strips and enters Start, from which step sets the reels turning;
 * meanwhile TempStartCondition waits and then releases the first reel. The reels pass the release
 * along, and the last to rest sets ReadyResult. From there step either asks the slot for another
 * auto-play round or gives the spin button back.
 */
#include "slot/TempReelMachine.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/Debug.h"
#include "slot/Pieces.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/Temp.h"
#include "slot/TempReel.h"
#include "slot/UIButton.h"
#include "slot/UINumber.h"

namespace tessarine {

constexpr int symbols = 6;

// A blank is followed by a random id from 0 to 5, and anything else by a blank, so a strip may
// read -1, 4, -1, 0.
int TempReelMachine::symbolAfter(int neighbour) {
  return neighbour == SymbolType::Blank ? engine::Random::below(symbols)
                                        : static_cast<int>(SymbolType::Blank);
}

void TempReelMachine::Init(Slot& slot, int index, int payLines) {
  ReelMachine::Init(slot, index, payLines);
  ChangeState(States::Ready);
}

// The reels stand in three groups, one above the other.
void TempReelMachine::SetStartPosition() {
  ReelMachine::SetStartPosition();
  const float cols = static_cast<float>(reelCols / 3);
  // Centres one group of columns on 0. With 9 reels, symbols 100 wide and a spacing of 10, cols is
  // 3 and x is -(300 + 20 - 100) * 0.5 = -110, half of two column steps.
  startPosition.x = -(cols * symbolSize.x + (cols - 1) * spacing.x - symbolSize.x) * 0.5f;
}

// Each reel has a frame of its own, with a holder for its cells.
ReelMachine::Column TempReelMachine::columnOf(Reel& reel) const {
  const auto frame = reel.object().child(0);
  frame->setPosition(GetSymbolPosition(reel.index, 1));
  return {frame->child(0), 0};
}

void TempReelMachine::RandomReelSymbols(int) {
  for (int reel = 0; reel < reelCols; ++reel) {
    // A coin toss decides what the strip begins with: Blank as the neighbour gives a symbol first,
    // and 0, standing for any symbol, gives a blank.
    int before = engine::Random::below(2) == 0 ? static_cast<int>(SymbolType::Blank) : 0;
    for (int position = 0; position < reelStripsLength; ++position) {
      before = reelStrips(reel, position) = symbolAfter(before);
    }
  }
}

void TempReelMachine::Spin() {
  reelSetInfo->IsDoneSpin = false;
  reelSetInfo->PreSpecialSymbolCount = 0;
  // These must be down before the reels start; a leftover isReadyToStopReels would let them stop
  // without waiting for TempStartCondition.
  isForcedStopReels = isCheckAutoPlay = isPlayRainbowSound = isReadyToStopReels = false;
  checkAutoPlayTimer = 0;
  tempBet = 0;
  InitReelSymbol(true);
  RandomReelSymbols(0);
  ChangeState(States::Start);
}

engine::Routine TempReelMachine::TempStartCondition() {
  co_await engine::seconds(spinDuration);
  SetReadyToStopReels();
  // Only the first reel is released here. The others get their time and their leave from the reel
  // before them in TempReel::handOver.
  reels.front()->spinDuration = PressstopDuration;
  reels.front()->isStopReady = true;
}

void TempReelMachine::step() {
  ReelMachine::step();
  switch (GetState().as<States>()) {
    case States::Start:
      StartSpin();
      ChangeState(States::Spin);
      break;
    case States::ReadyResult:
      // In auto-play the state stays ReadyResult until the next spin sets Start. If playOn ends
      // auto-play for lack of chips, a later step takes the other branch and the bar is freed.
      if (slotInfo().IsAutoPlay) {
        slot->ChangeState(Temp::States::AutoPlay);
      } else {
        uiButton->ChangeState(UIButton::State::Stop);
        ChangeState(States::Ready);
      }
      break;
    default:
      break;
  }
}

void TempReelMachine::SetForcedStopReels() {
  for (const auto& reel : reels) {
    // Reels already at rest keep their symbols. For the others, clearing isSpinning also ends the
    // loop of their running routine, which then goes on to EndSpin.
    if (!reel->isSpinning) continue;
    reel->isSpinning = false;
    reel->SetForcedStopReel(Symbol::States::Base);
  }
}

bool TempReelMachine::AllReelsStopCheck() const {
  return std::all_of(reels.begin(), reels.end(),
                     [](const auto& reel) { return static_cast<const TempReel&>(*reel).StopCheck; });
}

void TempReelMachine::OnClickSpinButton() {
  Spin();
  run("TempStartCondition");
}

void TempReelMachine::OnClickAutoButton() {
  Debug::Log("TempSlotMachines.OnClickAutoButton()::...");
  slotInfo().IsAutoPlay = false;
  // AutoStop brings back the spin and info buttons, while AutoSpinStop puts the stop button in
  // place of the auto button.
  uiButton->ChangeState(slotInfo().IsStartSpin ? UIButton::State::AutoStop : UIButton::State::AutoSpinStop);
}

void TempReelMachine::OnClickStopButton() {
  Debug::Log("TempSlotMachines.OnClickStopButton()::...");
  // Every reel gets the same short time below, and this flag makes the last reel land those still
  // turning when it hands over or slows down.
  isForcedStopReels = true;
  SetReadyToStopReels();
  for (const auto& reel : reels) {
    reel->spinDuration = PressstopDuration;
    reel->isStopReady = true;
  }
  uiButton->ChangeState(UIButton::State::Stop);
}

static const engine::Class<TempReelMachine, ReelMachine> declared("TempReelMachine", [](auto& c) {
  c.field("uiNumber", &TempReelMachine::uiNumber);
  c.field("uiButton", &TempReelMachine::uiButton);
  c.field("PressstopDuration", &TempReelMachine::PressstopDuration);
  c.method("OnClickSpinButton", &TempReelMachine::OnClickSpinButton);
  c.routine("TempStartCondition", &TempReelMachine::TempStartCondition);
});

}  // namespace tessarine
