/*
 * Runs the reels of S024 on top of the kit's set, adding coins, purses and the choice of free
 * games. Spin() clears the counts, each landed reel passes through CheckReelLineEffect(), which
 * swaps it for still cells and lights what may yet come, and decide() books what is won. The
 * present and light methods then show it. JackpotSymbolCount joins these steps: decide() fills it,
 * and the coin line, the jackpot and what coins pay are all judged by it.
 */
#include "machines/S024/S024ReelMachine.h"

#include <algorithm>

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/S024/S024.h"
#include "machines/S024/S024Animator.h"
#include "machines/S024/S024Effects.h"
#include "shell/Tween.h"
#include "slot/PayLinesPool.h"
#include "slot/PayTable.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIInformation.h"
#include "slot/UISingleJackpot.h"
#include "slot/kit/KitReel.h"

namespace tessarine {
namespace {

using Cell = Symbol::States;
using Character = S024Animator::CharacterState;
using Effect = S024ReelLineEffect::EffectType;
using Sign = S024NeonsignEffect::States;

// Not a real pay line but a mark: findLines() adds it, and ShowWinSymbol() and showLine() look for
// it to treat the entry as coins.
constexpr int coinLine = 999;  // in the list of what wins
// Three or four coins make the coin line and five or more a jackpot. From four on the next reel is
// lit, and beyond nine further coins change nothing.
constexpr int leastCoins = 3, mayBeJackpot = 4, leastJackpot = 5, mostCoins = 9;

// What an index has above 40 is also the number of coins on the cell, so 41 is one coin and 43 is
// three.
bool isCoin(int symbol) {
  return symbol > 40;
}

const ReelSetData& setData() {
  static const ReelSetData data = [] {
    ReelSetData set;
    set.resultLog = "SxxxReelMachines.OnResponseSuccess():: ";
    set.states = ReelSetData::States::of<S024ReelMachine::States>();
    // Stopped reels go to ReadyResult and not straight to Result, which gives play() the place for
    // its pause.
    set.states.stopped = S024ReelMachine::States::ReadyResult;
    set.states.freeEnd = S024ReelMachine::States::FreePlay;
    set.fillers = {.paid = {0, 1, 2, 3, 4, 5, 6, 7, 20, 21, 41, 42, 43},
                   .opens = {7, 7, 41, 6, 6, 3, 20, 20, 20, 2, 7, 42, 43, 42, 6}};
    set.landSound = {};
    set.free.most = 3;
    set.metersRiseWithoutBet = false;
    set.payLines = {ReelSetData::PayLines::Form::OneColor, 0.6f, 1, 0.04f, {0.89f, 0.35f, 0}};
    set.counter.place = {0, -345};
    set.counterWait = 1;
    set.buttonBack = 0;
    set.bigWin = 3;
    set.jackpotWin = 8.5f;
    set.freeRest = 1;
    set.jackpotSound = "se_jackpotwin1";
    set.oneLine = 2;
    set.lineSound = ReelSetData::LineSound::FirstPass;
    set.allLit = Cell::Win;
    return set;
  }();
  return data;
}

}  // namespace

S024ReelMachine::S024ReelMachine() : ReelsOf(setData()) {}

// ReadyResult is handled here and everything else by the kit. The rainbow ends before the wait, so
// that it doesn't run on into the result.
void S024ReelMachine::play() {
  switch (GetState().as<States>()) {
    case States::ReadyResult:
      endRainbow();
      if (WaitForSeconds(pause())) ChangeState(States::Result);
      break;
    default:
      KitReelMachine::play();
  }
}

// ---- a spin ----

void S024ReelMachine::Spin() {
  KitReelMachine::Spin();
  // Both belong to one spin: left set, firstLineEffect would keep the next spin's coins from
  // raising hopes.
  firstLineEffect = false;
  JackpotSymbolCount = 0;
  coinBoard->setInteger("Coins", 0);
}

void S024ReelMachine::StartSpin() {
  // Undoes SwapReel(): the still columns go and the moving cells come back before the reels start
  // to turn.
  for (int reel = 0; reel < reelCols; ++reel) {
    T_reels.at(reel)->setActive(false);
    for (const auto& cell : reels[reel]->symbolList) cell->setActive(true);
  }
  KitReelMachine::StartSpin();
}

std::string S024ReelMachine::spinSound() const {
  return isFreeSpin() ? "" : "me_reelspin.mp3";
}

// Gives the cell that is in view: the still one while its column is active, otherwise the one on
// the reel. Whoever lights a cell should ask here, or the change may land on a hidden one.
engine::Ref<Symbol> S024ReelMachine::cellAt(int row, int reel) const {
  const auto& column = T_reels.at(reel);
  return column->active() ? column->child(row)->get<Symbol>() : KitReelMachine::cellAt(row, reel);
}

void S024ReelMachine::SwapReel(int index) {
  Reel& reel = *reels[index];
  engine::Object& column = *T_reels.at(index);
  // Has to come before cellAt() is asked, which would otherwise give the reel's own cells.
  column.setActive(true);
  for (int row = 0; row < reelRows; ++row) {
    const auto cell = cellAt(row, index);
    cell->ChangeState(Cell::Base);  // while it still shows the picture that has won
    cell->SetSymbol(reel.GetStopSymbol(row)->Index, 0);
  }
  for (const auto& cell : reel.symbolList) cell->setActive(false);
  const float depth = reel.object().position().y;  // it has just fallen below its place
  // Taking over at the reel's own height keeps the exchange from showing as a jump.
  column.setY(depth);
  AddTween(column, TweenMoveTo(0, -depth, 0, 0.1f, Tween::easeOutCubic));
}

// ---- while something may come ----

int S024ReelMachine::coinsOn(int reel) const {
  int coins = 0;
  // Symbols of 40 and below count as nothing: a column of 41, 7 and 43 gives 1 + 0 + 3 = 4 coins.
  // Rows outside payRows are left out.
  for (int row = 0; row < payRows; ++row) coins += std::max(0, window(row, reel) - 40);
  return coins;
}

// Includes the reel named by last.
int S024ReelMachine::coinsUpTo(int last) const {
  int coins = 0;
  for (int reel = 0; reel <= last; ++reel) coins += coinsOn(reel);
  return coins;
}

bool S024ReelMachine::hasPurse(int reel) const {
  return reelSetInfo->arrSpecialSymbol.at(reel);
}

// A purse lies on every other reel.
float S024ReelMachine::nextWait(int reel) {
  const int coins = coinsUpTo(reel);
  // Reel 1 looks back at reel 0 and reel 3 at reel 2. The test for an odd reel comes first, so
  // reel 0 never asks for a purse at -1.
  const bool purseMayCome = reel % 2 == 1 && hasPurse(reel - 1);
  // Four to eight coins are worth waiting for; with nine the best jackpot is already there, and a
  // purse alone can still hold the next reel.
  return purseMayCome || (coins >= mayBeJackpot && coins < mostCoins) ? spinDelay : stopDuration;
}

void S024ReelMachine::reelFalls(KitReel& reel) {
  // When a paid spin is stopped by hand, SetForcedStopReels() plays the sounds for the whole
  // window, and each reel would repeat them.
  if (wasStopped() && !isFreeSpin()) return;
  // In free spins a purse isn't announced, and such a reel sounds like a plain one unless it has
  // coins. In a paid spin coins and purse can both be heard.
  const bool hasCoin = coinsOn(reel.index) > 0, isPurse = !isFreeSpin() && hasPurse(reel.index);
  if (hasCoin) playSound("se_specialstop1");
  if (isPurse) playSound("se_specialstop2");
  if (!hasCoin && !isPurse) playSound("se_reelstop");
}

// A stop by hand skips the hopes and lights the outcome at once, from the flags in SlotInfo and
// not from the reels one by one. winJackpot() must therefore have set its flag before.
void S024ReelMachine::SetForcedStopReels() {
  KitReelMachine::SetForcedStopReels();
  const bool isJackpot = slotInfo().IsWinJackpot, winsGames = slotInfo().IsWinFreeGames;
  for (int reel = 0; reel < reelCols; ++reel) {
    if (winsGames && reel % 2 == 0) showFrame(reel, Effect::FreeGameOn);
    // Comes second, so with both wins the jackpot's light is the one asked for last on reels 0, 2
    // and 4.
    if (isJackpot) showFrame(reel, Effect::JackpotOn);
  }
  if (isJackpot) playSound("se_specialstop1");
  if (winsGames) playSound("se_specialstop2");
  if (!isJackpot && !winsGames) playSound("se_reelstop.mp3");
  if (endRainbow()) machine().HideNeonsign();
}

void S024ReelMachine::raiseHopes() {
  endRainbow();
  startRainbow(1, true);
  machine().neonsignEffect->Show(Sign::SpecialSymbol);
}

// Takes a reel that has landed: swaps it, brings the coin board up to date and hands the lights to
// one of three helpers. The swap comes first because the cells lit below must be the still ones.
void S024ReelMachine::CheckReelLineEffect(int reel) {
  SwapReel(reel);
  // The board is told nine at most, so eleven coins show as nine.
  coinBoard->setInteger("Coins", std::min(coinsUpTo(reel), mostCoins));
  // After a stop by hand SetForcedStopReels() has charge of the lights; the swap and the coin
  // board above are needed all the same.
  if (wasStopped()) return;

  for (int row = 0; row < payRows; ++row) {
    const int symbol = window(row, reel);
    // On the last reel no more coins can follow, so they shine only if the whole window has three.
    // That needs decide() to have filled JackpotSymbolCount before this reel lands, since Spin()
    // sets it to 0.
    const bool counts = isCoin(symbol) && (reel < lastReelIndex || JackpotSymbolCount >= leastCoins);
    if (counts || symbol == SymbolType::Free) cellAt(row, reel)->ChangeState(Cell::PreWin);
  }
  // The last reel is judged by the coins before it: with four there and two on it, coins stays 4
  // and any coin on it completes a jackpot.
  const int coins = coinsUpTo(std::min(reel, lastReelIndex - 1));
  const bool isNearJackpot = coins >= mayBeJackpot;
  // Adds one for a purse and nothing otherwise, so coinsLand() reads how many have landed up to
  // this reel.
  reelSetInfo->SpecialSymbolCount += hasPurse(reel);
  // The order decides for a reel that has both: near a jackpot its coins go before its purse.
  if (isNearJackpot && coinsOn(reel) > 0) {
    coinsLand(reel, coins);
  } else if (hasPurse(reel)) {
    purseLands(reel, isNearJackpot);
  } else if (isNearJackpot || reelSetInfo->SpecialSymbolCount > 0) {
    otherLands(reel, isNearJackpot);
  }
}

// Lights a reel whose coins bring a jackpot near and passes the hope on to the next one, if there
// is one.
void S024ReelMachine::coinsLand(int reel, int coins) {
  const int purses = reelSetInfo->SpecialSymbolCount;
  showFrame(reel, Effect::JackpotOn);
  if (reel == lastReelIndex) {
    endRainbow();
  } else if (coins < mostCoins) {
    showFrame(reel + 1, Effect::JackpotRainbow);
    // Hopes are raised once a spin. Later coin reels need only the light they got above.
    if (std::exchange(firstLineEffect, true)) return;
    raiseHopes();
    // Reels that landed before the fourth coin got no jackpot light then. With two coins on reel 0
    // and two on reel 1, reel 0 is lit now, together with reel 1.
    for (int i = 0; i < reel; ++i) {
      if (coinsOn(i) > 0) showFrame(i, Effect::JackpotOn);
    }
  } else if ((reel <= 1 && purses == 1) || purses == 2) {
    // With nine coins only free games are left to hope for. They need a purse on reel 0 and
    // another on reel 2, so one purse is enough up to reel 1 and two are needed after it. After an
    // even reel nothing is lit, as the next one has no purse to bring.
    if (reel % 2 == 1) showFrame(reel + 1, Effect::FreeGameRainbow);
  } else {
    endRainbow();
  }
}

// Leaves before reel + 1 is used when the purse is on the last reel. The next reel gets no free
// games' light from here, since it holds no purse; otherLands() gives that light one reel later.
void S024ReelMachine::purseLands(int reel, bool isNearJackpot) {
  showFrame(reel, Effect::FreeGameOn);
  if (reel == lastReelIndex) {
    endRainbow();
    return;
  }
  // Without a purse on reel 0 there can't be three, so later purses start no hopes.
  if (reel == 0) raiseHopes();
  if (isNearJackpot) showFrame(reel + 1, Effect::JackpotRainbow);
}

// For a reel that brought nothing towards what is hoped for: its light goes out or the hope moves
// on.
void S024ReelMachine::otherLands(int reel, bool isNearJackpot) {
  if (reel == lastReelIndex) {
    endRainbow();
    showFrame(reel, Effect::None);
  } else if (isNearJackpot) {
    showFrame(reel, Effect::None);
    showFrame(reel + 1, Effect::JackpotRainbow);
  } else if (reel % 2 == 1 && hasPurse(reel - 1)) {
    // A purse on the reel before keeps free games possible, and the next reel could bring another.
    showFrame(reel + 1, Effect::FreeGameRainbow);
  } else if (reel % 2 == 1) {
    // The purse on the reel before is missing, so three can't come. With one on reel 0 and none on
    // reel 2, reels 0 to 3 go dark when reel 3 lands.
    for (int i = 0; i <= reel; ++i) showFrame(i, Effect::None);
  }
}

// ---- the answer ----

// Three purses pay nothing but the choice. Coins pay beside all else.
void S024ReelMachine::decide() {
  // Counted first, because hasCoinLine(), coinPay() and GetJackpotIndex() all read it in the steps
  // below.
  JackpotSymbolCount = coinsUpTo(lastReelIndex);
  specialSymbolCount = PayTable::CheckAllSpecialSymbol(window, *reelSetInfo, SymbolType::Free,
                                                       data.bonus.symbol, data.bonus.symbol);
  if (isWon(data.free)) {
    // Cleared ahead of winLines(), so that no line pay is left to be booked there.
    spinInfo.Dividend = 0;
    winFreeGames();
  }
  winLines();
  if (JackpotSymbolCount >= leastJackpot) winJackpot();
}

// The sum isn't reckoned from the coins but taken from the end of the announced list. Fewer than
// three coins or an empty list pay 0. The coin line and the jackpot share it.
std::uint64_t S024ReelMachine::coinPay() const {
  const auto& announced = slotInfo().newBaseJackpotList;
  return JackpotSymbolCount < leastCoins || announced.empty() ? 0
                                                              : static_cast<std::uint64_t>(announced.back());
}

int S024ReelMachine::GetJackpotIndex() const {
  // Nine coins give meter 0 and five give meter 4. More than nine would fall below zero and are
  // held at 0.
  return std::max(0, mostCoins - JackpotSymbolCount);
}

std::uint64_t S024ReelMachine::GetWinChip() const {
  return reelSetInfo->WinPayout * static_cast<std::uint64_t>(machine().free.multiplier);
}

// So few that they win no jackpot.
bool S024ReelMachine::hasCoinLine() const {
  return JackpotSymbolCount >= leastCoins && JackpotSymbolCount < leastJackpot;
}

bool S024ReelMachine::IsWin() const {
  return KitReelMachine::IsWin() || hasCoinLine();
}

void S024ReelMachine::findLines() {
  // The kit's lines are looked for only if the kit itself sees a win, as coins alone also make
  // IsWin() true. The coin line goes to the end of the list and is shown after the others.
  if (KitReelMachine::IsWin()) KitReelMachine::findLines();
  if (hasCoinLine()) reelSetInfo->winLineList.push_back({coinLine});
}

// What coins pay isn't multiplied, and recorded answers don't reckon with it.
void S024ReelMachine::winLines() {
  KitReelMachine::winLines();
  SlotInfo& info = slotInfo();
  if (hasCoinLine()) info.WinTotalPayout += coinPay();
  // Unlike the line above this takes in jackpots too, since coinPay() isn't limited to the coin
  // line; with fewer than three coins it adds 0.
  if (isFreeSpin()) info.FreeGamesTotalPayout += coinPay();
}

void S024ReelMachine::winJackpot() {
  slotInfo().IsWinJackpot = true;
  won(Outcome::Jackpot);
  machine().meters.at(GetJackpotIndex())->Show(coinPay(), false);
}

// ---- the result ----

// The last reels are looked at before it.
float S024ReelMachine::pause() const {
  // A purse is worth a look even after a stop by hand, coins only when there are three and the
  // reels ran out by themselves.
  const auto holds = [&](int reel) {
    return hasPurse(reel) || (coinsOn(reel) > 0 && JackpotSymbolCount >= leastCoins && !wasStopped());
  };
  // The last reel goes first: a third coin landing there gives 0.7 seconds. The indexes are
  // written out for five reels and don't follow lastReelIndex.
  return holds(4) && !wasStopped() ? 0.7f : holds(3) ? 0.4f : 0;
}

void S024ReelMachine::present() {
  AllChangeReelLineEffect(Effect::None);
  KitReelMachine::present();
}

void S024ReelMachine::presentNothing() {
  if (!isFreeSpin()) machine().HideNeonsign();
  KitReelMachine::presentNothing();
}

// First what wins shines, then the lines tell why.
void S024ReelMachine::presentLines() {
  KitReelMachine::presentLines();
  payLinesPool->HideAll();
  // The list is read when the second is over, not copied now, so it has to stay as it is until
  // then.
  after(object(), 1, {this, [this] {
                        for (const WinLine& win : reelSetInfo->winLineList) payLinesPool->Show(win.Line);
                      }});
}

void S024ReelMachine::lightWin(bool isBig) {
  if (!isBig) uiAnimator->CharacterStateChange(Character::Win);
}

void S024ReelMachine::soundWin() const {
  playSound(EqualsState(States::WinLine) ? "se_reelwin" : "se_jackpotwin1");
}

std::uint64_t S024ReelMachine::counted() const {
  // In free spins lines of 100 at a multiplier of 3 and a coin line of 50 count 350. In a paid
  // spin winLines() has already put the coins into the total.
  return isFreeSpin() ? GetWinChip() + (hasCoinLine() ? coinPay() : 0) : slotInfo().WinTotalPayout;
}

void S024ReelMachine::lightCoins(Cell state) {
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int row = 0; row < payRows; ++row) {
      const auto cell = cellAt(row, reel);
      if (isCoin(window(row, reel))) cell->ChangeState(state);
    }
  }
}

