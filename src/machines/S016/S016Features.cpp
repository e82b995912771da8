// The games that are played while the reels turn, as far as they concern the reels and what these have won.
#include <algorithm>

#include "engine/Random.h"

#include "foundation/SoundManager.h"
#include "machines/S016/S016.h"
#include "machines/S016/S016Animator.h"
#include "machines/S016/S016FreeGameInfo.h"
#include "machines/S016/S016FreeWild.h"
#include "machines/S016/S016ReelMachine.h"
#include "machines/S016/S016Symbol.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"

namespace tessarine {

using Game = S016FreeGameInfo::Game;

// Sets the game up, then the time that the reels turn, then the father's opening clip. The game's
// number comes with the spin and also picks the music, which is changed in the base game alone:
// game 3 there plays "bgm_bonus3.mp3".
void S016ReelMachine::startGame() {
  const int game = spinInfo.BonusGameNo;
  if (!isFreeSpin()) {
    playMusic({fmt::format("bgm_bonus{}.mp3", game), 0.5f});
  }
  freeInfo->BonusGameInit(game);
  SetSpinDuration(freeInfo->SpinDealyTime(game));
  uiAnimator->FreeSpinStart(game);
  // These two games let the reels go themselves at their end, through SetReadyToStopReels(). In
  // the others the reels needn't wait for that.
  isReadyToStopReels = game != Game::LongWild && game != Game::MultiplierGame;
}

void S016ReelMachine::ChangeBigWildResultSymbol() {
  for (int reel = 0; reel < reelCols; ++reel) {
    // Reels without a wild keep the state of their symbols.
    if (!freeWild->ContainsWildSymbol(reel)) continue;
    for (int row = 0; row < reelRows; ++row) cellAt(row, reel)->ChangeState(Symbol::States::Base);
  }
}

// ---- the multiplier ----

bool S016ReelMachine::isBigChance() const {
  // No baby carries 1 or 20, so these are the two answers that the plates decide between.
  return spinInfo.Multiplier == 1 || spinInfo.Multiplier == 20;
}

// A touch leads on at once.
void S016ReelMachine::showMultiplier() {
  multiEvent = false;
  // The plain win is counted first, from 0; payMultiplier() later counts on from there to the
  // multiplied sum.
  countGame(0, reelSetInfo->WinPayout, {});
  after(object(), 1.5f, {this, &S016ReelMachine::MultiGameResult});
}

void S016ReelMachine::MultiGameResult() {
  // Both the touch and the timer may arrive here; whichever is second finds the flag set and does
  // nothing, so the win isn't multiplied twice.
  if (std::exchange(multiEvent, true)) return;
  // Times 1 leaves the payout as it is, so there is nothing more to count.
  if (spinInfo.Multiplier == 1) {
    uiAnimator->FreeIdle();
    freeInfo->AllHideCharacterMultiplier();
    endMultiplier();
    return;
  }
  uiAnimator->MultiWin();
  // A 20 comes from a plate, so no baby returns with it.
  if (spinInfo.Multiplier != 20) freeInfo->MultiBonusGameResult();
  after(object(), 0.5f, {this, &S016ReelMachine::payMultiplier});
}

void S016ReelMachine::payMultiplier() {
  SlotInfo& info = slotInfo();
  // The total is taken to hold the plain win already, so just the difference is added: 300 times 5
  // is 1500, which adds 1200. A negative multiplier counts as 0, since the cast would turn it into
  // a huge number.
  const std::uint64_t plain = reelSetInfo->WinPayout,
                      paid = plain * static_cast<std::uint64_t>(std::max(0, spinInfo.Multiplier));
  freeInfo->AllHideCharacterMultiplier();
  (isFreeSpin() ? info.FreeGamesTotalPayout : info.WinTotalPayout) += paid - plain;
  countGame(plain, paid, {this, &S016ReelMachine::endMultiplier});
}

// Whoever ran off is back before the father is done.
void S016ReelMachine::endMultiplier() {
  // This also empties the places, so half a second later the babies are put into empty ones and
  // SetIndex() doesn't force them to idle. The state changes last, once the panel is hidden.
  freeInfo->AllCharacterInfoReset();
  after(object(), 0.5f, {this, [this] {
                           freeInfo->SetAllCharacterIndex(true);
                           uiAnimator->HideFreeGameUIWin();
                           ChangeState(isFreeSpin() ? States::FreeEnd : States::NormalBonusEnd);
                         }});
}

// ---- the hunt for free games ----

void S016ReelMachine::CheckTargetSymbol() {
  targetSymbolIndexList.clear();
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int row = 0; row < reelRows; ++row) {
      if (window(row, reel) <= 3) targetSymbolIndexList.push_back(cellNumber(reel, row));
    }
  }
  // Mixed, because TargetAttackEvent() takes its targets from the front of the list.
  engine::Random::shuffle(targetSymbolIndexList);
}

void S016ReelMachine::ShowAllTargetSymbol() {
  ChangeAllSymbolState(Symbol::States::Base);
  for (const int target : targetSymbolIndexList) targetCell(target).ShowTarget();
}

S016Symbol& S016ReelMachine::targetCell(int target) const {
  // Cells are numbered down each reel in turn: with 3 rows, 7 is row 1 of reel 2.
  return static_cast<S016Symbol&>(*cellAt(target % reelRows, target / reelRows));
}

// The father charges his toy, shoots, and looks at what he has done.
engine::Routine S016ReelMachine::TargetAttackEvent() {
  const auto show = [this](int form) {
    for (int i = 0; i < Shooter->childCount(); ++i) Shooter->child(i)->setActive(i == form);
  };
  // There is never more than one shot to a target: 5 free games with 3 targets make 3 shots, and a
  // negative count makes none.
  const auto shots =
      std::min(static_cast<std::size_t>(std::max(0, spinInfo.FreeGameCount)), targetSymbolIndexList.size());
  for (std::size_t i = 0; i < shots; ++i) {
    const int target = targetSymbolIndexList[i];
    show(0);
    Shooter->setActive(true);
    playSound("se_laser3");
    co_await engine::seconds(0.7f);
    show(1);
    // Counted from the middle of a window of 5 by 3: target 7 gives x 0 and y 0, and target 0
    // gives x -2 and y 1.
    const auto x = static_cast<float>(target / reelRows - 2), y = static_cast<float>(1 - target % reelRows);
    // The flight lasts 1 second and the next round begins after 1.5, so the shooter is back in its
    // place and hidden before it is charged again.
    AddTween(Shooter, TweenMoveTo(x * 125, y * 131 - 280, 0, 1, Tween::easeInQuint)
                          .EndEvent({this, [this, target] {
                                       Shooter->setPosition({0, -216, 0});
                                       Shooter->setActive(false);
                                       freeWild->BatteryActive(target);
                                       targetCell(target).ChangeState(Symbol::States::Base);
                                     }}));
    co_await engine::seconds(0.8f);
    uiAnimator->Attack();
    co_await engine::seconds(0.7f);
  }
  // One last charge without a shot, which also plays when there was no target; it ends in the
  // third form.
  show(0);
  Shooter->setActive(true);
  playSound("se_laser3");
  co_await engine::seconds(1);
  show(2);
  co_await engine::seconds(1.5f);
  Shooter->setActive(false);
  uiAnimator->Gathering4();
  freeWild->BatteryMove();
  ChangeState(States::BonusResult);
}

}  // namespace tessarine
