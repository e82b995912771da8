/*
 * Runs the reels of the werewolf machine from the answer to the end of the free games. In a free
 * game layWindow() puts marks over the wilds and attack() starts the wolf, whose clips call back
 * to show the marks and sink the box. present() then shows the result and may add games, while
 * presentFreeGames() hands over to a timed routine. As reels land, CheckReelLineEffect() starts or
 * ends the teaser of frames, sounds and sign. steps_ is the depth that box and wolf share.
 */
#include "machines/S013/S013ReelMachine.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/SoundManager.h"
#include "machines/S013/S013Animator.h"
#include "machines/S013/S013FreeWild.h"
#include "machines/S013/S013NeonsignEffect.h"
#include "machines/S013/S013Symbol.h"
#include "shell/Tween.h"
#include "slot/PayTable.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIInformation.h"
#include "slot/kit/KitReel.h"
#include "slot/kit/KitSlot.h"
#include "slot/kit/ReelLineEffect.h"

namespace tessarine {

using Frame = ReelLineEffect::EffectType;
using Sign = S013NeonsignEffect::States;

const ReelSetData& S013ReelMachine::setData() {
  static const ReelSetData data = [] {
    ReelSetData set;
    set.resultLog = "S013ReelMachines.OnResponseSuccess():: ";
    set.states = ReelSetData::States::of<States>();
    // Stopped reels pass through FreeCheck first, where play() holds the result back for 0.6
    // seconds if free games were won.
    set.states.stopped = States::FreeCheck;
    set.fillers = {.paid = {0, 1, 2, 3, 4, 5, 6, 7, 20, 21, 23},
                   .free = {0, 1, 2, 3, 4, 5, 6, 7, 20},
                   .opens = {23, 21, 23, 21, 23, 7, 6, 20, 5, 4, 3, 20, 3, 20, 3}};
    set.teaser = {.rule = ReelSetData::Teaser::Rule::Scatter, .endsAtThree = true};
    set.stop.sound = "se_reelstop";
    set.bonus = {.symbol = SymbolType::Bonus, .least = 99};  // adds free games, and wins nothing
    set.counter = {.place = {0, -135}, .parent = "ReelObject"};
    set.bigWin = set.allLines = 1;
    set.allSound = true;
    set.jackpotSound = "se_congratulation";
    set.jackpotRests = true;
    set.freeRest = 1;
    return set;
  }();
  return data;
}

void S013ReelMachine::Init(Slot& slot, int index, int payLines) {
  KitReelMachine::Init(slot, index, payLines);
  freeWild->CreatefreeWild(reelCols, payRows);
  // Both rest places are taken before the wolf comes in, since sink() measures each depth from
  // them.
  box_ = {object().parent(), object().parent()->position()};
  wolf_ = {&uiAnimator->object(), uiAnimator->object().position()};
  uiAnimator->comeIn();
}

void S013ReelMachine::play() {
  switch (GetState().as<States>()) {
    case States::FreeCheck:
      if (WaitForSeconds(slotInfo().IsWinFreeGames ? 0.6f : 0)) ChangeState(States::Result);
      break;
    default:
      KitReelMachine::play();
  }
}

void S013ReelMachine::Spin() {
  // The old marks only fade here; layWindow() clears them when the next answer is laid.
  freeWild->ChangeState(S013FreeWild::States::FadeOut);
  reelSpecialSymbolSound = false;
  AllChangeReelLineEffect(Frame::None);
  KitReelMachine::Spin();
}

// ---- the answer ----

// Below a mark the reel shows another symbol.
void S013ReelMachine::layWindow() {
  KitReelMachine::layWindow();
  // Cleared before the test, so that a paid spin starts without marks too.
  freeWild->Clear();
  if (!isFreeSpin()) return;
  const Grid wins = PayTable::WinningCells(window, spinInfo.winLineList);
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int row = 0; row < payRows; ++row) {
      if (window(row, reel) != SymbolType::Wild) continue;
      freeWild->FreeSetting(reel * payRows + row, wins(row, reel) != 0);
      // window keeps the wild; only the strip is changed, to a symbol from 0 to 6.
      serverReelStrips(row, reel) = engine::Random::below(7);
    }
  }
  // Comes last, as the wolf's clips reveal the marks set above.
  attack();
}

