/*
 * Runs the reels by polling: play() looks at the current state, waits out its pause and moves on,
 * and leaves the states it does not name to KitReelMachine. Three flags carry the extra spins.
 * layWindow() sets isCheckReSpin when the first reel is all genies, winLines() turns that into
 * isReSpin with two spins to come, and RespinStart() sets isReSpinStart as the genie enters.
 * Stops, waits, sounds and lights depend on these flags, so their order must be kept.
 */
#include "machines/S054/S054ReelMachine.h"

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/SoundManager.h"
#include "machines/S054/S054.h"
#include "machines/S054/S054Animator.h"
#include "machines/S054/S054HoldWild.h"
#include "machines/S054/S054ReelLineEffect.h"
#include "machines/S054/S054ReelSpinSound.h"
#include "machines/S054/S054UIInformation.h"
#include "slot/PayLinesPool.h"
#include "slot/PayTable.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIButton.h"
#include "slot/UINormalWin.h"
#include "slot/UINumber.h"
#include "slot/kit/KitReel.h"

namespace tessarine {
namespace {

using Cell = Symbol::States;

constexpr int genie = 10, extraSpins = 2;
constexpr float IsRespinStartDelay = 8.5f;  // of the second reel, while the genie enters
const char* const burn = "06_GENIE_BURN_VURADOZUR.ogg";
const char* const fire = "27_GENIE_FIRE_VURADOZUR";

bool isHeld(int symbol) {
  return symbol == genie || symbol == SymbolType::Wild;
}

const ReelSetData& setData() {
  static const ReelSetData data = [] {
    ReelSetData data;
    data.resultLog = "SxxxReelMachines.OnResponseSuccess():: ";
    data.states = ReelSetData::States::of<S054ReelMachine::States>();
    data.fillers.paid = {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 20, 21};
    data.fillers.free = {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 20};
    data.fillers.opens = {2, 8, 5, 1, 9, 0, 21, 0, 21, 0, 7, 6, 20, 5, 4, 3, 20, 3, 20, 3};
    data.spinSound.clear();
    data.landSound.clear();
    data.jackpot = {};
    data.countsGamesApart = true;
    data.order = {Outcome::FreeGames, Outcome::Respin, Outcome::Win};
    data.payLines = {.form = ReelSetData::PayLines::Form::OneColor,
                     .margin = 0.6f,
                     .height = 0.025f,
                     .color = {1, 0.808f, 0, 1}};
    data.bigWin = 1;
    data.freeRest = 1;
    data.winSound.clear();
    data.allLines = 1;
    data.allLit = Cell::Win;
    return data;
  }();
  return data;
}

}  // namespace

S054ReelMachine::S054ReelMachine() : ReelsOf(setData()) {}

void S054ReelMachine::Init(Slot& slot, int index, int payLines) {
  KitReelMachine::Init(slot, index, payLines);
  // This is static: the pay table reaches the reels through it, and a later Init() replaces it.
  slots = &machine();
  const char* file = "Slot{}_Reel_Info";
  jsonReelStrips = readStrips(file, "N", 1);
  jsonFreeReelStrips = readStrips(file, "F", 1);
  for (const auto& reel : reels) reel->stopIndexCount = 0;
  holdWild->CreatefreeWild();
}

// 0 is the end of a strip that is shorter than others.
int S054ReelMachine::GetJsonReelStripsSymbolIndex(int jsonData) const {
  // The file counts symbols from 1, so 1 becomes 0 and 11 becomes 10, the genie. 30 stands for the
  // free games symbol; other numbers above 11 pass unchanged.
  if (jsonData <= 11) return jsonData - 1;
  return jsonData == 30 ? SymbolType::Free : jsonData;
}

void S054ReelMachine::PayLinePoolActive(bool active) {
  PaylineReset();
  payLinesPool->setActive(active);
}

void S054ReelMachine::hideGlows() {
  for (const auto& glow : glows) glow->Hide();
}

// ---- states ----

void S054ReelMachine::play() {
  switch (GetState().as<States>()) {
    case States::Intro:
      if (WaitForSeconds(2)) Intro();
      break;
    case States::IntroResult:
      for (int reel = 0; reel < reelCols; ++reel) {
        // Cells are counted reel by reel from the top: with three rows, reel 0 ends at cell 2 and
        // reel 1 at cell 5. That lowest cell alone draws a genie as tall as the reel.
        const int lowest = (reel + 1) * reelRows - 1;
        holdWild->FreeSetting(lowest, false);
        holdWild->SetHold(lowest, false, reelRows);
      }
      holdWild->Active();
      playSound(fire);
      ChangeState(States::IntroEnd);
      break;
    case States::IntroEnd:
      if (!WaitForSeconds(1.5f)) break;
      holdWild->HoldOff();
      ChangeState(States::IntroEnd2);
      break;
    case States::IntroEnd2:
      if (!WaitForSeconds(1.5f)) break;
      slotInfo().IsStartSpin = true;
      reelSpinSound->ReadySoundPlay();
      ChangeState(States::Ready);
      break;
    case States::WinFree:
      if (WaitForSeconds(1)) startFreeGames();
      break;
    case States::FreeGameWinFree:
      if (!WaitForSeconds(4)) break;
      uiInformation->SetFreeGameCount(slotInfo().FreeGamesCount);
      reelSpinSound->FreeSpinSoundPlay();
      ChangeAllSymbolState(Cell::Base);
      seen(Ready::FeatureOver);
      break;
    case States::FreeStart:
      if (!WaitForSeconds(4)) break;
      // InitFreeGames() makes the button usable and SetFreeGameCount() takes that back when one
      // game is left, so they must run in this order.
      uiInformation->InitFreeGames();
      uiInformation->SetFreeGameCount(slotInfo().FreeGamesCount);
      ChangeAllSymbolState(Cell::Base);
      ChangeState(States::FreePlay);
      break;
    case States::FreePlay:
      slotInfo().IsFreeGamesPlayBgm = false;
      reelSpinSound->FreeSpinSoundPlay();
      nextFreeGame();
      break;
    case States::FreeEnd:  // its lines stay until the next spin
      if (WaitForSeconds(data.freeRest)) nextFreeGame();
      break;
    case States::FreeFinish:
      if (!WaitForSeconds(0.5f)) break;
      ChangeState(States::Ready);
      uiAnimator->SetGameMode(false);
      reelSpinSound->ReadySoundPlay();
      machine().ChangeState(S054::States::FreeGamesResult);
      break;
    case States::ReSpinWait:
      if (WaitForSeconds(1.5f)) RespinStart();
      break;
    case States::ReSpin:
      if (!WaitForSeconds(1)) break;
      // The count falls after it is handed over, so it still includes the coming spin: the first
      // time 2 is passed and 1 kept, then 1 is passed and 0 kept. At 0 the last extra spin is
      // still running, and presentRespin() ends the feature after it.
      uiAnimator->SetRespinCount(isReSpinCount--);
      playSound(fire);
      ChangeState(States::Ready);
      machine().ChangeState(S054::States::AutoPlay);
      break;
    case States::ReSpinEnd:
      if (!WaitForSeconds(2)) break;
      // isReSpin stays set through the result and falls in the next Spin().
      isReSpinStart = false;
      holdWild->HoldOff();
      if (!isFreeSpin()) reelSpinSound->ReadySoundPlay();
      ChangeState(States::Result);
      break;
    default:
      KitReelMachine::play();
  }
}

// ---- the intro ----

void S054ReelMachine::IntroSpin() {
  // The base is called on purpose: this class's own Spin() would clear isIntro and drop the held
  // genies.
  KitReelMachine::Spin();
  StartSpin();
  ChangeState(States::Intro);
}

void S054ReelMachine::Intro() {
  window = Grid(payRows, reelCols, genie);
  // Again the base's version, as this class's own would take the first reel of genies for the
  // start of extra spins and set isCheckReSpin.
  KitReelMachine::layWindow();
  splice();
  SetReadyToStopReels();
  ChangeState(States::Spin);
}

// ---- a spin ----

void S054ReelMachine::Spin() {
  // presentRespin() leaves -1 when the extra spins are over, so the first spin after them clears
  // the flag and drops what was held. During them the count is 1 or 0 here, and all of it stays.
  const bool isOver = isReSpin && isReSpinCount < 0;
  if (isOver) isReSpin = false;
  // The exchange stands first so that isIntro is cleared even when isOver is true; the other way
  // round it would be skipped.
  if (std::exchange(machine().isIntro, false) || isOver) holdWild->Spin();
  isCheckReSpin = false;
  KitReelMachine::Spin();
  uiInformation->GoodLuck();
  if (!isFreeSpin()) uiInformation->SetWinValue(0);
}

// Between extra spins all stays lit as it is.
void S054ReelMachine::calmCells() {
  if (!isReSpin) KitReelMachine::calmCells();
}

void S054ReelMachine::fail() {
  KitReelMachine::fail();
  stopSound(burn);
  hideGlows();
}

// Before genies enter a press stops the first reel alone, and what comes with them can't be hurried. Where
// the first two reels raise hope for free games it stops them, but not the third one.
void S054ReelMachine::hurryReels() {
  if (isReSpin) {
    if (!isReSpinStart) stopAtOnce(0);
  } else if (hopesForFree()) {
    // Reels that landed with their symbol are already counted, so counting starts behind them: 0
    // stops both reels, 1 only the second, and 2 none.
    for (int reel = reelSetInfo->SpecialSymbolCount; reel < 2; ++reel) stopAtOnce(reel);
  } else {
    KitReelMachine::hurryReels();
  }
}

// One that is still being lifted lands as soon as it can.
void S054ReelMachine::stopAtOnce(int index) {
  const auto place = static_cast<std::size_t>(index);
  auto& reel = static_cast<KitReel&>(*reels[place]);
  reel.spinDuration = 0;
  if (!reel.isSpinning) return;
  reel.isSpinning = false;
  reel.SetForcedStopReel(Cell::Base);
  CheckReelLineEffect(index);
  // A next reel must exist, so the last index may not be passed; hurryReels() passes only 0 and 1.
  if (!reels[place + 1]->isStopReady) releaseNext(reel);
}

bool S054ReelMachine::hopesForFree() const {
  return reelSetInfo->HasFreeGameSymbol && reelSetInfo->arrSpecialSymbol[0] &&
         reelSetInfo->arrSpecialSymbol[1];
}

// The wait between this reel and the next, where the first case that fits decides. A next reel
// that is wholly held gets none, the genie's entrance gets its long delay, and reels that may
// bring something get spinDelay. Only the last case lets a press shorten the wait.
float S054ReelMachine::nextWait(int reel) {
  if (isReSpinStart && CheckAllHoldSymbol(reel + 1)) return 0;
  if (isReSpin && !isReSpinStart) return IsRespinStartDelay;
  if (isCheckReSpin || (reel == 1 && hopesForFree())) return spinDelay;
  return wasStopped() ? 0 : stopDuration;
}

void S054ReelMachine::releaseNext(KitReel& reel) {
  KitReelMachine::releaseNext(reel);
  // Passed only when the first reel lands on the genies that begin the extra spins. ReSpinWait
  // then leads to RespinStart(), which sets isReSpinStart, so later reels return here.
  if (!isReSpin || isReSpinStart) return;
  enter(States::ReSpinWait);
}

void S054ReelMachine::reelFalls(KitReel& reel) {
  if (machine().isIntro) return;
  if (PayTable::CheckReelSpecialSymbol(window, data.free.symbol, reel.index)) {
    playSound(reel.index == 2 ? "28_S2_APPEAR_VURADOZUR" : "28_S1_APPEAR_VURADOZUR.mp3");
  } else if (reel.index == 0 && isCheckReSpin) {
    playSound("25_GENIE_APPEAR_VURADOZUR");
  } else if (!isForcedStopReels) {
    playSound("24_REEL_STOP_VURADOZUR");
  }
}

void S054ReelMachine::CheckReelLineEffect(int reel) {
  // Between the answer that brings the genies and their entrance neither branch acts, so nothing
  // is lit yet.
  if (isReSpin && isCheckReSpin) {
    if (isReSpinStart) lightNext(reel);
  } else if (!isForcedStopReels) {
    awaitFree(reel);
  }
}

// A third symbol of free games is awaited on the third reel.
void S054ReelMachine::awaitFree(int reel) {
  int& landed = reelSetInfo->SpecialSymbolCount;
  // Read before the count below changes. With a symbol on each reel the count goes 0, 1, 2: the
  // second landing lights the third reel, and the third puts the glow out whether its symbol came
  // or not.
  const bool isAwaited = landed == 2 && reel == 2;
  // The count rises only for a reel that has the symbol, and the symbol lights up only if all
  // reels before had it. Missing on reel 0 but present on reel 1, it compares 0 with 1 and stays
  // unlit.
  if (reelSetInfo->HasFreeGameSymbol && reelSetInfo->arrSpecialSymbol[reel] && landed++ == reel) {
    reels[reel]->SetChangeSymbol(data.free.symbol, Cell::Hold);
    if (reel == 1) {
      playSound(burn);
      glows.at(2)->Show();
    }
  }
  if (!isAwaited) return;
  stopSound(burn);
  glows.at(2)->Hide();
}

void S054ReelMachine::allReelsRest() {
  if (machine().isIntro) {
    ChangeState(States::IntroResult);
  } else {
    KitReelMachine::allReelsRest();
  }
}

void S054ReelMachine::SetForcedStopReels() {
  hideGlows();
  KitReelMachine::SetForcedStopReels();
}

// ---- the answer ----

// Extra spins cost a bet, but nobody stops them.
void S054ReelMachine::OnResponseSuccess() {
  KitReelMachine::OnResponseSuccess();
  if (isReSpinStart) machine().uiButton->ChangeState(UIButton::State::FreeBonusStop, slotInfo().IsAutoPlay);
}

// Below what is held already plain symbols land.
void S054ReelMachine::layWindow() {
  KitReelMachine::layWindow();
  isCheckReSpin = CheckReSpin();
  // On the answer that begins the extra spins isReSpin is still false here, so winLines() holds
  // its symbols instead.
  if (isReSpin && isCheckReSpin) holdSymbols();
}

void S054ReelMachine::holdSymbols() {
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int row = 0; row < reelRows; ++row) {
      const int symbol = window(row, reel);
      // FreeSetting() is false for a cell held since an earlier answer, and only there is the
      // strip's symbol replaced by a random one below the genie. A new genie or wild therefore
      // still lands visibly, while window keeps the held symbol for the wins.
      if (isHeld(symbol) && !holdWild->FreeSetting(reel * reelRows + row, symbol == SymbolType::Wild))
        serverReelStrips(row, reel) = engine::Random::below(genie);
    }
  }
}

