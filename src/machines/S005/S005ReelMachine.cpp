/*
 * Runs the reels of S005, which the player may stop one by one. A spin is manual if it is paid and
 * not on auto play; then presses on the buttons release the reels, else releaseNext does so from
 * left to right. In both modes isStopReady marks the released reels, and nextReel, mayCome and the
 * teaser for special symbols build on it. After the landing the present methods show wins, added
 * free games or the bonus, whose way back leads through S005BonusGame.
 */
#include "machines/S005/S005ReelMachine.h"

#include <algorithm>
#include <array>

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Random.h"

#include "foundation/Debug.h"
#include "foundation/SoundManager.h"
#include "machines/S005/S005.h"
#include "machines/S005/S005BonusGame.h"
#include "machines/S005/S005Effects.h"
#include "machines/S005/S005UIInformation.h"
#include "shell/Tween.h"
#include "slot/PayTable.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/kit/BlankReel.h"
#include "slot/kit/NeonSign.h"

namespace tessarine {
namespace {

using Frame = S005ReelLineEffect::EffectType;
using Sign = NeonSign::State;

constexpr int cherry = 0;
// Each single stop starts the count anew.
constexpr float patience = 6;  // seconds without a stop, until the reels stop by themselves

class S005Reel : public BlankReel {
 public:
  S005Reel() : BlankReel(Bounce::soft()) {}
};

// The row that tells what a line pays; -1 for a line that pays nothing.
int payTableRow(std::vector<int> line) {
  // Sorting makes the order on the reels irrelevant and puts cherries first, as they are 0.
  // Whether the line wins is not checked: {3, 5, 6} gets row 5 just like {3, 3, 3}, so pass
  // winning lines.
  std::sort(line.begin(), line.end());
  const auto cherries = std::count(line.begin(), line.end(), cherry);
  if (cherries > 0) return cherries == 3 ? 8 : cherries == 2 ? 10 : 11;
  if (line[0] == 1 && line[1] == 2) return 9;  // one of each
  // A mix of 4 and 5 has a row of its own, which is why row 4 is missing from the list below.
  if (line[0] == 4 && line[1] == 5) return 4;
  if (line[0] == SymbolType::Wild) return 0;
  // Three of symbol 1 give alike[0], row 7; three of symbol 6 give alike[5], row 1.
  constexpr std::array alike{7, 6, 5, 3, 2, 1};  // from symbol 1
  return line[0] >= 1 && line[0] <= 6 ? alike[line[0] - 1] : -1;
}

}  // namespace

const ReelSetData& S005ReelMachine::setData() {
  static const ReelSetData data = [] {
    ReelSetData set;
    set.log = "ReelMachine";
    set.resultLog = "S002ReelMachines.SetReelSeverData():: ";
    set.fillers = {.paid = {0, 1, 2, 3, 4, 5, 6, 20, 22, 23},
                   .free = {0, 1, 2, 3, 4, 5, 6, 20, 21},
                   .hasBlanks = true,
                   .waitsForTurn = true,
                   .opens = {-1, -1, -1, 22, 22, 22, -1, -1, -1}};
    set.free = {.symbol = SymbolType::Free, .least = 1};
    set.bonus = {.symbol = SymbolType::Bonus, .inFreeGames = false};
    set.jackpot = {.symbol = SymbolType::Jackpot, .inFreeGames = false};
    set.jackpotSound = "me_pickstart";
    set.payLines.form = ReelSetData::PayLines::Form::None;
    set.counter.place = {0, -210, 0};
    set.hasCycle = false;
    set.allLines = 1;
    set.winCounted = {};
    return set;
  }();
  return data;
}

// ---- a spin ----

void S005ReelMachine::Spin() {
  const bool isFree = isFreeSpin();
  isManualStopReel = !isFree && !slotInfo().IsAutoPlay;
  stopTimer = 0;
  stopButtonCount = 0;
  // Kept for the whole spin, because reelLands has to stop the same sound that was chosen here.
  spinSound_ = fmt::format("me_spin{}", engine::Random::range(1, 3));
  acceptStops(false);
  // Must come before the lights below, since it sets all of them back to Base.
  darken();
  if (isFree) {
    payTableEffect->Show(S005PayTableEffect::State::Spin);
    jewelLineEffect->Show(S005JewelLineEffect::State::FreeGame);
  }
  reelEffect->Show(isFree ? S005ReelEffect::State::FreeSpin : S005ReelEffect::State::Spin);
  KitReelMachine::Spin();
}

void S005ReelMachine::StartSpin() {
  KitReelMachine::StartSpin();
  // In a manual spin no reel is released here; the first one waits for a press or for the end of
  // patience.
  reels.front()->isStopReady = !isManualStopReel;
}

void S005ReelMachine::OnResponseSuccess() {
  // Spin has locked the buttons; they open once the server has answered, and stay locked if the
  // reels stop by themselves.
  acceptStops(isManualStopReel);
  KitReelMachine::OnResponseSuccess();
}

void S005ReelMachine::play() {
  KitReelMachine::play();
  if (!EqualsState(States::Spin) || !isManualStopReel) return;
  stopTimer += engine::Clock::delta();
  // The time also runs while the reels are not yet ready to stop, so the release may come as soon
  // as they are.
  if (stopTimer < patience || !isReadyToStopReels) return;
  // From here on the spin counts as automatic. One reel is released now, and releaseNext, which
  // does nothing in a manual spin, can see to the rest.
  isManualStopReel = false;
  acceptStops(false);
  if (const auto next = nextReel()) next->isStopReady = true;
}

void S005ReelMachine::fail() {
  KitReelMachine::fail();
  darken();
}

// ---- stopping ----

void S005ReelMachine::acceptStops(bool accept) {
  for (const auto& button : arrStopButtons) button->interactable = accept;
}

void S005ReelMachine::OnClickStopButton() {
  KitReelMachine::OnClickStopButton();
  // The base class decides whether the press counts. If it does, all reels are released at once
  // and nextReel finds none.
  if (!isForcedStopReels) return;
  acceptStops(false);
  for (const auto& reel : reels) reel->isStopReady = true;
}

void S005ReelMachine::OnClickReelStopButton(int reel) {
  Debug::Log("ReelMachine.OnClickReelStopButton()::...");
  // One press for each reel. It just leaves a mark, which reelTurns takes away again when it stops
  // the reel.
  arrStopButtons.at(reel)->interactable = false;
  reels.at(reel)->isForcedStopReel = true;
}

void S005ReelMachine::reelTurns(KitReel& reel) {
  if (std::exchange(reel.isForcedStopReel, false)) SetForcedStopReel(reel.index);
}

void S005ReelMachine::SetForcedStopReel(int index) {
  Reel& reel = *reels.at(index);
  // Tells reelLands that this stop has been heard already.
  reel.isSpinning = false;
  // Set before nextReel is asked below, or it could return this very reel.
  reel.isStopReady = true;
  reel.SetForcedStopReel(Symbol::States::Base);
  stopTimer = 0;
  ++stopButtonCount;
  // Which reel comes next is up to the player, until one is left.
  if (const auto next = nextReel(); next && stopButtonCount == reelCols - 1) next->isSpinDelay = mayCome();
  awaitSpecial(index);
  hearStop(index);
}

void S005ReelMachine::SetForcedStopReels() {
  KitReelMachine::SetForcedStopReels();
  // All reels stop together, so there is nothing left to wait for, and one sound stands for all of
  // them.
  endTeaser();
  const SlotInfo& info = slotInfo();
  playSound(info.IsWinBonusGames || info.IsWinJackpot ? "se_specialstop" : "se_uistop");
}

engine::Ref<Reel> S005ReelMachine::nextReel() const {
  // The leftmost reel not yet released, or null. If the player stops the middle one first, it is
  // reel 0.
  const auto next =
      std::find_if(reels.begin(), reels.end(), [](const auto& reel) { return !reel->isStopReady; });
  return next == reels.end() ? nullptr : *next;
}

void S005ReelMachine::releaseNext(KitReel&) {
  const auto next = nextReel();
  if (isManualStopReel || !next) return;
  // Asked before the reel is released, as mayCome looks at released reels only. Afterwards the
  // reel's own symbol would count, and the delay would give away that it brings one.
  next->isSpinDelay = mayCome();
  next->spinDuration = next->isSpinDelay ? spinDelay : stopDuration;
  next->isStopReady = true;
}

// Once hopes are gone, what still comes is silent.
void S005ReelMachine::reelLands(KitReel& reel) {
  if (IsStoppingAllReels()) stopSound(spinSound_);
  if (!reel.isSpinning) return;  // the press that stopped it has been heard
  const int special = reelSetInfo->SpecialSymbolCount;
  // A special symbol is heard if the count exceeds its index, that is, if no reel before it
  // missed. If reel 0 has none, it sounds as usual; a special one on reel 1 makes the count 1, and
  // 1 < 1 fails, so it is silent, and so is an ordinary reel 2.
  if (isSpecial(reel.index) ? reel.index < special : special == 0 && !wasStopped()) hearStop(reel.index);
}

void S005ReelMachine::hearStop(int reel) {
  playSound(isSpecial(reel) ? "se_specialstop" : fmt::format("se_stop{}", reel + 1));
}

void S005ReelMachine::allReelsRest() {
  if (!isFreeSpin() && !IsWin()) machine().ticker().GoodLuck();  // a win has words of its own
  KitReelMachine::allReelsRest();
}

// ---- while the third special symbol may come ----

// Free symbols bring something one by one.
bool S005ReelMachine::isSpecial(int reel) const {
  const ReelSetInfo& info = *reelSetInfo;
  // This comes from the result, so it is known before the reel lands.
  return (info.HasBonusGameSymbol || info.HasJackpotSymbol) && info.arrSpecialSymbol.at(reel);
}

// Every reel that has been released brings one.
bool S005ReelMachine::mayCome() const {
  // Reels that still wait are left out. One released reel without a special symbol is enough to
  // end the hope.
  return std::all_of(reels.begin(), reels.end(),
                     [&](const auto& reel) { return !reel->isStopReady || isSpecial(reel->index); });
}

void S005ReelMachine::CheckReelLineEffect(int reel) {
  if (!wasStopped()) awaitSpecial(reel);
}

void S005ReelMachine::awaitSpecial(int landed) {
  if (isSpecial(landed)) ++reelSetInfo->SpecialSymbolCount;
  // The landed reel gives up its delay first, so the search finds one that still turns. If there
  // is none, the teaser is over.
  reels[landed]->isSpinDelay = false;
  const auto next =
      std::find_if(reels.begin(), reels.end(), [](const auto& reel) { return reel->isSpinDelay; });
  if (next == reels.end()) {
    endTeaser();
    return;
  }
  jewelLineEffect->ShowSpecialSymbol((*next)->index);
  machine().neonsignEffect->Show(reelSetInfo->HasBonusGameSymbol ? Sign::BonusSymbol : Sign::JackpotSymbol);
  startRainbow(1, true);
}

void S005ReelMachine::endTeaser() {
  // Without a running teaser the lights and the sign are left alone.
  if (!endRainbow()) return;
  jewelLineEffect->Show(S005JewelLineEffect::State::Base);
  if (reelSetInfo->SpecialSymbolCount < reelCols) machine().HideNeonsign();  // else it goes on to the win
}

// ---- the result ----

// Free symbols add to free games; there is no other way to win any on the reels.
int S005ReelMachine::gamesWon() const {
  return isFreeSpin() ? KitReelMachine::gamesWon() : 0;
}

void S005ReelMachine::findLines() {
  takeLines([](int) { return 0; });
}

void S005ReelMachine::present() {
  reelEffect->Show(S005ReelEffect::State::Base);
  KitReelMachine::present();
}

void S005ReelMachine::seen(Ready next) {
  if (!isFreeSpin()) {
    KitReelMachine::seen(next);
    return;
  }
  // In free games the symbols stay lit for a second before the base class goes on. The state rests
  // in Ready meanwhile, and next is copied, since this call is long over by then.
  ChangeState(States::Ready);
  after(object(), 1, {this, [this, next] {
                        ChangeAllSymbolState(Symbol::States::Base);
                        KitReelMachine::seen(next);
                      }});
}

void S005ReelMachine::presentFreeGames() {
  // Nothing more happens by state until the routine reports FeatureOver.
  ChangeState(States::Ready);
  run(addFreeGames());
}

// One for each reel that shows a free symbol.
engine::Routine S005ReelMachine::addFreeGames() {
  lightReels(Frame::FreeSymbolWin);
  machine().neonsignEffect->Show(Sign::FreeSymbol);
  ShowWinSymbol(SymbolType::Free);
  int added = 0;
  // With free symbols on reels 0 and 2 and two games won, the pluses come after 0.5 and 1 second,
  // the new total after 1.5, and seen() is called after 2.5.
  for (int reel = 0; reel < reelCols && added < gamesWon(); ++reel) {
    const auto cell = GetSymbol(reel, SymbolType::Free);
    if (!cell) continue;
    co_await engine::seconds(0.5f);
    playSound("se_freeadd");
    cell->ChangeState(Symbol::States::Win);
    const auto& plus = arrGoFreeGamePlus.at(reel);
    // World coordinates, so that the plus meets the symbol whatever their parents are.
    plus->setWorldPosition(cell->object().worldPosition());
    plus->setActive(true);
    machine().ticker().AwardFreeGames(++added);
  }
  co_await engine::seconds(0.5f);
  machine().ticker().CountFreeGames(slotInfo().FreeGamesCount, "se_freecount", false, 1, 0, true);
  co_await engine::seconds(1);
  seen(Ready::FeatureOver);
}

void S005ReelMachine::presentBonus() {
  ChangeState(States::Ready);
  run(openBonus());
}

engine::Routine S005ReelMachine::openBonus() {
  playSound("me_pickstart");
  lightReels(Frame::BonusSymbolWin);
  machine().neonsignEffect->Show(Sign::BonusSymbolWin);
  machine().ticker().Congratulations(0);
  ShowWinSymbol(SymbolType::Bonus);
  co_await engine::seconds(1);
  ChangeWinSymbol(Symbol::States::Win);
  co_await engine::seconds(1);
  // The lights go out before the stage opens. The routine ends without seen(); the slot goes on
  // through S005BonusGame::end().
  darken();
  machine().neonsignEffect->Show(Sign::FreeSpin);
  machine().bonusGame->ShowBonusGame();
}

// ---- lights ----

void S005ReelMachine::lightReels(StateValue effect) {
  machine().bonusGame->hostess->play("Cheer");
  AllChangeReelLineEffect(effect);
}

void S005ReelMachine::lightWin(bool) {
  const bool isFree = isFreeSpin();
  // A jackpot comes before the free games, and these before an ordinary win.
  lightReels(slotInfo().IsWinJackpot ? Frame::JackpotSymbolWin : isFree ? Frame::FreeWin : Frame::Win);
  if (!isFree) return;
  jewelLineEffect->Show(S005JewelLineEffect::State::FreeGameWin);
  payTableEffect->Show(S005PayTableEffect::State::Win);
}

void S005ReelMachine::darken() {
  ChangeAllSymbolState(Symbol::States::Base);
  clearFrames();
  for (const auto& line : goPayLines) line->setActive(false);
  for (const auto& plus : arrGoFreeGamePlus) plus->setActive(false);
  // This puts out the row cursors too, as the pay table keeps them for Win alone.
  payTableEffect->Show(S005PayTableEffect::State::Base);
  jewelLineEffect->Show(S005JewelLineEffect::State::Base);
  reelEffect->Show(S005ReelEffect::State::Base);
}

std::vector<int> S005ReelMachine::symbolsOf(const WinLine& line) const {
  std::vector<int> symbols;
  for (int reel = 0; reel < reelCols; ++reel) {
    // The pay line gives the row for each reel, so the symbols come from left to right.
    symbols.push_back(window((*PayTable::payLines)(line.Line, reel), reel));
  }
  return symbols;
}

// Of a line with cherries they alone win.
void S005ReelMachine::ShowWinSymbol(const WinLine& line, Symbol::States state) {
  const std::vector<int> symbols = symbolsOf(line);
  const bool hasCherries = std::count(symbols.begin(), symbols.end(), cherry) > 0;
  for (int reel = 0; reel < reelCols; ++reel) {
    // Of {0, 4, 0} reels 0 and 2 change, and the 4 stays as it is.
    if (hasCherries && symbols[reel] != cherry) continue;
    cellAt((*PayTable::payLines)(line.Line, reel), reel)->ChangeState(state);
  }
}

void S005ReelMachine::ShowAllWinLineAndSymbol() {
  KitReelMachine::ShowAllWinLineAndSymbol();
  for (const WinLine& line : reelSetInfo->winLineList) {
    goPayLines.at(line.Line)->setActive(true);
    // Rows are lit in paid spins; in free games lightWin shows the table's Win state instead.
    // Several lines may light several rows, which stay until the table changes to another state.
    if (!isFreeSpin()) payTableEffect->ShowCursor(payTableRow(symbolsOf(line)));
  }
}

// ---- what clips of the template may ask for ----

void S005ReelMachine::OnEndBonusOrFreeGame() {
  machine().free.goOn();
}

static const engine::Class<S005Reel, BlankReel> declaredReel("S005Reel");
static const engine::Class<S005ReelMachine, KitReelMachine> declared("S005ReelMachine", [](auto& c) {
  c.field("arrGoFreeGamePlus", &S005ReelMachine::arrGoFreeGamePlus);
  c.field("goPayLines", &S005ReelMachine::goPayLines);
  c.field("arrStopButtons", &S005ReelMachine::arrStopButtons);
  c.field("payTableEffect", &S005ReelMachine::payTableEffect);
  c.field("reelEffect", &S005ReelMachine::reelEffect);
  c.field("jewelLineEffect", &S005ReelMachine::jewelLineEffect);
  c.method("OnEndBonusOrFreeGame", &S005ReelMachine::OnEndBonusOrFreeGame);
});

}  // namespace tessarine