// The reels wait until the wolf has done his work.
void S013ReelMachine::attack() {
  playSound("se_reelmove");
  const bool isAngry = spinInfo.Multiplier > 0;
  // An angry attack reveals its marks in eight calls, so the first reel turns longer.
  reels.front()->spinDuration = isAngry ? 5.5f : 2;
  if (isAngry) {
    uiAnimator->AngryModeStart();
  } else {
    uiAnimator->FreeStartAttack();
  }
}

// ---- the result ----

void S013ReelMachine::present() {
  const bool wasFree = isFreeSpin();  // the result may begin free games
  const SlotInfo& info = slotInfo();
  // The teaser is still running although nothing came of it; a win keeps its frames and sign.
  if (isPlayRainbowSound && !info.IsWinFreeGames && !info.IsWinJackpot) endTeaser();
  endRainbow();
  KitReelMachine::present();
  if (!wasFree) {
    // The moon is emptied only after a paid spin that brought neither free games nor a jackpot.
    if (!isFreeSpin() && !info.IsWinJackpot) uiAnimator->FreeSymbolInit();
    return;
  }
  if (spinInfo.FreeGameCount > 0) {
    ChangeState(States::Bonus);  // while the win is still being counted
    run(BonusSymbolEvent());
  }
  if (uiAnimator->IsAngryMode) uiAnimator->AngryModeEnd();
}

void S013ReelMachine::presentFreeGames() {
  playSound("se_wolf");
  showSign(Sign::FreeSymbolWin);
  ShowWinSymbol(SymbolType::Free);
  machine().free.start(gamesWon());
  machine().startFreeMusic();
  machine().ticker().CountFreeGames(gamesWon(), "se_freecount", true, 2, 0, false);
  ChangeState(States::WinFree);
  run(openFreeGames());
}

// The waits add up to 6.7 seconds: one before the wolf stirs, 1.2 for the villagers' change clip,
// and 4.5 with the new pictures.
engine::Routine S013ReelMachine::openFreeGames() {
  co_await engine::seconds(1);
  uiAnimator->StartFreeGame();
  ChangeWinSymbol(Symbol::States::Win);
  ChangeAllSymbolState(Symbol::States::PreWin);
  co_await engine::seconds(1.2f);
  playSound("se_congratulation");
  // Swapped only after the change clip has had its time, since eachCell() ends with all symbols in
  // Base.
  ChangeWolf();
  co_await engine::seconds(4.5f);
  machine().autoPlayTime = 0.6f;
  nextFreeGame();
}

void S013ReelMachine::ShowAllWinLineAndSymbol() {
  KitReelMachine::ShowAllWinLineAndSymbol();
  // The marks cover the wilds, so they must show win and loss themselves.
  if (isFreeSpin()) freeWild->ChangeState(S013FreeWild::States::Reslut);
}

void S013ReelMachine::lightWin(bool) {
  uiAnimator->cheer();
}

void S013ReelMachine::winCounted() {
  // A count that ends during Bonus or WinFree must not move the round on; their routines do that.
  if (EqualsState(States::Ready)) KitReelMachine::winCounted();
}

void S013ReelMachine::jackpotSeen() {
  AllChangeReelLineEffect(Frame::None);
}