void S024ReelMachine::ShowWinSymbol(const WinLine& win, Cell state) {
  if (win.Line == coinLine) {
    lightCoins(state);
  } else {
    KitReelMachine::ShowWinSymbol(win, state);
  }
}

void S024ReelMachine::showLine() {
  KitReelMachine::showLine();
  const auto& lines = reelSetInfo->winLineList;
  // WinLineCount is one ahead of the index: 3 means entry 2. A count of 0 wraps round to the
  // greatest size and is caught by the test below.
  const auto shown = static_cast<std::size_t>(reelSetInfo->WinLineCount) - 1;
  if (shown >= lines.size() || lines[shown].Line != coinLine) return;
  // The line comes round again and again, but its sound is kept to the first pass.
  if (isFirstPass) playSound("se_jackpotwin2");
  machine().ticker().ShowWinPayLine("{0}Coins Pays {1}", JackpotSymbolCount, coinPay(), 9, true);
}

// ---- jackpots ----

void S024ReelMachine::lightJackpot() {
  // From here on the field holds coins and no longer purses.
  reelSetInfo->SpecialSymbolCount = JackpotSymbolCount;
  uiAnimator->CharacterStateChange(Character::JackpotorFreeWin);
  // All go dark first and the coins are lit after; the other way round they would go dark as well.
  ChangeAllSymbolState(Cell::Off);
  lightCoins(Cell::On);
  after(object(), 0.6f, {this, [] { playSound("se_jackpotwin2"); }});
  after(object(), 1, {this, [this] {
                        stopMusic();
                        uiAnimator->ShowJackpotAni(GetJackpotIndex());
                      }});
}