// Free games come alone. So do the genies that hold the first reel: only what the last extra spin pays
// counts.
void S054ReelMachine::winLines() {
  if (slotInfo().IsWinFreeGames) return;
  if (!isReSpin && isCheckReSpin) {
    isReSpin = true;
    isReSpinCount = extraSpins;
    holdSymbols();
  } else {
    KitReelMachine::winLines();
  }
  // This includes the answer that has just set isReSpin and the last extra spin, since
  // presentRespin() must run for both: to begin the count and to end it.
  if (isReSpin) won(Outcome::Respin);
  if (isReSpinStart) reels.front()->spinDuration = 0.5f;
}

void S054ReelMachine::findLines() {
  PayTable::CheckEtcPayout(reelSetInfo->winLineList, window, genie, 2);
}

// ---- the result ----

// The spin button comes back once the extra spins have been counted, too.
bool S054ReelMachine::takesOver() const {
  return KitReelMachine::takesOver() || isReSpin;
}

void S054ReelMachine::ShowWinSymbol(int symbolNum) {
  for (int reel = 0; reel < reelCols; ++reel)
    KitReelMachine::ShowWinSymbol(reel, symbolNum, Cell::Win, Cell::Off);
}

void S054ReelMachine::lightWin(bool isBig) {
  uiInformation->HideAll();
  uiInformation->Win();
  // Without isBig the value stays hidden until winCounted() sets it.
  if (isBig) uiInformation->SetWinValue(slotInfo().WinTotalPayout);
}