// Each symbol that adds a game says so.
engine::Routine S013ReelMachine::BonusSymbolEvent() {
  // With two such symbols the routine takes 2.5 seconds: half a second for each, half for the
  // counter and one while the box rises.
  machine().free.add(spinInfo.FreeGameCount);
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int row = 0; row < payRows; ++row) {
      if (window(row, reel) != SymbolType::Bonus) continue;
      cellAt(row, reel)->ChangeState(Symbol::States::Etc);
      playSound("se_freeadd");
      co_await engine::seconds(0.5f);
    }
  }
  machine().ticker().CountFreeGames(slotInfo().FreeGamesCount, {}, false, 0.8f, 0, false);
  co_await engine::seconds(0.5f);
  playSound("se_reelmove");
  ReelBoxMove(ReelState::Up);
  co_await engine::seconds(1);
  ChangeState(States::FreeEnd);
}

// ---- free games ----

void S013ReelMachine::ChangeWolf() {
  eachCell(&S013Symbol::ChangeWolfSymbol);
}

void S013ReelMachine::ChangeHuman() {
  eachCell(&S013Symbol::ChangeHumanSymbol);
}

void S013ReelMachine::eachCell(void (S013Symbol::*change)()) {
  for (const auto& reel : reels) {
    // The cast relies on each cell being an S013Symbol.
    for (const auto& cell : reel->symbolList) (static_cast<S013Symbol&>(*cell).*change)();
  }
  // Base is set anew so that clips named after the old picture give way.
  ChangeAllSymbolState(Symbol::States::Base);
}

void S013ReelMachine::endFreeGames() {
  machine().ticker().HideAll();
  machine().startMusic();
  playSound("se_reelmove");
  // The box rises alone and steps_ returns to 0; the wolf has AnimatorRestitution for himself.
  ReelBoxMove(ReelState::Restitution);
  freeWild->Clear();
  ChangeHuman();
}

// A step down with each attack, and one back for each added game.
void S013ReelMachine::ReelBoxMove(ReelState move) {
  const float fall = uiAnimator->IsAngryMode ? 0.3f : 0.2f;
  switch (move) {
    case ReelState::Up:
      // From five steps two added games lead to three; from one step they lead to 0, not above the
      // rest place.
      steps_ = std::max(0, steps_ - spinInfo.FreeGameCount);  // an attack may have been lost on the line
      box_.sink(steps_, 0.5f);
      wolf_.sink(steps_, 1);
      break;
    case ReelState::Down:
      ++steps_;
      box_.sink(steps_, fall);
      wolf_.sink(steps_, fall);
      break;
    case ReelState::Restitution:
      steps_ = 0;
      box_.sink(0, 3);
      break;
    case ReelState::AnimatorRestitution:
      wolf_.sink(0, 1);
      uiAnimator->comeIn();
      uiAnimator->moon->play("Moon04");
      break;
  }
}

void S013ReelMachine::Sinks::sink(int steps, float seconds) const {
  // Measured from the rest place and not from the present height, so a move cut short leaves no
  // error. Three steps are 105 below it.
  const float height = top.y - 35 * static_cast<float>(steps);
  AddTween(part, TweenMoveLocal(top.x, height, top.z, seconds, Tween::easeOutSine));
}

// ---- while something may come ----

float S013ReelMachine::nextWait(int reel) {
  return isFreeSpin() ? stopDuration : KitReelMachine::nextWait(reel);
}

// After a press one sound stands for all of them.
void S013ReelMachine::reelLands(KitReel& reel) {
  if (isLast(reel)) stopSound(spinSound());
  if (wasStopped()) return;
  const bool isSpecial = reelSpecialSymbolSound && reelSetInfo->arrSpecialSymbol.at(reel.index);
  playSound(isSpecial ? "se_specialstop" : data.landSound);
}