// ---- free games ----

void S024ReelMachine::presentFreeGames() {
  ChangeState(States::Ready);
  playSound("me_freewin.mp3");
  playSound("se_freewin1");
  after(object(), 1.1f, {this, [] { playSound("se_freewin2"); }});
  uiAnimator->CharacterStateChange(Character::JackpotorFreeWin);
  machine().neonsignEffect->Show(Sign::SpecialSymbolWin);
  KitReelMachine::ShowWinSymbol(SymbolType::Free);
  // The two seconds leave the purses time to shine. From the choice the way on is
  // startFreeGames(), which enters FreePlay.
  after(object(), 2, {this, [this] { openChoice(); }});
}

void S024ReelMachine::openChoice() {
  playMusic({"bgm_pickbasic.mp3"});
  machine().neonsignEffect->Show(Sign::FreeSelect);
  ChangeWinSymbol(Cell::Off);  // the purses to choose from lie on the reels
  uiAnimator->FreeGameSelect();
}

// A choice made within free games adds to them.
void S024ReelMachine::startFreeGames(int games, int multiplier) {
  FreeRun& run = machine().free;
  if (run.runs()) {
    run.add(games);
  } else {
    run.start(games);
  }
  // A new choice replaces the multiplier and doesn't add to it. It is at least 1 because
  // GetWinChip() multiplies by it, and 0 would wipe out what the lines pay.
  run.multiplier = std::max(1, multiplier);
  slotInfo().IsFreeGamesPlayBgm = false;  // it has begun with the choice
  uiAnimator->CharacterStateChange(Character::FreeGameIdle);
  uiAnimator->showMultiplier(run.multiplier);
  machine().ticker().CountFreeGames(slotInfo().FreeGamesCount, "se_freecount", true, 1, 0, false);
  enter(States::FreePlay);
}

static const engine::Class<S024ReelMachine, KitReelMachine> declared("S024ReelMachine", [](auto& c) {
  c.field("T_reels", &S024ReelMachine::T_reels);
  c.field("uiAnimator", &S024ReelMachine::uiAnimator);
  c.field("coinBoard", &S024ReelMachine::coinBoard);
});

}  // namespace tessarine
