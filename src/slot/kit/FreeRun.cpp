/*
 * Keeps a run of free spins going, with its count and total in SlotInfo. start() opens the run,
 * answered() takes one game off, and goOn() asks the root whether to spin again or to end and show
 * the total.
 */
#include "slot/kit/FreeRun.h"

#include "slot/SlotInfo.h"
#include "slot/UIInformation.h"
#include "slot/UINormalWin.h"
#include "slot/kit/KitReelMachine.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {

bool FreeRun::runs() const {
  return slotInfo().IsRemainFreeGames();
}

void FreeRun::start(std::optional<int> games, std::uint64_t won) {
  SlotInfo& info = slotInfo();
  isCounted_ = games.has_value();
  multiplier = 1;
  info.FreeGamesTotalPayout = won;
  info.OldFreeGamesCount = 0;
  info.FreeGamesCount = games.value_or(0);
  info.IsWinFreeGames = false;
  info.IsFreeGamesPlayBgm = true;
  info.IsRemainFreeGames(true);
  machine_.ticker().InitFreeGames(won);
}

void FreeRun::add(int games) {
  SlotInfo& info = slotInfo();
  // The old count is taken before the addition: with 3 left and 5 won it holds 3, and the new one
  // is 8.
  info.OldFreeGamesCount = info.FreeGamesCount;
  info.FreeGamesCount += games;
}

void FreeRun::answered() {
  // A run without a number keeps its count at 0 instead of going below it.
  if (isCounted_) machine_.ticker().CountFreeGame(--slotInfo().FreeGamesCount);
}

void FreeRun::goOn() {
  if (machine_.isRunOver()) {
    end();
  } else {
    machine_.ChangeState(machine_.round.states.autoPlay);
  }
}

// Nobody knows what a run without a number needed to end. The server may have ended it.
void FreeRun::resume() {
  if (machine_.isUnread() && !isCounted_) {
    end();
  } else {
    goOn();
  }
}

void FreeRun::end() {
  SlotInfo& info = slotInfo();
  info.IsResponseError = false;
  info.FreeGamesCount = 0;
  info.IsRemainFreeGames(false);
  for (const KitReelMachine* set : machine_.sets())
    set->normalWin->HideWinPopup();  // it would lie on the total
  machine_.showTotal();
}

}  // namespace tessarine