void S013ReelMachine::SetForcedStopReels() {
  KitReelMachine::SetForcedStopReels();
  // Must come before the loop: endTeaser() clears the frames of all reels, and the loop then
  // lights those of a win.
  endTeaser();
  const SlotInfo& info = slotInfo();
  if (info.IsWinFreeGames) uiAnimator->DirectFreeGame();
  for (int reel = 0; reel < reelCols; ++reel) {
    const bool isFree =
        info.IsWinFreeGames && PayTable::CheckReelSpecialSymbol(window, SymbolType::Free, reel);
    if (isFree) ShowWinSymbol(reel, SymbolType::Free, Symbol::States::Etc, Symbol::States::Base);
    if (isFree || info.IsWinJackpot) showFrame(reel, Frame::Rainbow);
  }
}

void S013ReelMachine::CheckReelLineEffect(int reel) {
  // After a press SetForcedStopReels() lights the frames instead.
  if (wasStopped()) return;
  const bool isSpecial = reelSetInfo->arrSpecialSymbol.at(reel);
  if (isSpecial && reelSetInfo->HasFreeGameSymbol) {
    freeLands(reel);
  } else if (isSpecial && reelSetInfo->HasJackpotSymbol) {
    jackpotLands(reel);
  } else if (reelSetInfo->SpecialSymbolCount > 0) {
    otherLands(reel);
  }
}

void S013ReelMachine::freeLands(int reel) {
  const int count = ++reelSetInfo->SpecialSymbolCount;
  // One or two symbols are shown only while a third can still come; the third itself is shown too,
  // but raises no hope for the next reel.
  const bool mayCome = count < 3 && scatterMayCome(reel, count);
  if (!mayCome && count < 3) return;
  if (count == 1) startTeaser(Sign::FreeSymbol);
  ShowWinSymbol(reel, SymbolType::Free, Symbol::States::Etc, Symbol::States::Base);
  uiAnimator->FreeSymbolFind(count);
  showFrame(reel, Frame::Rainbow);
  if (!mayCome) return;
  soundHope(reel);
  showFrame(reel + 1, Frame::Hold);
}

void S013ReelMachine::jackpotLands(int reel) {
  const int count = ++reelSetInfo->SpecialSymbolCount;
  // The jackpot must run from the first reel without a gap: with symbols on reels 0 and 2 the
  // count at reel 2 is 2, and the method ends here.
  if (reel >= count) return;  // one is missing before it
  showFrame(reel, Frame::Rainbow);
  if (count == 1) {
    startTeaser(Sign::JackpotSymbol);
  } else if (reel < lastReelIndex) {
    soundHope(reel);
  }
  if (reel < lastReelIndex) showFrame(reel + 1, Frame::Jackpot);
}

void S013ReelMachine::otherLands(int reel) {
  const int count = reelSetInfo->SpecialSymbolCount;
  showFrame(reel, Frame::None);
  // Without free symbols the teaser was for the jackpot, whose row this reel has broken.
  if (!reelSetInfo->HasFreeGameSymbol || !scatterMayCome(reel, count)) {
    endTeaser();
  } else if (count < 3) {
    showFrame(reel + 1, Frame::Hold);
  }
}

void S013ReelMachine::soundHope(int reel) {
  // Reels count from 0 and sounds from 1, so reel 1 plays se_line02.
  playSound(fmt::format("se_line{:02}", reel + 1));
}

void S013ReelMachine::startTeaser(StateValue sign) {
  startRainbow();
  // While this is set, reelLands() plays another sound for a reel with a special symbol.
  reelSpecialSymbolSound = true;
  showSign(sign);
}

void S013ReelMachine::endTeaser() {
  endRainbow();
  reelSpecialSymbolSound = false;
  showSign(Sign::None);
  AllChangeReelLineEffect(Frame::None);
}

void S013ReelMachine::showSign(StateValue state) const {
  machine().neonsignEffect->Show(state);
}

static const engine::Class<S013ReelMachine, KitReelMachine> declared("S013ReelMachine", [](auto& c) {
  c.field("uiAnimator", &S013ReelMachine::uiAnimator);
  c.field("freeWild", &S013ReelMachine::freeWild);
  c.field("reelBoxScreen", &S013ReelMachine::reelBoxScreen);
});

}  // namespace tessarine
