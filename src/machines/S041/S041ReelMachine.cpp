/*
 * Runs nine boxes, each a reel with one symbol, in which keepers win by number wherever they lie.
 * As boxes land, keepers are counted, lit and used to hold back a box that may complete the free
 * games; decide then counts the whole window and picks jackpot, plain wins, respins and free
 * games. Delays between the steps are states polled in play(). Respins work through the Hold flag
 * of a box: startSeries sets it, Spin counts what is held, and endSeries clears it. Several
 * counters live on between these calls, so their order matters.
 */
#include "machines/S041/S041ReelMachine.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/Debug.h"
#include "foundation/SoundManager.h"
#include "machines/S041/S041BoardEffect.h"
#include "machines/S041/S041Popup.h"
#include "machines/S041/S041ReelLineEffect.h"
#include "machines/block/BlockReel.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIButton.h"
#include "slot/UINormalWin.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {
namespace {

using Board = S041BoardEffect::BoardEffect;
using Cell = Symbol::States;
using Effect = S041ReelLineEffect::EffectType;
using Panel = S041Popup::PopupType;

constexpr int plainKeeper = 41, respinKeeper = 42, freeKeeper = 43;
// A mark in the win list that stands for the three keepers together; wins() treats it apart from
// real symbols.
constexpr int anyKeeper = SymbolType::Jackpot;  // in the list of what wins
constexpr int leastGroup = 3, leastJackpot = 5, grandJackpot = 9;
constexpr float suspense = 1.5f;  // seconds that a box is held back

bool isKeeper(int symbol) {
  // Relies on the keepers having the highest numbers in the window, from 41 up.
  return symbol >= plainKeeper;
}

const ReelSetData& setData() {
  static const ReelSetData data = [] {
    ReelSetData data;
    data.resultLog = "SxxxReelMachines.OnResponseSuccess():: ";
    data.states = ReelSetData::States::of<S041ReelMachine::States>();
    // Stopped reels pause in ReadyResult, so that the last keepers can show themselves before the
    // result.
    data.states.stopped = S041ReelMachine::States::ReadyResult;
    data.stop = {.snap = ReelSetData::Stop::Snap::Never, .wait = 0.1f};
    data.spinSound = "se_reelspin.mp3";
    data.loopsSpinSound = false;
    data.free = {freeKeeper, 3};
    data.countsGamesApart = true;
    data.metersRiseWithoutBet = false;
    data.payLines.form = ReelSetData::PayLines::Form::None;
    data.counter.place = {0, -340, 0};
    data.counterWait = 0.3f;
    data.bigWin = 2.3f;
    data.jackpotWin = 5.5f;
    data.winSound = {};
    data.oneLine = 2;
    data.nothingWon = {};
    data.featureOver = {.showsWin = true, .allFirst = true};
    return data;
  }();
  return data;
}

}  // namespace

S041ReelMachine::S041ReelMachine() : BlockReelMachine(setData()) {}

S041ReelLineEffect& S041ReelMachine::frame(int reel) const {
  // There are two sets of frames, and the kind of spin chooses between them. clearFrames empties
  // both, since a frame lit before the switch would otherwise stay lit.
  return *(isFreeSpin() ? arrFreeReelLineEffect : arrBaseReelLineEffect).at(reel);
}

void S041ReelMachine::clearFrames() {
  for (const auto& effect : arrBaseReelLineEffect) effect->Show(Effect::None);
  for (const auto& effect : arrFreeReelLineEffect) effect->Show(Effect::None);
}

void S041ReelMachine::changeLines() {
  clearFrames();
  BlockReelMachine::changeLines();
}

// ---- states ----

void S041ReelMachine::play() {
  switch (GetState().as<States>()) {
    case States::ReadyResult:
      endRainbow();
      // ShowUpdelay is 0 after Spin and grows when a keeper lands late, so a spin without keepers
      // does not wait.
      if (WaitForSeconds(ShowUpdelay)) ChangeState(States::Result);
      break;
    case States::FreeStart:
      if (WaitForSeconds(2)) startFreeGames();
      break;
    case States::FreePlay:
      if (WaitForSeconds(6)) nextFreeGame();
      break;
    case States::FreeEnd:
      if (WaitForSeconds(1)) endFreeGame();
      break;
    case States::ReSpin:
      // Ready is set first so that this case runs once; startSeries follows by timer after the
      // keepers for respins have had 2.1 seconds to shine.
      ChangeState(States::Ready);
      playSound("me_respin.mp3");
      ChangeWinSymbol(Cell::Base);
      clearFrames();
      ShowWinSymbol(respinKeeper, Cell::Win);
      after(object(), 2.1f, {this, [this] { startSeries(); }});
      break;
    case States::ReSpinEnd:
      endSeries();
      break;
    default:
      BlockReelMachine::play();
  }
}

