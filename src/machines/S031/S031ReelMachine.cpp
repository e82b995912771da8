/*
 * Lights the reels while a feature is still possible, decides what a result wins and presents it.
 * As reels fall, CheckReelLineEffect counts free symbols and eggs and changes the spin time of the
 * next reel when enough have come. decide then chooses free games, the egg bonus or lines, and
 * play carries the two features on after a pause. While IsRemainBonusGames is set, the same reels
 * serve the nest: each falling reel is reported to S031BonusGame, and control goes there once they
 * rest.
 */
#include "machines/S031/S031ReelMachine.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/S031/S031.h"
#include "machines/S031/S031BonusGame.h"
#include "machines/S031/S031Effects.h"
#include "machines/S031/S031Symbol.h"
#include "machines/S031/S031UIInformation.h"
#include "shell/Tween.h"
#include "slot/PayTable.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/kit/KitReel.h"

namespace tessarine {

using Light = S031ReelLineEffect::EffectType;
using Sign = S031NeonsignEffect::States;
constexpr int eggs = S031Symbol::egg;  // of all values

const ReelSetData& S031ReelMachine::setData() {
  static const ReelSetData data = [] {
    ReelSetData set;
    set.states = ReelSetData::States::of<States>();
    set.fillers.paid = {0, 1, 2, 3, 4, 5, 6, 7};
    set.stop.snap = ReelSetData::Stop::Snap::Never;
    set.payLines.depth = 3;
    set.oneLine = 1.3f;
    set.allLines = 1.5f;
    set.allSound = true;
    set.allLit = Symbol::States::Win;
    return set;
  }();
  return data;
}

void S031ReelMachine::Init(Slot& slot, int index, int payLines) {
  const std::vector<int> first{-100, 20, 21, 20, -100, 7, -50, 20, -50, 7, 21, 6, -30, 6, 21};
  KitReelMachine::Init(slot, index, payLines);
  // The list runs row by row: entry 7 belongs to the second paying row, reel 2.
  openWith(first);
  for (int i = 0; i < payRows * reelCols; ++i)  // its eggs, too, come back where a spin fails
    serverReelStrips(firstRow + i / reelCols, i % reelCols) = first[i];
  showAllRows(false);
}

// What the mask shows of them.
void S031ReelMachine::showAllRows(bool all) {
  // The pivot returns to the middle before the size changes, whatever the last call left; only the
  // mask of the paying rows gets another one afterwards.
  object().setPivot({0.5f, 0.5f});
  object().setSize({object().size().x, cellPitch() * static_cast<float>(all ? reelRows : payRows)});
  object().setPivot({0.5f, all ? 0.5f : 1});
}

void S031ReelMachine::play() {
  switch (GetState().as<States>()) {
    case States::WinSound:
      if (WaitForSeconds(2)) openFreeGames();
      break;
    case States::WinBonus:
      if (!WaitForSeconds(2)) break;
      slotInfo().IsWinBonusGames = false;
      // Enter has already run by now. This flag switches the spins, stops and sounds of the reels
      // to the bonus until GameEnd clears it.
      slotInfo().IsRemainBonusGames(true);
      ChangeState(States::Ready);
      machine().ChangeState(S031::States::BonusGame);
      break;
    default:
      KitReelMachine::play();
  }
}

// ---- a spin ----

void S031ReelMachine::Spin() {
  darken();
  KitReelMachine::Spin();
}

void S031ReelMachine::BaseSpin() {
  Spin();
  playSound("se_reelstart");
  machine().neonsignEffect->Show(Sign::BonusSpin);
}

void S031ReelMachine::InitReelSymbol(bool isFirstReelStopReady) {
  KitReelMachine::InitReelSymbol(isFirstReelStopReady);
  if (!slotInfo().IsRemainBonusGames()) return;
  // Comes after the base class, so that the halving applies to the duration it leaves.
  for (const auto& reel : reels) reel->spinDuration /= 2;
}

void S031ReelMachine::layWindow() {
  KitReelMachine::layWindow();
  for (int row = firstRow; row < reelRows; ++row) {
    for (int reel = 0; reel < reelCols; ++reel) {
      // Rewritten in place once the base class has laid the window, so only the paying rows are
      // touched.
      int& symbol = serverReelStrips(row, reel);
      if (isEgg(symbol)) symbol = machine().shownValue(symbol);
    }
  }
}

// Each waits until the one before it has landed, unless the player or the eggs are in a hurry.
void S031ReelMachine::releaseNext(KitReel& reel) {
  // The hold is lifted in reelLands. The reel needs a right neighbour, as index + 1 is not
  // checked.
  KitReelMachine::releaseNext(reel);
  if (!wasStopped() && !slotInfo().IsRemainBonusGames()) reels[reel.index + 1]->isStopReady = false;
}

float S031ReelMachine::nextWait(int) {
  return slotInfo().IsRemainBonusGames() ? 2 * stopDuration : stopDuration;
}

// In the bonus, eggs are laid now, before the reel has landed. After a stop by the player only the
// last reel is heard, so the stops don't sound on top of each other.
void S031ReelMachine::reelFalls(KitReel& reel) {
  const bool isSpecial = eggsOn(reel.index) > 0 || reelSetInfo->arrSpecialSymbol.at(reel.index);
  if (slotInfo().IsRemainBonusGames()) {
    machine().BonusGame->CheckReelLine(reel.index);
    playSound("se_reelstop");
  } else if (!wasStopped()) {
    playSound(isSpecial ? "se_specialstop" : "se_reelstop");
  } else if (isLast(reel)) {
    playSound("se_reelstop");
  }
}

void S031ReelMachine::reelLands(KitReel& reel) {
  if (slotInfo().IsRemainBonusGames() && machine().BonusGame->isNewBonusSymbolReel.at(reel.index))
    playSound("se_specialstop");
  if (isLast(reel)) {
    stopSound(spinSound());
  } else {
    reels[reel.index + 1]->isStopReady = true;
  }
}

void S031ReelMachine::allReelsRest() {
  if (slotInfo().IsRemainBonusGames()) {
    ChangeState(States::Ready);
    // Result makes the nest judge the spin in its next GameUpdate.
    machine().BonusGame->ChangeState(S031BonusGame::States::Result);
  } else {
    KitReelMachine::allReelsRest();
  }
}

// ---- while something may come ----

int S031ReelMachine::eggsOn(int reel) const {
  int count = 0;
  for (int row = 0; row < payRows; ++row) count += isEgg(window(row, reel));
  return count;
}

void S031ReelMachine::darken() {
  AllChangeReelLineEffect(Light::None);
}

void S031ReelMachine::startTeaser() {
  endRainbow();
  startRainbow(0.7f);
  SoundManager::Instance().PauseBGM();
}

void S031ReelMachine::endTeaser() {
  // Music resumes only if endRainbow reports that there was one to end and the BGM is switched on.
  if (endRainbow() && SoundManager::Instance().IsBgmOn()) SoundManager::Instance().ResumeBGM();
}

// Needs a reel to the right, so callers leave out the last one.
void S031ReelMachine::awaitNext(int reel) {
  startTeaser();
  reels[reel + 1]->spinDuration = spinDelay;
  showFrame(reel + 1, Light::Rainbow);
}

// After a stop only the last reel matters, where showWinner lights what was won. Otherwise the
// reel's frame is cleared first, then free symbols and eggs may light it in this order, so the
// light of eggs replaces that of free symbols.
void S031ReelMachine::CheckReelLineEffect(int reel) {
  const SlotInfo& info = slotInfo();
  if (info.IsRemainBonusGames()) return;
  const bool isLast = reel == lastReelIndex;
  if (wasStopped()) {
    if (isLast) showWinner();
    return;
  }
  showFrame(reel, Light::None);
  freeSymbolsLand(reel);
  eggsLand(reel);
  if (!isLast) return;
  endTeaser();
  if (!info.IsWinFreeGames && !info.IsWinBonusGames) darken();
}

// Free symbols land on reels 0, 2 and 4.
void S031ReelMachine::freeSymbolsLand(int reel) {
  // A free symbol helps only if no earlier reel has missed: reel 2 needs a count of 2, since 2 > 2
  // / 2, and reel 4 needs 3. Counts of 1 at reel 1 and 2 at reel 3 make the next reel awaited. If
  // reel 2 misses after reel 0 had one, reel 0 goes dark and the teaser ends, unless eggs keep
  // them going.
  int& count = reelSetInfo->PreSpecialSymbolCount;
  if (reelSetInfo->arrSpecialSymbol.at(reel)) {
    if (++count <= reel / 2) return;  // one is missing
    if (reel == 0) startTeaser();
    machine().neonsignEffect->Show(Sign::Free);
    showFrame(reel, Light::Free);
    SetSymbolStateToReel(reel, SymbolType::Free, Symbol::States::Win);
  } else if (reel % 2 == 1 && count == (reel + 1) / 2) {
    awaitNext(reel);
  } else if (reel == 2 && count == 1) {
    // Holds the eggs of reels 0 and 1 only, because eggsLand runs after this method.
    const bool awaitsEggs = reelSetInfo->SpecialSymbolCount > 1;
    if (!awaitsEggs || eggsOn(0) == 0) showFrame(0, Light::None);
    if (!awaitsEggs) endTeaser();
    SetSymbolStateToReel(0, SymbolType::Free, Symbol::States::Base);
  }
}

void S031ReelMachine::eggsLand(int reel) {
  // From two eggs on, the next reel is awaited, even if this one brought none. With one egg each
  // on reels 0 and 1, both are lit and reel 2 gets the rainbow. The last reel is lit only if it
  // has an egg itself and the count reaches the five that decide asks for.
  const int landed = eggsOn(reel);
  int& count = reelSetInfo->SpecialSymbolCount;
  count += landed;
  if (landed > 0) SetSymbolStateToReel(reel, eggs, Symbol::States::Win);
  if (reel == lastReelIndex) {
    if (landed > 0 && count >= 5) showFrame(reel, Light::Bonus);
  } else if (count >= 2) {
    for (int i = 0; i <= reel && landed > 0; ++i) {
      if (eggsOn(i) > 0) showFrame(i, Light::Bonus);
    }
    if (landed > 0) machine().neonsignEffect->Show(Sign::Bonus);
    awaitNext(reel);
  }
}

// After a stop nothing was awaited.
void S031ReelMachine::showWinner() {
  // The frames are set anew from the result, since no reel was followed on its way. Free symbols
  // come second, so their light stays on a reel that qualifies for both.
  darken();
  endTeaser();
  for (int reel = 0; reel < reelCols; ++reel) {
    if (slotInfo().IsWinBonusGames && eggsOn(reel) > 0) showFrame(reel, Light::Bonus);
    if (slotInfo().IsWinFreeGames && reelSetInfo->arrSpecialSymbol.at(reel)) showFrame(reel, Light::Free);
  }
}

// ---- cells ----

engine::Ref<S031Symbol> S031ReelMachine::Get031Symbol(int row, int reel) const {
  // row counts over all reelRows, while window counts the paying ones only. The cast is unchecked
  // and relies on the cells being S031Symbol.
  return static_cast<S031Symbol*>(reels.at(reel)->GetStopSymbol(row).get());
}

void S031ReelMachine::ChangeAllSymbolStates(Symbol::States state) {
  for (const auto& reel : reels) reel->ChangeAllSymbolState(state);
}

void S031ReelMachine::SetSymbolMode(bool isBonus) {
  for (const auto& reel : reels) {
    for (const auto& cell : reel->symbolList) static_cast<S031Symbol&>(*cell).SetPlayMode(isBonus);
  }
}

void S031ReelMachine::SetSymbolStateToReel(int reel, int symbol, Symbol::States state) {
  for (int row = firstRow; row < reelRows; ++row) {
    const auto cell = Get031Symbol(row, reel);
    // Eggs can have an index above the constant, so a request for eggs has to accept those too.
    if (cell->Equals(symbol) || (symbol == eggs && cell->Index > eggs)) cell->ChangeState(state);
  }
}

void S031ReelMachine::ShowSymbolWin(int symbol) {
  ChangeAllSymbolStates(Symbol::States::Off);
  for (int reel = 0; reel < reelCols; ++reel) SetSymbolStateToReel(reel, symbol, Symbol::States::Win);
}

// ---- the answer ----

// Eggs and free symbols count apart; free games hold against eggs.
void S031ReelMachine::decide() {
  constexpr int none = ReelSetData::Special::none;
  specialSymbolCount = PayTable::CheckAllSpecialSymbol(window, *reelSetInfo, SymbolType::Free, none, none);
  // This count hides the constant of the same name within decide. Three free symbols with six eggs
  // give free games, two with five the bonus, and two with four go on to the lines.
  int eggs = 0;
  for (int reel = 0; reel < reelCols; ++reel) eggs += eggsOn(reel);
  if (specialSymbolCount >= 3) {
    winFreeGames();
  } else if (eggs >= 5) {
    winBonus();
  } else {
    winLines();
  }
}

void S031ReelMachine::lightWin(bool isBig) {
  machine().Mother->setTrigger(isBig ? "bigWin" : "win");
}

void S031ReelMachine::presentNothing() {
  darken();
  machine().showSign(isFreeSpin() ? RoundData::Moment::FreeSpin : RoundData::Moment::Over);
  ChangeAllSymbolState(Symbol::States::Base);
  KitReelMachine::presentNothing();
}

// ---- free games ----

void S031ReelMachine::presentFreeGames() {
  playSound("me_congratulation");
  machine().neonsignEffect->Show(Sign::FreeWin);
  lightWin(false);
  ShowSymbolWin(SymbolType::Free);
  // play stays in this state for 2 s and then calls openFreeGames.
  enter(States::WinSound);
}

// Those won among free games need no choice.
void S031ReelMachine::openFreeGames() {
  ChangeState(States::Ready);
  // Cleared on both paths, but only free games won among others report FeatureOver here; a first
  // win goes on through the choice of a package.
  slotInfo().IsWinFreeGames = false;
  if (!isFreeSpin()) {
    machine().offerPackages();
    return;
  }
  machine().ticker().CountFreeGames(slotInfo().FreeGamesCount, "se_freecount", true, 1, 0, false);
  machine().autoPlayTime = 1.3f;
  seen(Ready::FeatureOver);
}

// ---- eggs ----

void S031ReelMachine::presentBonus() {
  // Leaves play without a feature to drive for half a second. Enter then reads the eggs from the
  // window, and WinBonus waits 2 s before the root changes to BonusGame.
  ChangeState(States::Ready);
  after(object(), 0.5f, {this, [this] {
                           darken();
                           machine().ticker().WinBonusGame();
                           playSound("se_bonuswin");
                           ShowSymbolWin(eggs);
                           machine().neonsignEffect->Show(Sign::BonusWin);
                           machine().SetGameMode("bonus game", true);
                           machine().BonusGame->Enter();
                           enter(States::WinBonus);
                         }});
}

void S031ReelMachine::OnEndBonusOrFreeGame() {
  // The nest calls this at its very end, when the root is back in its state Spin.
  seen(Ready::FeatureOver);
}

static const engine::Class<S031ReelMachine, KitReelMachine> declared("S031ReelMachine");

}  // namespace tessarine
