/*
 * Runs the reels of the auction machine, where free games, jackpots and paddles can come from one
 * window. decide() settles the outcomes, and the present methods show them, with routines that
 * open the board, place paddles and stamp full rows. While the reels land, arrSpecialSymbol drives
 * the teaser: frames, glows, sounds and jackpot lines. A forced stop drops the teaser and shows
 * its end at once.
 */
#include "machines/S008/S008ReelMachine.h"

#include <algorithm>

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/S008/S008.h"
#include "machines/S008/S008Interface.h"
#include "machines/S008/S008ReelLineEffect.h"
#include "machines/S008/S008Symbol.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIInformation.h"
#include "slot/kit/KitReel.h"
#include "slot/kit/NeonSign.h"

namespace tessarine {

using Frame = S008ReelLineEffect::EffectType;
using Sign = NeonSign::State;

const ReelSetData& S008ReelMachine::setData() {
  static const ReelSetData data = [] {
    ReelSetData set;
    set.states = ReelSetData::States::of<States>();
    // Symbol 23 is a filler in paid games but not in free ones.
    set.fillers = {.paid = {0, 1, 2, 3, 4, 5, 6, 7, 8, 20, 21, 23},
                   .free = {0, 1, 2, 3, 4, 5, 6, 7, 8, 20, 21},
                   .opens = {23, 20, 8, 20, 23, 3, 23, 21, 23, 3, 5, 6, 0, 4, 7}};
    set.jackpot = {SymbolType::Jackpot, 1};
    // Bonus follows FreeGames because one window can win the free games and also bring paddles for
    // the board they open.
    set.order = {Outcome::Jackpot, Outcome::Win, Outcome::FreeGames, Outcome::Bonus};
    set.payLines.depth = 3;
    set.counter.place = {0, -330};
    set.bigWin = set.allLines = 1.5f;
    set.winSound = "se_win";
    set.jackpotSound.clear();
    set.allLit = Symbol::States::Win;
    return set;
  }();
  return data;
}

void S008ReelMachine::Spin() {
  // Lets the stop button work again, which S008 refuses while the flag is set.
  isAllReelBounceDown = false;
  endTeaser();
  machine().uiInterface->ClearJackpots();
  KitReelMachine::Spin();
}

// ---- the answer ----

// A jackpot stays on its meter until it has been celebrated.
void S008ReelMachine::OnResponseSuccess() {
  KitReelMachine::OnResponseSuccess();
  if (!slotInfo().IsWinJackpot) machine().uiInterface->ShowPrizes();
}

// Paddles count from the window on that opens their board.
void S008ReelMachine::decide() {
  // Stored before the base decides, so that the kind and meter of a jackpot can be read from it.
  jackpotCount = countOf(SymbolType::Jackpot);
  KitReelMachine::decide();
  if ((isFreeSpin() || slotInfo().IsWinFreeGames) && countOf(SymbolType::Paddle) > 0) won(Outcome::Bonus);
}

// Among free games it is a win like others.
void S008ReelMachine::winJackpot() {
  if (!isFreeSpin()) {
    KitReelMachine::winJackpot();
    return;
  }
  // The coins are paid as a plain win, without the celebration that the base would start.
  pay(jackpotCoins());
  won(Outcome::Win);
}

// ---- the result ----

void S008ReelMachine::present() {
  machine().HideNeonsign();
  KitReelMachine::present();
}

void S008ReelMachine::lightJackpot() {
  hideGlows();
  KitReelMachine::lightJackpot();
}

void S008ReelMachine::presentFreeGames() {
  playSound("se_win");
  machine().neonsignEffect->Show(Sign::BonusSymbolWin);
  ShowWinSymbol(SymbolType::Free);
  ChangeState(States::WinBonusGames);
  run(OpenBoard());
}

// It may be there already.
engine::Routine S008ReelMachine::OpenBoard() {
  co_await engine::seconds(3);
  // Free games won again must not start anew. The start also comes before FreeGamesCount is read
  // for the counter below.
  if (!isFreeSpin()) machine().free.start(gamesWon());
  machine().startFreeMusic();
  machine().uiInterface->Show(S008Interface::GameType::BonusGame);
  while (machine().uiInterface->moves()) co_await engine::nextFrame();
  machine().ticker().CountFreeGames(slotInfo().FreeGamesCount, "se_freeconut", false, 1, 0, false);
  ChangeWinSymbol(Symbol::States::Win);
  co_await engine::seconds(1.3f);
  // Reported last, after the panel has moved and the counter has had its time.
  seen(Ready::FeatureOver);
}

// ---- paddles ----

void S008ReelMachine::presentBonus() {
  PaylineReset();
  hideGlows();
  ChangeState(States::WinPaddle);
  run(Paddle());
}

// They go onto the board one after the other. Then the stamp follows them there, and hits every row that has
// become full.
engine::Routine S008ReelMachine::Paddle() {
  S008Interface& board = *machine().uiInterface;
  const auto shine = run(SpecialSymbolWinEffect(SymbolType::Paddle));
  co_await engine::seconds(1);
  // Taken before the new paddles are placed, so the stamp starts from the old number.
  int paddles = board.paddles();
  // Stops early when the board is full, and the paddles left over are not placed.
  for (int i = countOf(SymbolType::Paddle); i > 0 && board.TakePaddle(); --i) {
    playSound("se_paddle");
    machine().neonsignEffect->Show(Sign::Win);
    co_await engine::seconds(0.3f);
  }
  // From 2 paddles to 4, the stamp passes 2, strikes at 3 because that fills the second row, and
  // ends since no more are due. nextStamp() is asked only while a row is due, which keeps it
  // within the table.
  for (; board.stampsDue() > 0; ++paddles) {
    if (paddles == board.nextStamp()) stampRow();
    co_await engine::seconds(0.5f);
  }
  // The shine repeats without end, so it has to be stopped here.
  stop(shine);
  co_await engine::seconds(1);
  machine().HideNeonsign();
  seen(Ready::FeatureOver);
}

engine::Routine S008ReelMachine::SpecialSymbolWinEffect(int symbol) {
  for (;;) {
    ShowWinSymbol(symbol);
    ChangeWinSymbol(Symbol::States::Win);
    playSound("se_win");
    co_await engine::seconds(1.25f);
  }
}

void S008ReelMachine::stampRow() {
  playSound("se_stamp1");
  machine().neonsignEffect->Show(Sign::Win);
  // A row pays straight into the total of the free games, and the ticker then shows the new sum.
  slotInfo().FreeGamesTotalPayout += machine().uiInterface->StampRow();
  machine().ticker().FreeWin(slotInfo().FreeGamesTotalPayout, "se_wincount");
}

// ---- while something may come ----

int S008ReelMachine::specialReels(int reel) const {
  const auto& reels = reelSetInfo->arrSpecialSymbol;
  // Counts reels 0 to reel, that one included; the end of the range is exclusive, hence the 1.
  return static_cast<int>(std::count(reels.begin(), reels.begin() + reel + 1, true));
}

// Three free symbols are enough; each jackpot symbol wins more than the one before.
bool S008ReelMachine::mayCome(int reel) const {
  const int count = specialReels(reel);
  // For jackpots, hope begins with the first symbol and lasts until the last reel.
  return reelSetInfo->HasFreeGameSymbol ? count < 3 && scatterMayCome(reel, count)
                                        : count > 0 && !IsLastReel(reel);
}

float S008ReelMachine::nextWait(int reel) {
  // The same test that lights the next frame also picks the wait before that reel stops.
  return mayCome(reel) ? spinDelay : stopDuration;
}

void S008ReelMachine::reelFalls(KitReel& reel) {
  isAllReelBounceDown = isLast(reel);
}

void S008ReelMachine::reelLands(KitReel& reel) {
  const bool last = isLast(reel);
  if (last) stopSound(spinSound());
  // After a forced stop the reels come down together, so only the last one sounds.
  if (last || !wasStopped()) playSound(fmt::format("se_stop{}", reel.index + 1));
  if (!wasStopped() && !isFreeSpin()) CheckReelLineJackpotEffect(reel.index);
}

void S008ReelMachine::CheckReelLineEffect(int reel) {
  const int count = specialReels(reel);
  // Until a first special symbol lands there is nothing to tease. tease() makes up for the reels
  // passed over here.
  if (wasStopped() || count == 0) return;
  const bool isSpecial = reelSetInfo->arrSpecialSymbol[reel];
  // Free games need three symbols, but for a jackpot one is enough, so that is settled only on the
  // last reel.
  const bool hasCome = reelSetInfo->HasFreeGameSymbol ? count >= 3 : IsLastReel(reel);
  arrReelLineEffect.at(reel)->HideAll();
  if (!isSpecial) {
    reels[reel]->ChangeAllSymbolState(Symbol::States::Off);
  } else if (mayCome(reel) || hasCome) {
    tease(reel);
  }
  if (mayCome(reel)) {
    showFrame(reel + 1, Frame::Rainbow);
  } else if (hasCome) {
    if (isSpecial || IsLastReel(reel)) playSound("me_congratulations");
    stopSound("se_rainbow");
  } else if (IsLastReel(reel)) {
    // The free symbols fell short, so the reels that were dimmed get their normal look back.
    endTeaser();
    ChangeAllSymbolState(Symbol::States::Base);
  }
}

void S008ReelMachine::tease(int reel) {
  const bool isFree = reelSetInfo->HasFreeGameSymbol, isFirst = specialReels(reel) == 1;
  if (isFirst) {
    machine().neonsignEffect->Show(isFree ? Sign::BonusSymbol : Sign::JackpotSymbol);
    // The earlier reels landed before there was a teaser and still look normal, so they are dimmed
    // now.
    for (int i = 0; i < reel; ++i) reels[i]->ChangeAllSymbolState(Symbol::States::Off);
  }
  // Free symbols start the sound again each time another may come; jackpot symbols start it with
  // the first one only.
  if (mayCome(reel) && (isFree || isFirst)) SoundManager::Instance().Play("se_rainbow.mp3", 0.7f, !isFree);
  playSound("se_specialstop");
  glow(isFree ? SymbolType::Free : SymbolType::Jackpot, reel);
}

// All that have landed shine up together with the new one.
void S008ReelMachine::glow(int symbol, int reel) {
  for (int i = 0; i <= reel; ++i) {
    // A reel without the symbol gives no cell and is passed over.
    if (const auto cell = GetSymbol(i, symbol)) static_cast<S008Symbol&>(*cell).ShowSymbolEffect();
  }
  ShowWinSymbol(reel, symbol, Symbol::States::On, Symbol::States::Off);
}

void S008ReelMachine::hideGlows() {
  for (const auto& reel : reels) {
    for (const auto& cell : reel->symbolList) static_cast<S008Symbol&>(*cell).HideSymbolEffectAll();
  }
}

void S008ReelMachine::endTeaser() {
  stopSound("se_rainbow");
  hideGlows();
  clearFrames();
}

// Each jackpot symbol stamps the next line.
void S008ReelMachine::CheckReelLineJackpotEffect(int reel) {
  if (!reelSetInfo->HasJackpotSymbol) return;
  const int count = specialReels(reel);
  if (GetSymbol(reel, SymbolType::Jackpot)) {
    playSound("se_stamp1");
    if (count > 1) playSound("se_stamp2");
    machine().uiInterface->StampJackpot(count);
  }
  if (!IsLastReel(reel)) return;
  // Runs on the last reel whether or not it brought a symbol, as the line still waiting must go
  // dark.
  machine().uiInterface->EndJackpots(count);
  machine().neonsignEffect->Show(Sign::BigWinOrJackpotWin);
}

void S008ReelMachine::OnClickStopButton() {
  KitReelMachine::OnClickStopButton();
  // Asked after the base has handled the click, so the teaser ends only if the reels were really
  // stopped.
  if (wasStopped()) endTeaser();
}

// What the reels would have shown one by one.
void S008ReelMachine::SetForcedStopReels() {
  KitReelMachine::SetForcedStopReels();
  const SlotInfo& info = slotInfo();
  if (info.IsWinFreeGames) {
    glow(SymbolType::Free, lastReelIndex);
  } else if (info.IsWinJackpot) {
    // One call with the full number is enough, since it also marks the lines below. EndJackpots()
    // must follow, or the next line would seem to wait.
    machine().uiInterface->StampJackpot(jackpotCount);
    machine().uiInterface->EndJackpots(jackpotCount);
  }
  if (info.IsWinFreeGames || info.IsWinJackpot) playSound("me_congratulations");
}

static const engine::Class<S008ReelMachine, KitReelMachine> declared("S008ReelMachine");

}  // namespace tessarine