// ---- a spin ----

// Every other box shows none but the plain keeper.
int S041ReelMachine::filler(int reel) const {
  const int drawn = engine::Random::below(8);
  // Draws from 5 up stand for the keepers, after the five normal symbols. In box 0 a draw of 6 or
  // 7 becomes 5, the plain one; in box 1 it stays.
  return reel % 2 == 0 ? std::min(drawn, 5) : drawn;
}

void S041ReelMachine::Spin() {
  BlockReelMachine::Spin();
  ShowUpdelay = 0;
  JackpotSymbolCount = freeSymbolCount = 0;
  // Held boxes do not land again, so ShowUpJackpotSymbol will not count them; they have to be in
  // both counters before the others fall.
  for (const BlockReel* reel : all()) {  // what is held counts already
    if (!reel->Hold) continue;
    ++reelSetInfo->SpecialSymbolCount;
    freeSymbolCount += reel->cell().Index == freeKeeper;
  }
  // During a series the frames of the held boxes must stay lit.
  if (!isSeries()) clearFrames();
  uiBoardEffect->ShowBoardEffect(Board::Spin);
  uiBoardEffect->Show4PiggyWinEffect(false);
  uiPopup->HideWinPopup(false);
}

void S041ReelMachine::StartSpin() {
  // Box 0 has no box before it whose landing could announce the suspense, so it is teased at the
  // start, if held boxes already bring two free keepers.
  if (isSeries() && freeSymbolCount >= 2 && !reel(0).Hold) tease(0);
  BlockReelMachine::StartSpin();
}

void S041ReelMachine::reelSpins(KitReel& reel) {
  if (!isFreeSpin()) BlockReelMachine::reelSpins(reel);
}

// A keeper is heard while three of them may still come together, the one of respins always.
void S041ReelMachine::reelFalls(KitReel& reel) {
  const int symbol = window(0, reel.index);
  // This box, the ones after it and the keepers counted so far. With last index 8 and none
  // counted, box 6 gives 3 and is still heard, while box 7 gives 2 and sounds like a plain stop.
  const int mayCome = lastReelIndex + 1 - reel.index + reelSetInfo->SpecialSymbolCount;
  if (!isKeeper(symbol) || (symbol != respinKeeper && mayCome < leastGroup)) {
    playSound("se_reelstop");
  } else {
    playSound(symbol == plainKeeper  ? "se_specialstop1"
              : symbol == freeKeeper ? "se_specialstop2"
                                     : "se_specialstop3");
  }
}

void S041ReelMachine::reelLands(KitReel& reel) {
  if (IsLastReel(reel.index)) stopSound(spinSound());
}

// With two free games' keepers down, every other reel takes its time.
void S041ReelMachine::CheckReelLineEffect(int index) {
  // Even boxes are the ones that can be teased, so their light goes out as they land; the sound
  // ends with the last of them. A forced stop ends the suspense for odd boxes too.
  if (index % 2 == 0 || wasStopped()) {
    if (isLastTeased(index)) endRainbow();
    frame(index).Show(Effect::None);
  } else if (teasesNext(index)) {
    tease(index + 1);
  }
  // Has to come last, because showing None above would wipe out the Hold light it sets.
  ShowUpJackpotSymbol(index);
}

bool S041ReelMachine::teasesNext(int index) const {
  // Even boxes are sorted out first, so index + 1 is not asked for after the last box, 8. A held
  // box does not spin and cannot be teased.
  if (index % 2 == 0 || reel(index + 1).Hold) return false;
  const auto boxes = all();
  // Counts free keepers in held boxes and in those before this one. With two in boxes 1 and 3, the
  // landing of box 5 leads to suspense on box 6.
  return std::count_if(boxes.begin(), boxes.end(), [&](const BlockReel* box) {
           return (box->Hold || box->index < index) && window(0, box->index) == freeKeeper;
         }) >= 2;
}

