// What the reels and their lights do while something may come.
#include <utility>

#include "machines/S016/S016.h"
#include "machines/S016/S016ReelMachine.h"
#include "slot/PayTable.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"

namespace tessarine {

using Sign = NeonSign::State;

// Adds to the count as it goes, so it has to be asked once for each reel, from left to right. With
// free symbols on reels 0 and 2, reels 1 and 3 get the long wait, the others the normal one. For a
// jackpot every reel so far must have its symbol: on reel 2 the count has to be 3.
float S016ReelMachine::nextWait(int reel) {
  ReelSetInfo& info = *reelSetInfo;
  int& count = info.PreSpecialSymbolCount;
  if (info.arrSpecialSymbol.at(reel)) ++count;
  const bool mayCome = info.HasFreeGameSymbol
                           ? count != 3 && ((reel == 1 && count >= 1) || (reel == 3 && count >= 2))
                           : info.HasJackpotSymbol && count == reel + 1;
  return mayCome ? spinDelay : stopDuration;
}

void S016ReelMachine::CheckReelLineEffect(int reel) {
  if (wasStopped()) return;
  const ReelSetInfo& info = *reelSetInfo;
  const bool isSpecial = info.arrSpecialSymbol.at(reel);
  if (isSpecial && info.HasFreeGameSymbol) {
    freeSymbolLands(reel);
  } else if (isSpecial && info.HasJackpotSymbol) {
    jackpotSymbolLands(reel);
  } else if (info.SpecialSymbolCount > 0) {
    // A plain reel matters only once a special symbol has landed before it.
    otherSymbolLands(reel);
  }
}

void S016ReelMachine::freeSymbolLands(int reel) {
  const int count = ++reelSetInfo->SpecialSymbolCount;
  const auto& light = lights.at(reel);
  // The third symbol decides it: all are held, and no further reel is delayed.
  if (count == 3) {
    hold(reel, Symbol::States::PreWin);
    light->setActive(true);
    return;
  }
  if (count == 1 && reel <= 2) {
    startRainbow();
    machine().neonsignEffect->Show(Sign::FreeSymbol);
  }
  // On reel 3 a wait needs two symbols. The last reel never gets in here with fewer than three, so
  // reel + 1 stays on the machine.
  if (reel <= 2 || (reel == 3 && count >= 2)) {
    light->setActive(true);
    reels.at(reel + 1)->isSpinDelay = true;
    hold(reel, Symbol::States::PreWin);
  }
}

void S016ReelMachine::jackpotSymbolLands(int reel) {
  // Compares the count before this symbol with the reel, so a gap ends the chance: a first symbol
  // on reel 1 compares 0 with 1 and starts nothing.
  if (reelSetInfo->SpecialSymbolCount++ != reel) return;
  startRainbow();
  machine().neonsignEffect->Show(Sign::JackpotSymbol);
  hold(reel, Symbol::States::PreWin);
  lights.at(reel)->setActive(true);
  if (IsLastReel(reel)) {
    endRainbow();
  } else {
    lights.at(reel + 1)->setActive(true);
  }
}

void S016ReelMachine::otherSymbolLands(int reel) {
  const ReelSetInfo& info = *reelSetInfo;
  const int count = info.SpecialSymbolCount;
  // The delay of this reel is used up; its light goes out in the base game but stays on in free
  // spins.
  if (std::exchange(reels.at(reel)->isSpinDelay, false)) lights.at(reel)->setActive(isFreeSpin());
  // One free symbol keeps the tension up to reel 1, two keep it up to reel 3. Otherwise sign,
  // lights and held symbols go back to normal. A jackpot that misses a reel comes here at once.
  if (info.HasFreeGameSymbol && (reel < 2 || (reel <= 3 && count > 1))) {
    if (count > 2) return;
    if (reel == 1 || reel == 3) lights.at(reel + 1)->setActive(true);
    reels.at(reel + 1)->isSpinDelay = true;
    return;
  }
  endRainbow();
  machine().HideNeonsign();
  hold(reel, Symbol::States::Base);
  ReelLineEffectAllHide();
}

// The special symbols up to this reel.
void S016ReelMachine::hold(int lastReel, Symbol::States state) {
  for (int reel = 0; reel <= lastReel; ++reel) {
    for (int row = 0; row < reelRows; ++row) {
      const auto cell = cellAt(row, reel);
      // Special symbols have numbers above Wild.
      if (cell->Index > SymbolType::Wild) cell->ChangeState(state);
    }
  }
}

void S016ReelMachine::ReelLineEffectAllHide() {
  for (const auto& light : lights) light->setActive(false);
}

void S016ReelMachine::SetForcedStopReels() {
  const SlotInfo& info = slotInfo();
  ReelLineEffectAllHide();
  for (int reel = 0; reel < reelCols; ++reel) {
    // After a jackpot every reel is lit, after free games those with their symbol in window.
    const bool isWon = info.IsWinJackpot || (info.IsWinFreeGames && PayTable::CheckReelSpecialSymbol(
                                                                        window, data.free.symbol, reel));
    lights.at(reel)->setActive(isWon);
  }
  if (isPlayRainbowSound) machine().HideNeonsign();
  endRainbow();
  KitReelMachine::SetForcedStopReels();
}

}  // namespace tessarine
