// The reel set in the bonus games.
#include "engine/Random.h"

#include "foundation/SoundManager.h"
#include "machines/S004/S004.h"
#include "machines/S004/S004ReelMachine.h"
#include "machines/S004/S004Symbol.h"
#include "machines/S004/bonus/S004BonusGame.h"
#include "shell/Tween.h"
#include "slot/PayTable.h"
#include "slot/SymbolType.h"
#include "slot/kit/KitReel.h"

namespace tessarine {

S004BonusGame& S004ReelMachine::game() const {
  return machine().arrBonusGames.front()->GetGame();
}

// ---- a spin ----

void S004ReelMachine::takeSpin(int record) {
  spinInfoIndex = record;
  readWindow();
  spinInfoIndex = reelSetIndex;
  spinInfo.itemList.clear();  // candies lie only in paid and free spins
}

void S004ReelMachine::BonusSpin(const StopOrder& order) {
  Spin();
  arrNextIndex = order;
  for (const auto& reel : reels) reel->spinDuration = game().data.spinDuration;
  PayTable::CheckAllSpecialSymbol(window, *reelSetInfo, ReelSetData::Special::none,
                                  ReelSetData::Special::none, ReelSetData::Special::none);
  layWindow();
  hideWilds();
  splice();
  if (IsWin()) findLines();
  SetReadyToStopReels();
  ChangeState(reelSetIndex == 0 ? States::BonusGameUpdate : States::Ready);
  StartSpin();
}

// A character stands before them. What lies behind him is of no account, as long as sweets and gaps take
// turns.
void S004ReelMachine::hideWilds() {
  for (int reel = 0; reel < reelCols; ++reel) {
    const bool isFull = window(0, reel) != SymbolType::Blank;
    for (int row = 0; row < reelRows; ++row) {
      if (window(row, reel) != SymbolType::Wild) continue;
      serverReelStrips(row, reel) =
          row == 1 && isFull ? SymbolType::Blank : engine::Random::below(machine().round.normalSymbols);
    }
  }
}

void S004ReelMachine::GirlSpin() {
  BonusSpin(arr123);
  isGirlSpin_ = true;
  reels.front()->isStopReady = false;
}

float S004ReelMachine::nextWait(int reel) {
  return isBonusSpin() ? game().data.stopDuration : KitReelMachine::nextWait(reel);
}

// Of all boxes one is heard.
std::string S004ReelMachine::spinSound() const {
  return reelSetIndex == (isGirlSpin_ ? 1 : 0) ? data.spinSound : std::string();
}

void S004ReelMachine::reelFalls(KitReel& reel) {
  if (isBonusSpin()) game().reelFalls(reel.index);
}

void S004ReelMachine::ShowWinLineAndSymbol(bool isHeard) {
  if (!IsWin()) return;
  if (isHeard) soundWin();
  ShowAllWinLineAndSymbol();
  machine().OnWinEffect();
}

// ---- the girl's boxes ----

void S004ReelMachine::reelTurns(KitReel& reel) {
  if (!isGirlSpin_ || !isForcedStopReels || !isLast(reel)) return;
  isGirlSpin_ = isForcedStopReels = false;
  SetForcedStopGirlReels();
}

void S004ReelMachine::SetForcedStopGirlReels() {
  KitReelMachine::SetForcedStopReels();
  const auto middle = cellAt(1, 1);
  static_cast<S004Symbol&>(*middle).SetMultipleSymbol(middle->Index, middle->stopIndex, spinInfo.Multiplier);
}

// A box shows what it has won, and a moment later it stops the one below.
void S004ReelMachine::bonusReelsRest() {
  if (reelSetIndex == 0) {
    stopSound(data.spinSound);
    game().SetEndResult();
    return;
  }
  S004ReelMachine& next = machine().GetReelMachine(reelSetIndex - 1);
  YellowLineEff->setActive(false);
  if (next.YellowLineEff) next.YellowLineEff->setActive(true);
  game().Result(*this, true);
  after(object(), 1.5f, {&next, &S004ReelMachine::OnClickStopButton});
}

}  // namespace tessarine