// A box needs as long to land as the next one spins on. So that one is held back before it is seen why.
float S041ReelMachine::nextWait(int index) {
  return teasesNext(index) ? suspense : BlockReelMachine::nextWait(index);
}

void S041ReelMachine::tease(int index) {
  startRainbow();
  frame(index).Show(Effect::Rainbow);
  // Matches the wait that nextWait gives for the same box, so that light, spin and landing stay
  // together.
  reel(index).spinDuration = suspense;
}

bool S041ReelMachine::isLastTeased(int index) const {
  const auto open = stopOrder();
  // Searches from the end for the last even box that is not held: with boxes 1, 4 and 7 open it is
  // box 4. With no even box open the answer is false.
  const auto last =
      std::find_if(open.rbegin(), open.rend(), [](const auto* reel) { return reel->index % 2 == 0; });
  return last != open.rend() && (*last)->index == index;
}

void S041ReelMachine::ShowUpJackpotSymbol(int index) {
  const int symbol = window(0, index);
  if (!isKeeper(symbol)) return;
  // The delay is set before the check below, so a keeper that comes too late to matter still holds
  // up the result.
  SetShowUpDelay(index);
  freeSymbolCount += symbol == freeKeeper;
  // The count is raised first and includes this keeper, so the sum equals the one in reelFalls,
  // and sound and light agree.
  const int mayCome = lastReelIndex - index + ++reelSetInfo->SpecialSymbolCount;
  if (symbol != respinKeeper && mayCome < leastGroup) return;
  reel(index).cell().ChangeState(Cell::On);
  frame(index).Show(Effect::Hold);
}

// The later it has landed, the longer the result waits for it.
void S041ReelMachine::SetShowUpDelay(int index) {
  // Distance to the last open box. In a normal stop the last one gives 0.8 seconds, the one before
  // it 0.6 and the next 0.4; after a forced stop the steps are 0.1, down to 0.2 at distance 6.
  // Boxes further away leave the delay as it is.
  const auto before = static_cast<float>(stopOrder().back()->index - index);
  if (wasStopped()) {
    if (before <= 6) ShowUpdelay = 0.8f - before * 0.1f;
  } else if (before <= 2) {
    ShowUpdelay = 0.8f - before * 0.2f;
  }
}

// ---- the answer ----

// All keepers of the window count, held ones too. One for respins starts them only as it comes.
void S041ReelMachine::decide() {
  SlotInfo& info = slotInfo();
  for (const BlockReel* reel : all()) {
    const int symbol = window(0, reel->index);
    JackpotSymbolCount += isKeeper(symbol);
    if (symbol == respinKeeper && !reel->Hold) info.IsWinBonusGames = true;
  }
  if (JackpotSymbolCount >= leastJackpot) {
    // A jackpot takes the place of the other wins, so winLines is not called and the list of what
    // to light is filled here.
    findLines();
    winJackpot();
  } else {
    winLines();
  }
  // Within a series this outcome is reported even without a new respin keeper, because
  // presentRespin must get its turn to close the series.
  if (info.IsWinBonusGames || isSeries()) won(Outcome::Respin);
  if (countOf(freeKeeper) >= data.free.least && gamesWon() > 0) {
    info.IsWinFreeGames = true;
    won(Outcome::FreeGames);
    Debug::LogFormat("{}Start Free Games...", resultLog());
  }
}

// Symbols, not lines: wherever they lie.
void S041ReelMachine::findLines() {
  for (const int symbol : spinInfo.winLineList) reelSetInfo->winLineList.push_back({symbol});
  // Put in last, so showLine reaches the keepers after the single symbols. From three keepers on
  // they appear as one entry.
  if (JackpotSymbolCount >= leastGroup) reelSetInfo->winLineList.push_back({anyKeeper});
}

// ---- the result ----

bool S041ReelMachine::wins(int index, int symbol) const {
  const int own = window(0, index);
  if (symbol == anyKeeper) return isKeeper(own);
  // A held respin keeper has already had its turn and is not lit for respins again, though it
  // still counts among the keepers.
  return own == symbol && !(own == respinKeeper && reel(index).Hold);
}