void S054ReelMachine::countWin() {
  const SlotInfo& info = slotInfo();
  const engine::Callback<> counted{this, [this] { winCounted(); }};
  if (isFreeSpin()) {
    // The total already includes this game's win, so counting begins below it: a total of 500 with
    // a win of 120 runs from 380 to 500. The numbers are unsigned, so the total must not be the
    // smaller one.
    const std::uint64_t total = info.FreeGamesTotalPayout;
    normalWin->ShowWin(total - info.WinTotalPayout, total, counted, {}, {}, 1.5f,
                       S054UIInformation::winDigits);
  } else {
    UINumber& numbers = *machine().uiNumber;
    numbers.UpdateWinCredits(machine().round.creditsSound);
    normalWin->ShowWin(info.WinTotalPayout, counted, {&numbers, &UINumber::UpdateWinCreditsSkip}, {},
                       isReSpin ? 2 : 1.5f, S054UIInformation::winDigits);
  }
}

void S054ReelMachine::winCounted() {
  uiInformation->SetWinValue(normalWin->winChip);  // a booster may have doubled it
  if (!isFreeSpin()) PaylineReset();
  seen(Ready::WinCounted);
}

void S054ReelMachine::tellLine(const WinLine& line) {
  // Lines are numbered from 0 inside and from 1 on show. The cast widens the dividend before it is
  // multiplied.
  uiInformation->ShowWinPayLine("{0}Line {1}", line.Line + 1,
                                static_cast<std::uint64_t>(line.Dividend) * tempBet, 6, false);
}

