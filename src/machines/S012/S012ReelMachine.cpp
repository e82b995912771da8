/*
 * Runs reels whose ice creams leave the window before the lines are paid. layWindow() plays the
 * whole cascade out in advance on `window` and records each departure in `iceCreams`, while
 * `serverReelStrips` keeps what landed. Once the reels rest, serveGuests() replays that list on
 * screen in the same order, hands each ice cream to `sales`, copies `window` over
 * `serverReelStrips` and moves on to Result. The landing effects read `serverReelStrips` and share
 * one counter, SpecialSymbolCount, for free and jackpot symbols.
 */
#include "machines/S012/S012ReelMachine.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Json.h"

#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/SoundManager.h"
#include "machines/S012/S012.h"
#include "machines/S012/S012Animator.h"
#include "machines/S012/S012Reel.h"
#include "machines/S012/S012Sales.h"
#include "machines/S012/S012Symbol.h"
#include "machines/S012/S012UIInformation.h"
#include "shell/Tween.h"
#include "slot/PayTable.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIButton.h"
#include "slot/UINumber.h"
#include "slot/kit/NeonSign.h"

namespace tessarine {

using Sign = NeonSign::State;

namespace {

constexpr int refillRows = 9;  // of the answer, above the window's

}  // namespace

const ReelSetData& S012ReelMachine::setData() {
  // Built once, on the first call, and shared by later ones.
  static const ReelSetData data = [] {
    ReelSetData set;
    set.resultLog = "SxxxReelMachines.OnResponseSuccess():: ";
    set.states = ReelSetData::States::of<States>();
    set.states.stopped = States::IceCreamSymbol;
    set.fillers = {.paid = {0, 1, 2, 3, 4, 5, 6, 7, 8, 20, 21, 23, 41, 42, 43, 44},
                   .free = {0, 1, 2, 3, 4, 5, 6, 7, 8, 20, 21, 41, 42, 43, 44},
                   .opens = {20, 23, 23, 23, 20, 2, 2, 21, 1, 1, 20, 8, 5, 6, 20}};
    set.teaser.rule = ReelSetData::Teaser::Rule::Scatter;
    set.stop.sound = "se_reelstop.mp3";
    set.free.inFreeGames = set.jackpot.inFreeGames = false;
    set.counter.place = {0, -330};
    set.oneLine = 1.3f;
    set.allSound = true;
    return set;
  }();
  return data;
}

S012Reel& S012ReelMachine::reelAt(int reel) const {
  return static_cast<S012Reel&>(*reels.at(reel));
}

void S012ReelMachine::Init(Slot& slot, int index, int payLines) {
  KitReelMachine::Init(slot, index, payLines);
  sales->Init(machine());
}

// ---- the answer ----

void S012ReelMachine::readWindow() {
  // Checked before the base class reads, because refill() indexes the list without a check of its
  // own. A window of 3 rows and 5 reels would need (9 + 3) * 5 = 60 cells.
  const auto cells = DataManager::Instance().GetFirstSpinInfo().symbolList.size();
  if (cells < static_cast<std::size_t>((refillRows + reelRows) * reelCols))
    throw engine::JsonError("json: the answer holds no refills");
  KitReelMachine::readWindow();
}

// The lowest row comes in first. -1: no more are needed.
int S012ReelMachine::refill(int reel, int number) const {
  // With 5 reels, number 0 on reel 2 is row 8, index 42; number 8 is row 0, and number 9 gives
  // Blank.
  const int row = refillRows - 1 - number;
  return row < 0 ? static_cast<int>(SymbolType::Blank) : spinInfo.symbolList[row * reelCols + reel];
}

void S012ReelMachine::layWindow() {
  KitReelMachine::layWindow();
  iceCreams.clear();
  std::vector<int> refills(reels.size());  // that have come in
  std::size_t seen;
  int pass = 0;
  // Each pass takes the reels from the left and their rows from the top. Say a reel shows 5, 42, 3
  // and has refills 41 and 7: pass 0 takes 42 from row 1 and leaves 41, 5, 3, with 7 as `next`;
  // pass 1 takes 41 from row 0 and leaves 7, 5, 3. A pass that finds no ice cream ends the loop.
  do {
    seen = iceCreams.size();
    for (int reel = 0; reel < reelCols; ++reel) {
      for (int row = 0; row < reelRows; ++row) {
        const int flavour = window(row, reel);
        if (flavour < S012Order::White) continue;
        for (int gap = row; gap > 0; --gap) window(gap, reel) = window(gap - 1, reel);
        int& number = refills[reel];
        window(0, reel) = refill(reel, number++);
        iceCreams.push_back({row, reel, flavour, pass, refill(reel, number)});
      }
    }
    ++pass;
  } while (iceCreams.size() > seen);
  logSymbols();
}

// What has landed, what waits above it, and what pays.
void S012ReelMachine::logSymbols() const {
  const auto log = [&](int rows, auto&& symbol) {
    std::string text;
    for (int row = 0; row < rows; ++row) {
      text += '\n';
      for (int reel = 0; reel < reelCols; ++reel) text += fmt::format("{} / ", symbol(row, reel));
    }
    Debug::Log(text);
  };
  log(reelRows, serverReelStrips);
  // Turned round so that the text shows the refills as the answer lists them, with the first to
  // come in at the bottom.
  log(refillRows, [&](int row, int reel) { return refill(reel, refillRows - 1 - row); });
  log(reelRows, window);
}

void S012ReelMachine::decide() {
  sales->answered(spinInfo);
  KitReelMachine::decide();
  // While the reels land they may promise only what lies there.
  PayTable::CheckAllSpecialSymbol(serverReelStrips, *reelSetInfo, data.free.symbol, data.bonus.symbol,
                                  data.jackpot.symbol);
}

// ---- ice creams ----

void S012ReelMachine::allReelsRest() {
  KitReelMachine::allReelsRest();
  ChangeAllSymbolState(Symbol::States::Base);
  run(serveGuests());
}

engine::Routine S012ReelMachine::serveGuests() {
  co_await engine::seconds(0.2f);
  if (!iceCreams.empty()) {
    UIButton& bar = *machine().uiButton;
    // Read once, so that the button returns to the mode it had before the waits.
    const bool isAutoPlay = slotInfo().IsAutoPlay;
    bar.ChangeState(UIButton::State::FreeBonusStop, isAutoPlay);
    for (int reel = 0; reel < reelCols; ++reel) {
      reelAt(reel).ChangeReadySymbol(refill(reel, 0));
      reelAt(reel).ChangeIceCreamSymbolWin();
    }
    co_await engine::seconds(0.5f);
    int pass = 0;
    // The loop refers into `iceCreams` across its waits, so layWindow() must not run until it is
    // through.
    for (const IceCream& iceCream : iceCreams) {
      // Pauses only when the pass number changes, so not before the first ice cream.
      if (std::exchange(pass, iceCream.pass) != iceCream.pass) co_await engine::seconds(0.4f);
      co_await IceCreamSymbolEvnet(iceCream);
    }
    co_await engine::seconds(0.4f);
    // The cells on screen have now caught up with `window`.
    serverReelStrips = window;
    if (!isFreeSpin()) bar.DirectChangeState(isAutoPlay ? UIButton::State::AutoPlay : UIButton::State::Spin);
  }
  ChangeAllSymbolState(Symbol::States::Base);
  ChangeState(States::Result);
}

engine::Routine S012ReelMachine::IceCreamSymbolEvnet(IceCream iceCream) {
  // `row` holds only for the moment of departure, so ice creams must be shown one at a time and in
  // list order. take() and put() come before serve(), which adds the cup and so moves the place
  // they both aim at.
  const auto& light = lights.at(iceCream.reel);
  light->setActive(true);
  playSound("se_icemove1");
  const auto cell = cellAt(iceCream.row, iceCream.reel);
  cell->ChangeState(Symbol::States::PreWin);
  sales->take(iceCream.flavour, cell->object());
  co_await engine::seconds(0.15f);
  sales->put(iceCream.flavour);
  co_await engine::seconds(0.1f);
  // The fall runs alongside serve(). Both must end before the next ice cream, whose row counts on
  // settled cells.
  const auto fall = run(reelAt(iceCream.reel).BlankSymbolTween(iceCream.row, iceCream.next));
  co_await sales->serve(iceCream.flavour);
  while (fall.running()) co_await engine::nextFrame();
  light->setActive(false);
  co_await sales->IceCreamSellEvnet();
}

// ---- the result ----

void S012ReelMachine::presentFreeGames() {
  playSound("se_congratulation");
  machine().neonsignEffect->Show(Sign::FreeSymbolWin);
  ShowWinSymbol(data.free.symbol);
  ChangeWinSymbol(Symbol::States::Win);
  machine().free.start(gamesWon());
  machine().ticker().CountFreeGames(gamesWon(), "se_freecount", true, 2, 0, false);
  ChangeState(States::Ready);
  run(openFreeGames());
}

// The guest makes room for two others.
engine::Routine S012ReelMachine::openFreeGames() {
  S012Animator& stage = *sales->uiAnimator;
  co_await engine::seconds(1);
  ChangeAllSymbolState(Symbol::States::Base);
  stage.CharacterOut(true);
  stage.BowlOut(true);
  co_await engine::seconds(1);
  stage.FreeGameStart(gamesWon());
  co_await engine::seconds(1.5f);
  while (!machine().ahead->await()) co_await engine::nextFrame();
  machine().neonsignEffect->Show(Sign::FreeSpin);
  machine().startFreeMusic();
  machine().autoPlayTime = 0;
  // Takes its orders from the free games' first answer, hence the wait on `ahead` before it.
  sales->startFreeGames();
  co_await engine::seconds(3.5f);
  machine().free.goOn();
}

// A free game is seen for a moment before the next one, or the total.
void S012ReelMachine::seen(Ready next) {
  // The `next` state matters only outside free games.
  if (isFreeSpin()) {
    ChangeState(States::Ready);
    after(object(), 1, {this, [this] { machine().free.goOn(); }});
  } else {
    KitReelMachine::seen(next);
  }
}

// What a guest has paid may not be counted yet.
void S012ReelMachine::presentNothing() {
  if (std::exchange(isPlayRainbowSound, false)) playSound("se_fail");
  machine().HideNeonsign();
  machine().uiNumber->UpdateWinCredits("se_wincount");
  KitReelMachine::presentNothing();
}

// ---- while something may come ----

void S012ReelMachine::reelLands(KitReel& reel) {
  // A reel marked special gets its own sound and skips the base class, so the spin sound is ended
  // here with the last reel.
  if (!reelSetInfo->arrSpecialSymbol.at(reel.index)) {
    KitReelMachine::reelLands(reel);
    return;
  }
  if (isLast(reel)) stopSound(spinSound());
  playSound("se_specialstop.mp3");
}

void S012ReelMachine::SetForcedStopReels() {
  KitReelMachine::SetForcedStopReels();
  stopSound("se_rainbow");
}

void S012ReelMachine::CheckReelLineEffect(int reel) {
  if (wasStopped()) return;
  const auto lands = [&](int symbol) {
    return PayTable::CheckReelSpecialSymbol(serverReelStrips, symbol, reel);
  };
  // A reel that brings a free symbol is not looked at for a jackpot symbol.
  if (lands(data.free.symbol)) {
    freeSymbolLands(reel);
  } else if (lands(data.jackpot.symbol)) {
    jackpotSymbolLands(reel);
  } else if (reelSetInfo->SpecialSymbolCount > 0) {
    otherSymbolLands(reel);
  }
}

void S012ReelMachine::freeSymbolLands(int reel) {
  const int count = ++reelSetInfo->SpecialSymbolCount;
  // Only a first special symbol on reels 0 to 2 starts the rainbow; a first one on reel 3 does
  // not.
  if (reel <= 2 && count == 1) {
    startRainbow();
    machine().neonsignEffect->Show(Sign::FreeSymbol);
  }
  if (scatterMayCome(reel, count) || count >= 3) {
    SpecialSymbolEffect(reel, data.free.symbol, Symbol::States::Win);
    if (IsLastReel(reel)) endRainbow();
  } else if (IsLastReel(reel)) {
    giveUp(reel, data.free.symbol);
  }
}

void S012ReelMachine::jackpotSymbolLands(int reel) {
  // The count before this reel equals its index only if each earlier reel brought a special
  // symbol. With none on reel 1, reel 2 finds 1 instead of 2 and shows nothing, though the count
  // still rises.
  if (reelSetInfo->SpecialSymbolCount++ != reel) return;
  if (reel == 0) {
    startRainbow();
    machine().neonsignEffect->Show(Sign::JackpotSymbol);
  }
  SpecialSymbolEffect(reel, data.jackpot.symbol, Symbol::States::Win);
  if (IsLastReel(reel)) endRainbow();
}

void S012ReelMachine::otherSymbolLands(int reel) {
  const ReelSetInfo& info = *reelSetInfo;
  // One reel without a special symbol ends the wait for the jackpot, while free symbols may skip
  // reels as long as scatterMayCome() holds.
  if (info.HasJackpotSymbol) giveUp(reel, data.jackpot.symbol);
  if (info.HasFreeGameSymbol && !scatterMayCome(reel, info.SpecialSymbolCount))
    giveUp(reel, data.free.symbol);
}

// Up to this reel they wait for more, or lie there like any other symbol.
void S012ReelMachine::SpecialSymbolEffect(int reel, int symbol, Symbol::States state) const {
  for (int i = 0; i <= reel; ++i) {
    for (int row = 0; row < reelRows; ++row) {
      auto& cell = static_cast<S012Symbol&>(*cellAt(row, i));
      if (!cell.Equals(symbol)) continue;
      // Base puts the symbols back; whichever other state is passed, they get the holding
      // animation.
      if (state == Symbol::States::Base) {
        cell.ChangeState(state);
      } else {
        cell.HoldingAnimation();
      }
    }
  }
}

void S012ReelMachine::giveUp(int reel, int symbol) {
  SpecialSymbolEffect(reel, symbol, Symbol::States::Base);
  endRainbow();
  machine().HideNeonsign();
}

static const engine::Class<S012ReelMachine, KitReelMachine> declared("S012ReelMachine", [](auto& c) {
  c.field("sales", &S012ReelMachine::sales);
  c.field("lights", &S012ReelMachine::lights);
});

}  // namespace tessarine
