/*
 * Runs reels that hold what lands in free games and spin the others again. There decide() adds
 * extra games and flags a respin, and presentRespin() either goes to ReSpin, where RespinWin()
 * holds the new cells, or closes the series. Closing pays the summed win, lets go of the held
 * reels and moves on to FreeEnd unless something else is due. Before a popup opens the state is
 * set to Ready, and the popup's callback leads on from there.
 */
#include "machines/S053/S053ReelMachine.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/Debug.h"
#include "foundation/SoundManager.h"
#include "machines/S053/S053Popup.h"
#include "machines/S053/S053Symbol.h"
#include "machines/block/BlockReel.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UINormalWin.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {
namespace {

using Cell = Symbol::States;

constexpr int nothing = 0;  // what most cells show

// Wild is the highest number that pays; the empty cell and whatever is numbered above Wild get no
// win picture.
bool pays(int symbol) {
  return symbol > nothing && symbol <= SymbolType::Wild;
}

const ReelSetData& setData() {
  static const ReelSetData data = [] {
    ReelSetData data;
    data.resultLog = "SxxxReelMachines.OnResponseSuccess():: ";
    data.states = ReelSetData::States::of<S053ReelMachine::States>();
    // Stopped reels wait in ReadyResult until play() turns it into Result.
    data.states.stopped = S053ReelMachine::States::ReadyResult;
    data.fillers.opens = {21, 8, 8, 8, 21, 8, 8, 8, 21};
    data.stop = {.snap = ReelSetData::Stop::Snap::AtOnce, .sound = "se_reelstop"};
    data.landSound = {};  // it is heard as a reel falls
    data.countsGamesApart = true;
    data.payLines.form = ReelSetData::PayLines::Form::None;
    data.counter.place = {0, -165, 0};
    data.bigWin = 2;
    data.nothingWon = data.winCounted = {};
    return data;
  }();
  return data;
}

}  // namespace

S053ReelMachine::S053ReelMachine() : BlockReelMachine(setData()) {}

// ---- states ----

void S053ReelMachine::play() {
  switch (GetState().as<States>()) {
    case States::ReadyResult:
      ChangeState(States::Result);
      break;
    case States::FreeStart:
      if (WaitForSeconds(1)) startFreeGames();
      break;
    case States::FreePlay:
      nextFreeGame();
      break;
    case States::FreeEnd:
      // The delay is 1.5 seconds if the board has a new number to count to, and otherwise still
      // the 0 that Spin() has set.
      if (!WaitForSeconds(nextFreeSpinDelay)) break;
      if (machine().isRunOver()) ChangeAllSymbolState(Cell::Base);
      nextFreeGame();
      break;
    case States::ReSpin:
      playSound("se_respin");
      RespinWin();
      enter(States::ReSpinEnd);
      break;
    case States::ReSpinEnd:
      if (!WaitForSeconds(1)) break;
      // The flag is used up here, so the popup comes with the first hold of a series and its later
      // respins go straight on to FreeEnd.
      if (std::exchange(isShowRespinPopup, false)) {
        // Ready has to be set before the popup opens: S053Popup::ChangeReelMachineState moves the
        // reels on from no other state.
        ChangeState(States::Ready);
        uiPopup->ShowReSpinPopup();
      } else {
        ChangeState(States::FreeEnd);
      }
      break;
    default:
      BlockReelMachine::play();
  }
}

// ---- a spin ----

// Most cells scroll past empty. In free games the diagonal promises one more of them.
int S053ReelMachine::filler(int reel) const {
  if (engine::Random::below(100) < 70) return nothing;
  // This picks reels 0, 4 and 8. A draw above 9 is cut to 9 there, which makes 9 more frequent
  // than the other symbols.
  const bool promises = isFreeSpin() && reel % 4 == 0;
  return promises ? std::min(engine::Random::range(1, 11), 9) : engine::Random::range(1, 9);
}

void S053ReelMachine::Spin() {
  BlockReelMachine::Spin();
  // Cleared for every spin; ShowFreeCount sets it again when the number of games changes.
  nextFreeSpinDelay = 0;
  if (isFreeSpin()) {
    uiPopup->ShowFreeCountSpin(true);
  } else {
    uiPopup->freeBoard_ani->setActive(false);  // the total has been read
  }
}

void S053ReelMachine::fail() {
  // The last reel to spin may have started the rainbow, and after a failure no landing would end
  // it.
  endRainbow();
  BlockReelMachine::fail();
}

std::string S053ReelMachine::spinSound() const {
  return isFreeSpin() ? "se_reelspin2" : "se_reelspin";
}

void S053ReelMachine::reelSpins(KitReel& reel) {
  BlockReelMachine::reelSpins(reel);
  if (isSeries() && isLast(reel)) startRainbow();
}

void S053ReelMachine::reelFalls(KitReel& reel) {
  if (isFreeSpin() && pays(window(0, reel.index))) {
    playSound("se_specialstop");
  } else if (!reel.isForcedStopReel) {
    playSound("se_reelstop");
  }
}

void S053ReelMachine::reelLands(KitReel& reel) {
  if (isLast(reel)) endRainbow();
  BlockReelMachine::reelLands(reel);
}

// ---- the answer ----

// A respin uses up no game. What it wins of them the board counts when its series is over.
void S053ReelMachine::OnResponseSuccess() {
  if (isFreeSpin() && !isSeries()) uiPopup->ShowFreeCount(slotInfo().FreeGamesCount);
  BlockReelMachine::OnResponseSuccess();
}