// ---- free games ----

void S054ReelMachine::presentFreeGames() {
  reelSpinSound->Stop();
  playSound("09_S1_HIT_VURADOZUR.ogg");
  ShowWinSymbol(data.free.symbol);
  ChangeState(States::WinFree);
}

void S054ReelMachine::startFreeGames() {
  // While this is set winLines() passes over lines and extra spins, so it must fall before the
  // next answer.
  slotInfo().IsWinFreeGames = false;
  ChangeWinSymbol(Cell::Base);
  uiAnimator->WinFree();
  if (isFreeSpin()) {
    ChangeState(States::FreeGameWinFree);
    return;
  }
  machine().free.start(gamesWon());
  uiAnimator->SetGameMode(true);
  ChangeState(States::FreeStart);
}

void S054ReelMachine::finishFreeGames() {
  PaylineReset();
  ChangeState(States::FreeFinish);
}

// ---- extra spins ----

bool S054ReelMachine::CheckReSpin() const {
  for (int row = 0; row < payRows; ++row) {
    // A wild is not enough here, although isHeld() accepts it.
    if (window(row, 0) != genie) return false;
  }
  return true;
}

bool S054ReelMachine::CheckAllHoldSymbol(int reel) const {
  for (int row = 0; row < payRows; ++row) {
    // window holds the answer and serverReelStrips what the reel will show. They differ where
    // holdSymbols() put a plain symbol under a held one: 10 over 4 was held before, but 10 over 10
    // is a genie still to land, so the reel has to be awaited.
    if (!isHeld(window(row, reel)) || isHeld(serverReelStrips(row, reel))) return false;
  }
  return true;
}

