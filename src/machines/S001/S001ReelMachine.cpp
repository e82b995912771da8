/*
 * Plays this machine's reels on top of KitReelMachine, adding states for winning free spins,
 * winning the wheel and ending the free spins. As reels land, CheckReelLineEffect counts the
 * special symbols and moves frames, sounds and sign along. After that the present methods pick a
 * state, and play carries it on by timed waits. For the wheel, startWheel leaves the reels in
 * Ready and hands over; Activate has to be called when the wheel is done, or the round doesn't go
 * on.
 */
#include "machines/S001/S001ReelMachine.h"

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/Debug.h"
#include "foundation/SoundManager.h"
#include "machines/S001/S001.h"
#include "machines/S001/S001UIFreeSpin.h"
#include "machines/S001/S001UIInformation.h"
#include "machines/S001/S001WheelIndicator.h"
#include "machines/S001/S001WheelMachine.h"
#include "shell/GUIManager.h"
#include "shell/Tween.h"
#include "slot/PayLinesPool.h"
#include "slot/PayTable.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"
#include "slot/SymbolType.h"
#include "slot/UINormalWin.h"
#include "slot/UIWin.h"
#include "slot/WinRange.h"
#include "slot/kit/RollingMeter.h"

namespace tessarine {
namespace {

const ReelSetData& setData() {
  // Built once, at the first call; the base gets a reference to it, so it has to outlive the
  // reels.
  static const ReelSetData data = [] {
    ReelSetData set;
    set.log = "S001SlotMachines";
    set.resultLog = "S001ReelMachines.SetReelSeverData():: ";
    set.states = ReelSetData::States::of<S001ReelMachine::States>();
    // Nothing promises the wheel while free spins run.
    set.fillers.free = {0, 1, 2, 3, 4, 5, 6, 7, SymbolType::Wild, SymbolType::Free};
    set.fillers.paid = set.fillers.free;
    // The copy is taken before Bonus is added, which keeps Bonus out of the free list.
    set.fillers.paid.push_back(SymbolType::Bonus);
    set.fillers.opens = {0, 0, 7, 1, 1, 21, 22, 21, 22, 21, 2, 5, 5, 5, 2};
    set.stop.keepsEarly = false;
    set.free = {.symbol = SymbolType::Free, .countsApart = true};
    set.bonus = {.symbol = SymbolType::Bonus, .countsApart = true};
    set.jackpot = {};
    set.payLines = {.form = ReelSetData::PayLines::Form::Thin,
                    .margin = 0.7f,
                    .depth = 2.5f,
                    .height = 0.04f,
                    .color = {1, 0.29f, 0.24f, 1}};
    set.counter.place = {0, -267, 0};
    set.bigWin = set.allLines = 1.3f;
    set.saysBigWin = false;
    set.lineSound = ReelSetData::LineSound::FirstPass;
    return set;
  }();
  return data;
}

constexpr int leastSymbols = 3;  // of a kind, for free spins or the wheel

}  // namespace

S001ReelMachine::S001ReelMachine() : KitReelMachine(setData()) {}

S001& S001ReelMachine::root() const {
  // The cast is unchecked: these reels must belong to an S001.
  return static_cast<S001&>(machine());
}

// ---- states ----

void S001ReelMachine::play() {
  // A wait that isn't over leaves the state as it is, so the same case is entered again until its
  // time has passed.
  switch (GetState().as<States>()) {
    case States::WinFree:
      if (!WaitForSeconds(1)) break;
      ChangeWinSymbol(Symbol::States::Win);
      neonsignEffect->Show(Sign::FreeSymbolWin);
      ChangeState(States::WinFreeEnd);
      break;
    case States::WinFreeEnd:
      if (!WaitForSeconds(2)) break;
      shown(Ready::FeatureOver);
      break;
    case States::WinBonus:
      if (!WaitForSeconds(1)) break;
      ChangeWinSymbol(Symbol::States::Win);
      neonsignEffect->Show(Sign::BonusSymbolWin);
      ChangeState(States::WinBonusEnd);
      break;
    case States::WinBonusEnd:
      // With the second spent in WinBonus, the wheel starts about two seconds after the win is
      // presented.
      if (WaitForSeconds(1)) startWheel();
      break;
    case States::FreeResult:
      if (WaitForSeconds(1.3f)) ChangeState(States::FreeResultEnd);
      break;
    case States::FreeResultEnd:
      // This state is passed twice. The first time the flag is set and closeFreeSpins clears it
      // without changing the state; the second time, 1.5 seconds later, showTotal leaves for
      // Ready.
      if (isShowBonusWin) {
        if (WaitForSeconds(1)) closeFreeSpins();
      } else if (WaitForSeconds(1.5f)) {
        showTotal();
      }
      break;
    default:
      KitReelMachine::play();
  }
}

// ---- a spin ----

void S001ReelMachine::Spin() {
  // The counts grow as reels land, so they have to be zero before the base sets the reels going.
  freeSymbolCount = bonusSymbolCount = 0;
  isShowBonusWin = false;
  KitReelMachine::Spin();
}

// ---- the answer ----

void S001ReelMachine::OnResponseSuccess() {
  KitReelMachine::OnResponseSuccess();
  root().showMeters();
}

bool S001ReelMachine::GetSymbolExistence(int symbolIndex, int reelIndex) const {
  // Looks at the server's result, not at what is on screen, so it can answer for a reel that still
  // turns. Several symbols on one reel count as one.
  for (int row = 0; row < reelRows; ++row) {
    if (serverReelStrips(row, reelIndex) == symbolIndex) return true;
  }
  return false;
}

// The wheel gives the free spin back that has won it.
void S001ReelMachine::winBonus() {
  KitReelMachine::winBonus();
  slotInfo().BonusGamesCount = static_cast<int>(spinInfo.Dividend);
  // A paid spin has nothing to give back and stops here.
  if (!isFreeSpin()) return;
  root().free.add(1);
  root().ticker().CountFreeGame(slotInfo().FreeGamesCount);
}

// ---- the result ----

void S001ReelMachine::presentFreeGames() {
  // Only a paid spin starts a series; a win during free spins belongs to the one that runs.
  if (!isFreeSpin()) root().free.start(gamesWon());
  playSound("se_freewin");
  neonsignEffect->Show(Sign::Win);
  // Clearing also resets the frames' memory of free spins, so it has to come before RunFreeGames
  // sets it again.
  clearFrames();
  for (const auto& frame : arrReelLineEffect) frame->Show(Frame::RunFreeGames);
  root().ticker().CountFreeGames(slotInfo().FreeGamesCount, "se_freecount", false, 2, 0, false);
  // An active panel means that free spins were running already. Otherwise it is switched on first,
  // and the wheel is hidden after two seconds, when the opening has had its time.
  if (uiFreeSpin->object().active()) {
    uiFreeSpin->Show(S001UIFreeSpin::State::FreeSpinWin);
  } else {
    uiFreeSpin->setActive(true);
    uiFreeSpin->Show(S001UIFreeSpin::State::Start);
    AddTween(object(), TweenDelay(2).EndEvent({this, [this] { ShowWheelMachine(false); }}));
  }
  ShowWinSymbol(SymbolType::Free);
  ChangeState(States::WinFree);
}

void S001ReelMachine::presentBonus() {
  playSound("se_bonuswin");
  neonsignEffect->Show(Sign::Win);
  // The cast needs the root's ticker to be an S001UIInformation; the base class has no such
  // message to call here.
  static_cast<S001UIInformation&>(root().ticker()).SpinTheWheel();
  ShowWinSymbol(SymbolType::Bonus);
  ChangeState(States::WinBonus);
}

void S001ReelMachine::presentLines() {
  using Panel = S001UIFreeSpin::State;
  // With no free spin left after this one, the panel shows its last win instead of an ordinary
  // one.
  if (isFreeSpin()) uiFreeSpin->Show(slotInfo().FreeGamesCount > 0 ? Panel::Win : Panel::LastWin);
  KitReelMachine::presentLines();
}

// ---- free spins ----

void S001ReelMachine::endFreeSpins() {
  // Makes FreeResultEnd close the free spins before it shows the total.
  isShowBonusWin = true;
  // A last spin without a win waits 1.3 seconds longer, in FreeResult.
  ChangeState(IsWin() ? States::FreeResultEnd : States::FreeResult);
}

void S001ReelMachine::closeFreeSpins() {
  const SlotInfo& info = slotInfo();
  // From here on FreeResultEnd leads to showTotal; left set, it would close the free spins over
  // and over.
  isShowBonusWin = false;
  uiFreeSpin->Show(S001UIFreeSpin::State::LastWin);
  if (info.FreeGamesTotalPayout > 0) {
    root().ticker().Congratulations(0);
  } else {
    root().ticker().HideAll();
  }
  SoundManager::Instance().StopBGM();
  playSound("se_cheer");
  ChangeWinSymbol(Symbol::States::Win);
  // The free spins are over, so the wheel hidden at their start comes back.
  ShowWheelMachine(true);
}

void S001ReelMachine::showTotal() {
  const SlotInfo& info = slotInfo();
  uiFreeSpin->Show(S001UIFreeSpin::State::End);
  neonsignEffect->Show(Sign::None);
  SoundManager::Instance().PlayLocalBGM("bgm_basic", 0.6f, true);
  clearFrames();
  ResetWinLinesAndSymbols();
  reelSetInfo->winLineList.clear();
  ChangeState(States::Ready);

  // The payout in whole bets, rounded down: 1250 at a bet of 100 gives 12, and 50 gives 0. A bet
  // of zero gives 0 instead of a division by zero.
  const std::uint64_t dividend = info.Bet ? info.FreeGamesTotalPayout / info.Bet : 0;
  const WinType type = WinRange::CheckWin(static_cast<int>(dividend));
  // A big total goes to the popup, whose button carries the round on. A smaller one is counted up
  // after a second, and OnNoWinPopup carries on three seconds later.
  if (type > WinType::Win && dividend > 0) {
    neonsignEffect->Show(Sign::BigWin);
    GUIManager::Instance().ShowWinPopup(type, info.Bet, dividend, {&root(), &KitSlot::OnFreeWinPopupButton},
                                        true);
    return;
  }
  AddTween(object(), TweenDelay(1)
                         .EndEvent({this,
                                    [this, dividend] {
                                      root().uiWinPopup->ShowWin(WinType::BonusWin, slotInfo().Bet, dividend,
                                                                 "se_wincount", {}, 10);
                                    }})
                         .Next(TweenDelay(3).EndEvent({&root(), &S001::OnNoWinPopup})));
}

// ---- the wheel ----

void S001ReelMachine::startWheel() {
  // The win is used up now; SetForcedStopReels would still light Bonus frames by this flag.
  slotInfo().IsWinBonusGames = false;
  ShowWheelMachine(true);  // free spins hide it
  wheelBonusAnimator->setActive(true);
  ChangeState(States::Ready);
  root().wheelMachine->Activate();
}

void S001ReelMachine::ShowWheelMachine(bool visible) {
  S001WheelMachine& wheel = *root().wheelMachine;
  wheel.indicator->setActive(visible);
  wheel.setActive(visible);
  // The meters belong to the wheel's prizes and come and go with it.
  for (const auto& meter : root().arrUIJackpot) meter->setActive(visible);
}

void S001ReelMachine::HideWheelBonusAndReelEffect() {
  wheelBonusAnimator->setActive(false);
  clearFrames();
}

void S001ReelMachine::Activate() {
  // Called back by the wheel, whether it has paid or given up. It undoes what the bonus left on
  // the reels, then lets the round go on.
  SlotInfo& info = slotInfo();
  root().ticker().Congratulations(5);
  SoundManager::Instance().StopBGM();
  HideWheelBonusAndReelEffect();
  info.BonusGamesCount = 0;
  ResetWinLinesAndSymbols();
  reelSetInfo->winLineList.clear();
  if (isFreeSpin()) {
    // Free spins still run: the wheel makes room again, and their music is asked for by the flag
    // instead of being started here.
    ShowWheelMachine(false);
    info.IsFreeGamesPlayBgm = true;
  } else {
    SoundManager::Instance().PlayLocalBGM("bgm_basic", 0.6f, true);
  }
  root().OnNoWinPopup();
}

// ---- while something may come ----

struct S001ReelMachine::Special {
  int symbol;
  Frame frame;
  Sign sign;
  bool onlyAtTwo;  // a third symbol ends the suspense, for there is nothing more to win
};

// The second symbol makes the next reel wait, and the one after it, as long as a third may come.
float S001ReelMachine::nextWait(int reel) {
  // Counted afresh from the result up to and including this reel, so it doesn't depend on the
  // counters that CheckReelLineEffect keeps.
  int free = 0, bonus = 0;
  for (int i = 0; i <= reel; ++i) {
    free += GetSymbolExistence(SymbolType::Free, i);
    bonus += GetSymbolExistence(SymbolType::Bonus, i);
  }
  // With Bonus on reels 0, 1 and 2 and no Free, reel 1 gives the long wait and reel 2 the short
  // one. With Free in their place both give the long one, since further Free symbols still matter.
  return free >= 2 || bonus == 2 ? spinDelay : stopDuration;
}

void S001ReelMachine::CheckReelLineEffect(int reelIndex) {
  // After a forced stop SetForcedStopReels lights the frames in one go.
  if (wasStopped()) return;
  if (GetSymbolExistence(SymbolType::Free, reelIndex)) {
    // The counter is raised first, so the count passed on includes this reel.
    specialLands(reelIndex, {SymbolType::Free, Frame::FreeGames, Sign::FreeSymbol, false}, ++freeSymbolCount);
  } else if (GetSymbolExistence(SymbolType::Bonus, reelIndex)) {
    specialLands(reelIndex, {SymbolType::Bonus, Frame::BonusGames, Sign::BonusSymbol, true},
                 ++bonusSymbolCount);
  } else if (freeSymbolCount > 0 || bonusSymbolCount > 0) {
    otherLands(reelIndex);
  }
}

void S001ReelMachine::specialLands(int reel, const Special& special, int count) {
  using Panel = S001UIFreeSpin::State;
  const bool isFreeSymbol = special.symbol == SymbolType::Free;
  // On five reels, a second Free on reel 1 keeps the suspense going, and so does a third on reel
  // 2. A third Bonus on reel 2 has come and ends it. A second symbol on the last reel is neither.
  const bool mayCome = !IsLastReel(reel) && (special.onlyAtTwo ? count == 2 : count >= 2);
  const bool hasCome = count >= leastSymbols && (special.onlyAtTwo || IsLastReel(reel));
  if (!mayCome && !hasCome) {  // but the other kind may be awaited
    otherLands(reel);
    return;
  }
  // The suspense begins here, once for each kind. The earlier reels with the symbol get their
  // frames now, because one symbol alone lit nothing; this reel follows below.
  if (mayCome && count == 2) {
    playSound("se_rainbow.mp3");
    isPlayRainbowSound = true;
    if (isFreeSymbol && isFreeSpin()) uiFreeSpin->Show(Panel::Line);
    lightHolders(reel, special.symbol, special.frame);
    neonsignEffect->Show(special.sign);
  }
  // The sounds are numbered from 1: reel 2 plays se_line03.
  playSound(fmt::format("se_line{:02}", reel + 1));
  light(reel, special.frame);
  if (mayCome) {
    teaseNext(reel);
    return;
  }
  endRainbow();
  if (isFreeSymbol && isFreeSpin()) uiFreeSpin->Show(Panel::Normal);
}

void S001ReelMachine::otherLands(int reel) {
  Reel& landed = *reels.at(static_cast<std::size_t>(reel));
  // This reel was teased and brought nothing. Its Rainbow frame goes, and in free spins the
  // running frame returns, which Rainbow had replaced.
  if (landed.isSpinDelay) {
    landed.isSpinDelay = false;
    arrReelLineEffect.at(static_cast<std::size_t>(reel))->Hide(Frame::Rainbow);
    if (isFreeSpin()) light(reel, Frame::RunFreeGames);
  }
  if (!IsLastReel(reel)) {
    // The chance isn't lost yet, so the tease moves on to the next reel.
    if (freeSymbolCount >= 2 || bonusSymbolCount == 2) teaseNext(reel);
    return;
  }
  // After the last reel nothing can come, so sound, panel, sign and frames go back to rest.
  endRainbow();
  if (isFreeSpin()) uiFreeSpin->Show(S001UIFreeSpin::State::Normal);
  neonsignEffect->Show(Sign::None);
  // False keeps the frames' memory that free spins are running.
  for (const auto& frame : arrReelLineEffect) frame->HideAll(false);
}

void S001ReelMachine::teaseNext(int reel) {
  // Callers make sure that this isn't the last reel; at would throw for the one after it.
  light(reel + 1, Frame::Rainbow);
  reels.at(static_cast<std::size_t>(reel) + 1)->isSpinDelay = true;
}

void S001ReelMachine::light(int reel, Frame frame) {
  arrReelLineEffect.at(static_cast<std::size_t>(reel))->Show(frame);
}

void S001ReelMachine::lightHolders(int reels, int symbol, Frame frame) {
  // Takes a number of reels, not the last index: specialLands passes its own reel and so lights
  // just those before it.
  for (int reel = 0; reel < reels; ++reel) {
    if (GetSymbolExistence(symbol, reel)) light(reel, frame);
  }
}

void S001ReelMachine::clearFrames() {
  // True makes the frames forget the free spins too.
  for (const auto& frame : arrReelLineEffect) frame->HideAll(true);
}

void S001ReelMachine::SetForcedStopReels() {
  const SlotInfo& info = slotInfo();
  // What the suspense had lit goes first, since the result may not bear it out. Then the frames
  // are set from the win flags, free spins before the wheel.
  clearFrames();
  if (info.IsWinFreeGames) {
    lightHolders(reelCols, SymbolType::Free, Frame::FreeGames);
  } else if (info.IsWinBonusGames) {
    lightHolders(reelCols, SymbolType::Bonus, Frame::BonusGames);
  }
  KitReelMachine::SetForcedStopReels();
  if (endRainbow()) neonsignEffect->Show(Sign::None);
}

static const engine::Class<S001ReelMachine, KitReelMachine> declared("S001ReelMachine", [](auto& c) {
  c.field("wheelBonusAnimator", &S001ReelMachine::wheelBonusAnimator);
  c.field("neonsignEffect", &S001ReelMachine::neonsignEffect);
  c.field("uiFreeSpin", &S001ReelMachine::uiFreeSpin);
  c.field("arrReelLineEffect", &S001ReelMachine::arrReelLineEffect);
});

}  // namespace tessarine