void S053ReelMachine::decide() {
  if (!isFreeSpin()) {
    BlockReelMachine::decide();
    return;
  }
  SlotInfo& info = slotInfo();
  for (const KitReel* reel : stopOrder()) {
    const int symbol = window(0, reel->index);
    // One Free1 and one Free2 together add three games. After an unread respin none are added for
    // the rest of the run, so that a cell can't bring its games twice.
    if (symbol == SymbolType::Free1 && !isUnsure_) machine().free.add(1);
    if (symbol == SymbolType::Free2 && !isUnsure_) machine().free.add(2);
    // Any symbol at all earns a respin, whether it pays or not; presentRespin() uses the flag up.
    if (symbol != nothing) info.IsWinBonusGames = true;
  }
  pay(coinsWon());
  won(Outcome::Respin);
  // New free games are won only where the series ends: nothing has landed, or no cell is empty.
  // Otherwise a respin is still to come.
  if (countOf(data.free.symbol) >= data.free.least && (!info.IsWinBonusGames || CheckAllWin())) {
    info.IsWinFreeGames = true;
    won(Outcome::FreeGames);
    Debug::LogFormat("{}Start Free Games...", resultLog());
  }
}

bool S053ReelMachine::CheckAllWin() const {
  return countOf(nothing) == 0;
}

// ---- the result ----

void S053ReelMachine::present() {
  ChangeAllSymbolState(Cell::Base);
  if (isFreeSpin()) uiPopup->ShowFreeCountSpin(false);
  BlockReelMachine::present();
}

void S053ReelMachine::ShowWinSymbol(Cell state) {
  for (const BlockReel* reel : all()) {
    // Held reels are passed over, so their cells keep the look they have.
    if (!reel->Hold && pays(window(0, reel->index))) reel->cell().ChangeState(state);
  }
}

void S053ReelMachine::FreeGameShowWinSymbol(Cell state) {
  for (const BlockReel* reel : all()) {
    if (window(0, reel->index) != nothing) reel->cell().ChangeState(state);
  }
}

void S053ReelMachine::ShowAllWinLineAndSymbol() {
  ChangeAllSymbolState(Cell::Off);
  ShowWinSymbol(Cell::Win);
}

void S053ReelMachine::winCounted() {
  ShowWinSymbol(Cell::Base);
  BlockReelMachine::winCounted();
}

// ---- respins, in free games alone ----

// They end when nothing comes, or when no box is left.
void S053ReelMachine::presentRespin() {
  SlotInfo& info = slotInfo();
  // Once set, this stays set until startFreeGames() clears it.
  isUnsure_ = isUnsure_ || machine().isUnread();
  // Wins of 200, 300 and 0 in one series are paid as a single 500 at its end.
  seriesWin_ += info.WinTotalPayout;
  // The exchange stands first so that the flag is cleared even when a full board ends the series.
  if (std::exchange(info.IsWinBonusGames, false) && !CheckAllWin()) {
    info.IsRemainBonusGames(true);
    ChangeState(States::ReSpin);
    return;
  }
  // The reels rest in Ready while the win is counted; endSeries() takes them on.
  ChangeState(States::Ready);
  FreeGameShowWinSymbol(Cell::Win);
  if (seriesWin_ > 0) {
    paySeries();
  } else {
    endSeries();
  }
}

void S053ReelMachine::RespinWin() {
  for (BlockReel* reel : all()) {
    // Reels held earlier are skipped, so only the newly landed cells get their box switched on.
    if (reel->Hold || window(0, reel->index) == nothing) continue;
    reel->Hold = true;
    static_cast<S053Symbol&>(reel->cell()).SymbolHold(true);
  }
}

void S053ReelMachine::paySeries() {
  // Arms the popup for the next series. One that has won nothing skips this, and leaves the flag
  // as it was.
  isShowRespinPopup = true;
  playSound("se_reelwin");
  normalWin->ShowWin(seriesWin_,
                     {this,
                      [this] {
                        // The board gets its new total only after the win has been counted, and
                        // the held cells stay until then.
                        uiPopup->UpdateFreeSpinResultMoney(slotInfo().FreeGamesTotalPayout);
                        endSeries();
                      }},
                     {}, "se_wincount", 1.6f, 15);
}

void S053ReelMachine::endSeries() {
  seriesWin_ = 0;
  slotInfo().IsRemainBonusGames(false);
  for (BlockReel* reel : all()) {
    if (std::exchange(reel->Hold, false)) static_cast<S053Symbol&>(reel->cell()).SymbolHold(false);
  }
  // OnResponseSuccess() leaves the board alone during a series, so it catches up here. This must
  // precede FreeEnd, as it may set the delay that state waits for.
  uiPopup->ShowFreeCount(slotInfo().FreeGamesCount);
  if (!presentNext()) enter(States::FreeEnd);
}

// ---- free games ----

void S053ReelMachine::presentFreeGames() {
  ShowWinSymbol(data.free.symbol);
  ChangeWinSymbol(Cell::Win);
  playSound("me_congratulation");
  isShowRespinPopup = true;
  // Set before InitFreeGame(), which reads it for the board's first count.
  slotInfo().FreeGamesCount = gamesWon();
  uiPopup->InitFreeGame();
  enter(States::FreeStart);
}

// The board's clip goes on from here.
void S053ReelMachine::startFreeGames() {
  // The popup at the end of this method can lead on to the games only from Ready.
  ChangeState(States::Ready);
  isUnsure_ = false;
  machine().free.start(gamesWon());
  slotInfo().IsFreeGamesPlayBgm = false;  // their reels play the tune
  changeLines();
  ChangeAllSymbolState(Cell::Base);
  normalWin->HideWinPopup();  // it would lie on top
  playSound("se_freewin.mp3");
  uiPopup->ShowFreePopup();
}

static const engine::Class<S053ReelMachine, BlockReelMachine> declared("S053ReelMachine", [](auto& c) {
  c.field("uiPopup", &S053ReelMachine::uiPopup);
});

}  // namespace tessarine