// The genie rises over the first reel, while the others turn on.
void S054ReelMachine::RespinStart() {
  isReSpinStart = true;
  if (!isFreeSpin()) reelSpinSound->Stop();
  playSound(fire);
  machine().uiButton->ChangeState(UIButton::State::FreeBonusStop, slotInfo().IsAutoPlay);
  const int lowest = reelRows - 1;
  // holdSymbols() has already entered these cells, so only the height is left to set before the
  // lowest is shown.
  holdWild->SetHold(lowest, false, reelRows);
  holdWild->Active(lowest);
  uiAnimator->RespinEvent(true);
  ChangeState(States::Ready);
}

// What has landed is held; then the next reel is awaited, unless nothing can land there.
void S054ReelMachine::lightNext(int reel) {
  ShowHoldSymbol(reel);
  stopSound(burn);
  glows.at(reel)->Hide();
  // The last reel must be ruled out first, or the check would read a column past the window.
  if (IsLastReel(reel) || CheckAllHoldSymbol(reel + 1)) return;
  glows.at(reel + 1)->Show();
  playSound(burn);
}

void S054ReelMachine::ShowHoldSymbol(int reel) {
  for (const int symbol : {genie, static_cast<int>(SymbolType::Wild)})
    reels[reel]->SetChangeSymbol(symbol, Cell::Hold);
}

// Genies below one another are one, which stands on the lowest of them.
void S054ReelMachine::CheckHoldLength() {
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int row = 0; row < reelRows; ++row) {
      const int first = row;
      while (row < reelRows && window(row, reel) == genie) ++row;
      const int base = reel * reelRows;
      // Genie, genie, wild from the top gives first 0 and row 2: cell 0 is marked as part of a
      // taller one, and cell 1 draws a genie of 2 rows. The wild that ended the run is handled
      // below, before the loop steps past it.
      for (int i = first; i < row; ++i) holdWild->SetHold(base + i, i < row - 1, row - first);
      if (row < reelRows && window(row, reel) == SymbolType::Wild) holdWild->SetHold(base + row, false, 1);
    }
  }
}

void S054ReelMachine::presentRespin() {
  CheckHoldLength();
  playSound(fire);
  holdWild->Active();
  if (isReSpinCount > 0) {
    ChangeState(States::ReSpin);
    return;
  }
  // -1 makes isExtraSpinDue() false and tells the next Spin() to let go of what is held.
  isReSpinCount = -1;
  uiAnimator->RespinEvent(false);
  ChangeState(States::ReSpinEnd);
}

void S054ReelMachine::loseExtraSpin() {
  // The spin is played as one without a win, but still as a respin, so that the count goes on and
  // the feature can end.
  spinInfo.Dividend = 0;
  spinInfo.Dividend3 = 0;
  won(Outcome::Respin);
  ChangeState(States::Result);
}

static const engine::Class<S054ReelMachine, KitReelMachine> declared("S054ReelMachine", [](auto& c) {
  c.field("uiInformation", &S054ReelMachine::uiInformation);
  c.field("glows", &S054ReelMachine::glows);
  c.field("uiAnimator", &S054ReelMachine::uiAnimator);
  c.field("holdWild", &S054ReelMachine::holdWild);
  c.field("reelSpinSound", &S054ReelMachine::reelSpinSound);
});

}  // namespace tessarine
