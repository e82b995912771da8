/*
 * Spins the big reel beside the side sets and takes its symbols from their results. The answer
 * fills the window and sets the stopping time before the reel may stop. Once it has landed, rows
 * without a win go dark if another set has won, and ResetFreeSpin lights them again.
 */
#include "machines/gate/GateBigReelMachine.h"

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/DataManager.h"
#include "foundation/SoundManager.h"
#include "machines/gate/GateSlot.h"
#include "slot/SlotInfo.h"
#include "slot/kit/KitReel.h"

namespace tessarine {

namespace {

const ReelSetData& bigSet() {
  using States = GateBigReelMachine::States;
  // Built once, on first use, and shared by all machines of this class.
  static const ReelSetData data = [] {
    ReelSetData set;
    set.log = "S001SlotMachines";
    set.states = ReelSetData::States::of<States>();
    set.states.stopped = States::End;
    return set;
  }();
  return data;
}

}  // namespace

GateBigReelMachine::GateBigReelMachine() : ReelsOf(bigSet()) {}

void GateBigReelMachine::Init(Slot& slot, int index, int payLines) {
  ReelMachine::Init(slot, index, payLines);
  // Taken from the main set, which the root must therefore know by now.
  normalWin = machine().reelMachine->normalWin;
  keepWindow();
  ChangeState(States::Ready);
}

void GateBigReelMachine::RandomReelSymbols(int) {
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int position = 0; position < reelStripsLength; ++position) {
      // The draw stays below normalSymbols, so no special symbol gets on the strip; the number is
      // then turned into the server's index.
      reelStrips(reel, position) =
          Slot::GetServerSymbolIndex(engine::Random::below(machine().round.normalSymbols));
    }
  }
}

// It covers the second cell of each side set.
void GateBigReelMachine::readWindow() {
  for (int row = 0; row < reelRows; ++row) {
    // Rows without a result of their own repeat the first: with two results, rows 0, 1 and 2 read
    // 0, 1 and 0.
    const int result = row < slotInfo().ResultCount ? row : 0;
    window(row, 0) = DataManager::Instance().GetSpinInfo(result).symbolList.at(1);
  }
}

void GateBigReelMachine::OnResponseSuccess() {
  layWindow();
  splice();
  reels.front()->spinDuration = stopTime();
  SetReadyToStopReels();
}

void GateBigReelMachine::reelLands(KitReel&) {
  stopSound("se_reelspin");
  playSound("se_freecenterline");
}

// Rows whose set has won nothing make room for those that have.
void GateBigReelMachine::present() {
  // If no set has won, the loop ends at once and no row goes dark.
  for (int row = 0; machine().lastWinner() && row < reelRows; ++row) {
    if (!machine().IsWin(row)) reels.front()->GetStopSymbol(row)->ChangeState(Symbol::States::Off);
  }
  seen(Ready::NothingWon);
}

void GateBigReelMachine::ResetFreeSpin() {
  for (int row = 0; row < reelRows; ++row) {
    const auto cell = reels.front()->GetStopSymbol(row);
    // Only cells that are still dark go back to their base look; a winning row or a cell in
    // another state is left as it is.
    if (!machine().IsWin(row) && cell->Equals(Symbol::States::Off)) cell->ChangeState(Symbol::States::Base);
  }
}

static const engine::Class<GateBigReelMachine, KitReelMachine> declared("GateBigReelMachine");

}  // namespace tessarine