void S041ReelMachine::ShowWinSymbol(int symbol, Cell state) {
  for (const BlockReel* reel : all()) {
    Symbol& cell = reel->cell();
    if (wins(reel->index, symbol)) {
      frame(reel->index).Show(Effect::Win);
      cell.ChangeState(state);
    } else if (!cell.IsWinSymbol()) {
      cell.ChangeState(Cell::Off);
    }
  }
}

void S041ReelMachine::ShowAllWinLineAndSymbol() {
  for (const WinLine& win : reelSetInfo->winLineList) ShowWinSymbol(win.Line, Cell::Win);
}

bool S041ReelMachine::takesOver() const {
  // The reels also keep control during a series and after a paid spin that has won something.
  return BlockReelMachine::takesOver() || isSeries() || (!isFreeSpin() && slotInfo().WinTotalPayout > 0);
}

// While the last keepers show themselves there is nothing left to stop, and nothing to start yet.
void S041ReelMachine::allReelsRest() {
  BlockReelMachine::allReelsRest();
  if (!slotInfo().IsAutoPlay) machine().uiButton->ChangeState(UIButton::State::FreeBonusStop);
}

void S041ReelMachine::present() {
  if (!isFreeSpin() && !isSeries()) machine().uiButton->ChangeState(UIButton::State::EnableSpin);
  ChangeAllSymbolState(Cell::Base);
  uiBoardEffect->ShowBoardEffect(Board::None);
  BlockReelMachine::present();
}

void S041ReelMachine::lightWin(bool isBig) {
  uiBoardEffect->animator1->setBool("IsBigWin", isBig);
  uiBoardEffect->ShowBoardEffect(Board::Win);
  // Exactly four keepers, one short of a jackpot, get their own sound and light.
  if (JackpotSymbolCount != leastJackpot - 1) return;
  playSound("se_piggywin");
  uiBoardEffect->Show4PiggyWinEffect(true);
}

void S041ReelMachine::countWin() {
  if (!isFreeSpin()) {
    BlockReelMachine::countWin();
    return;
  }
  const SlotInfo& info = slotInfo();
  // Two counts run side by side, the growing total and the win of this game. The win is given
  // FreeWinSkip as a callback, so that skipping it finishes the total as well.
  uiPopup->ShowFreeTotalWin(info.FreeGamesTotalPayout);
  normalWin->ShowWin(info.WinTotalPayout, {this, [this] { winCounted(); }},
                     {uiPopup.get(), &S041Popup::FreeWinSkip}, {}, 1.6f, 15);
}

void S041ReelMachine::winCounted() {
  uiBoardEffect->Show4PiggyWinEffect(false);
  BlockReelMachine::winCounted();
}

void S041ReelMachine::presentJackpot() {
  playSound("se_piggywin");
  // OnJackpotPopupButton starts the music of the free games again.
  if (isFreeSpin()) stopMusic();
  after(object(), 1, {this, [] { playSound("me_congratulation.mp3"); }});
  reelSetInfo->SpecialSymbolCount = JackpotSymbolCount;
  ShowWinSymbol(anyKeeper, Cell::Win);
  uiBoardEffect->ShowBoardEffect(JackpotSymbolCount == grandJackpot ? Board::GrandJackpot : Board::Jackpot);
  // Seven keepers give 9 - 7 = 2, the same index as wonMeter, so the meter that lights up is the
  // one that is paid.
  uiBoardEffect->ShowJakcpotEffect(grandJackpot - JackpotSymbolCount);
  enter(States::WinJackpot);
}

// One symbol after the other, then the keepers.
void S041ReelMachine::showLine() {
  ChangeWinSymbol(Cell::Off);
  clearFrames();
  if (reelSetInfo->winLineList.empty()) {
    SetReadyPopup(Ready::NoLines);
    return;
  }
  // Takes the current entry and moves the counter on for the next call. It must lie within the
  // list, since at() throws otherwise.
  const auto next = static_cast<std::size_t>(reelSetInfo->WinLineCount++);
  ShowWinSymbol(reelSetInfo->winLineList.at(next).Line, Cell::Base);
  ChangeState(States::WinLineEnd);
}

// Between two respins what is held goes on shining.
void S041ReelMachine::showWinAgain(bool allFirst) {
  if (!isSeries()) BlockReelMachine::showWinAgain(allFirst);
}

// After a series within free games the player starts the next one.
void S041ReelMachine::seen(Ready next) {
  if (!isFreeSpin()) {
    BlockReelMachine::seen(next);
  } else if (!presentNext()) {
    if (next == Ready::FeatureOver && !machine().isRunOver()) {
      SetReadyPopup(next);
    } else {
      ChangeState(States::FreeEnd);
    }
  }
}

// ---- respins ----

void S041ReelMachine::presentRespin() {
  // A new respin keeper starts or renews the series; without one, the respin just played was the
  // last.
  ChangeState(slotInfo().IsWinBonusGames ? States::ReSpin : States::ReSpinEnd);
}

void S041ReelMachine::startSeries() {
  SlotInfo& info = slotInfo();
  // Cleared here so that the next result can tell whether another respin keeper has come.
  info.IsWinBonusGames = false;
  info.IsRemainBonusGames(true);
  ChangeWinSymbol(Cell::Base);
  clearFrames();
  for (BlockReel* reel : all()) {
    if (!isKeeper(window(0, reel->index))) continue;
    reel->Hold = true;
    reel->cell().ChangeState(Cell::PreWin);
    frame(reel->index).Show(Effect::Respin);
  }
  // When keepers fill the whole window there is no box left to spin, so the series ends at once.
  if (stopOrder().empty()) {
    ChangeState(States::ReSpinEnd);
    return;
  }
  playSound("se_respin");
  after(object(), 0.6f, {this, [] { playSound("se_respin2"); }});
  after(object(), 1.7f, {this, [this] { uiPopup->ShowPopup(Panel::ReSpin); }});
  // The next spin starts last, after the respin popup shown a second earlier. It goes through the
  // machine's autoplay state, without a press of the button.
  after(object(), 2.7f, {this, [this] { machine().ChangeState(machine().round.states.autoPlay); }});
}

void S041ReelMachine::endSeries() {
  slotInfo().IsRemainBonusGames(false);
  for (BlockReel* reel : all()) reel->Hold = false;
  clearFrames();
  ChangeWinSymbol(Cell::Base);
  uiPopup->HideWinPopup(false);
  // Ready comes before seen(), which may choose another state that would otherwise be overwritten.
  ChangeState(States::Ready);
  seen(Ready::FeatureOver);
}

// ---- free games ----

void S041ReelMachine::presentFreeGames() {
  playSound("se_freewin");
  // Cells still in their win state would be passed over by ShowWinSymbol, so they are reset first
  // and the free keepers stand out alone.
  ChangeWinSymbol(Cell::Base);  // what has been counted
  clearFrames();
  ShowWinSymbol(freeKeeper, Cell::Win);
  enter(States::FreeStart);
}

void S041ReelMachine::startFreeGames() {
  // The run is started before the popup opens, because the popup prints FreeGamesCount.
  machine().free.start(gamesWon());
  uiPopup->ShowPopup(Panel::FreeSpin);
  playSound("me_freestart.mp3");
  changeLines();
  ChangeAllSymbolState(Cell::Base);
  ChangeState(States::FreePlay);
}

void S041ReelMachine::endFreeGame() {
  // Leaves FreeEnd at once, so that play() does not call this again before the timer fires.
  ChangeState(States::Ready);
  const bool isLast = machine().isRunOver();
  if (isLast) {
    ChangeAllSymbolState(Cell::Base);
    clearFrames();
  } else {
    uiPopup->ShowPopup(Panel::Remaining);
  }
  // Half a second for the popup with the remaining games; after the last game there is no popup to
  // wait for.
  after(object(), isLast ? 0 : 0.5f, {this, [this] { machine().free.goOn(); }});
}

static const engine::Class<S041ReelMachine, BlockReelMachine> declared("S041ReelMachine", [](auto& c) {
  c.field("arrBaseReelLineEffect", &S041ReelMachine::arrBaseReelLineEffect);
  c.field("arrFreeReelLineEffect", &S041ReelMachine::arrFreeReelLineEffect);
  c.field("uiPopup", &S041ReelMachine::uiPopup);
  c.field("uiBoardEffect", &S041ReelMachine::uiBoardEffect);
});

}  // namespace tessarine
