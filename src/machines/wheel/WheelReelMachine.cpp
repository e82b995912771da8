/*
 * Leads the reels through free spins and the wheel bonus, and lights them while special symbols
 * land. As reels stop, nextWait sets the pause and CheckReelLineEffect passes each one to
 * specialLands or otherLands, which share the two counters and the mark on the teased reel. Once a
 * win is presented, play walks through timed states. A bonus ends them in startWheel, which leaves
 * the lead to the WheelMachine until Activate is called; a series of free spins closes with
 * endFreeSpins, closeFreeSpins and showTotal, in this order.
 */
#include "machines/wheel/WheelReelMachine.h"

#include "engine/Class.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "machines/wheel/WheelIndicator.h"
#include "machines/wheel/WheelMachine.h"
#include "machines/wheel/WheelSlot.h"
#include "machines/wheel/WheelUIFreeSpin.h"
#include "machines/wheel/WheelUIInformation.h"
#include "shell/GUIManager.h"
#include "shell/Tween.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIWin.h"
#include "slot/kit/RollingMeter.h"

namespace tessarine {
namespace {

constexpr int leastSymbols = 3;  // of a kind, for free spins or the wheel

}  // namespace

// ---- states ----

void WheelReelMachine::play() {
  const RoundData::FreeGames& total = machine().round.freeGames;
  switch (GetState().as<States>()) {
    case States::WinFree:
      if (!WaitForSeconds(1)) break;
      ChangeWinSymbol(Symbol::States::Win);
      neonsignEffect->Show(Sign::FreeSymbolWin);
      ChangeState(States::WinFreeEnd);
      break;
    case States::WinFreeEnd:
      if (!WaitForSeconds(2)) break;
      seen(Ready::FeatureOver);
      break;
    case States::WinBonus:
      if (!WaitForSeconds(1)) break;
      ChangeWinSymbol(Symbol::States::Win);
      neonsignEffect->Show(Sign::BonusSymbolWin);
      ChangeState(States::WinBonusEnd);
      break;
    case States::WinBonusEnd:
      if (WaitForSeconds(1)) startWheel();
      break;
    case States::FreeResult:
      if (WaitForSeconds(1.3f)) ChangeState(States::FreeResultEnd);
      break;
    case States::FreeResultEnd:
      // This state runs twice. endFreeSpins sets the flag, so closeFreeSpins comes first and
      // clears it; then the total stays for its own time before showTotal.
      if (isShowBonusWin) {
        if (WaitForSeconds(1)) closeFreeSpins();
      } else if (WaitForSeconds(myInfo().UseItemBooster() ? total.boostedTotal : total.total)) {
        showTotal();
      }
      break;
    default:
      KitReelMachine::play();
  }
}

// ---- a spin ----

void WheelReelMachine::Spin() {
  // CheckReelLineEffect counts these up as the reels land, so they have to start at 0 in each
  // spin.
  freeSymbolCount = bonusSymbolCount = 0;
  isShowBonusWin = false;
  KitReelMachine::Spin();
}

// ---- the answer ----

void WheelReelMachine::OnResponseSuccess() {
  KitReelMachine::OnResponseSuccess();
  machine().showMeters();
}

// Reads the strips of the answer, not the turning reels, so it knows what a reel will bring before
// it lands.
bool WheelReelMachine::GetSymbolExistence(int symbolIndex, int reelIndex) const {
  for (int row = 0; row < reelRows; ++row) {
    if (serverReelStrips(row, reelIndex) == symbolIndex) return true;
  }
  return false;
}

// The wheel gives the free spin back that has won it. A free symbol among those that count together wins free
// spins or nothing.
void WheelReelMachine::winBonus() {
  if (!data.bonus.countsApart && countOf(SymbolType::Free) > 0) return;
  KitReelMachine::winBonus();
  slotInfo().BonusGamesCount = static_cast<int>(spinInfo.Dividend);
  if (!isFreeSpin()) return;
  machine().free.add(1);
  machine().ticker().CountFreeGame(slotInfo().FreeGamesCount);
}

// ---- the result ----

void WheelReelMachine::presentFreeGames() {
  // Free spins won within a series belong to it and must not start another.
  if (!isFreeSpin()) machine().free.start(gamesWon());
  playSound("se_freewin");
  neonsignEffect->Show(Sign::Win);
  clearFrames();
  AllChangeReelLineEffect(Frame::RunFreeGames);
  machine().ticker().CountFreeGames(slotInfo().FreeGamesCount, "se_freecount", false, 2, 0, false);
  // An open panel just changes its picture. Otherwise it opens here, and the wheel makes room two
  // seconds later.
  if (uiFreeSpin->object().active()) {
    uiFreeSpin->Show(WheelUIFreeSpin::State::FreeSpinWin);
  } else {
    uiFreeSpin->setActive(true);
    uiFreeSpin->Show(WheelUIFreeSpin::State::Start);
    AddTween(object(), TweenDelay(2).EndEvent({this, [this] { ShowWheelMachine(false); }}));
  }
  ShowWinSymbol(SymbolType::Free);
  ChangeState(States::WinFree);
}

void WheelReelMachine::presentBonus() {
  playSound("se_bonuswin");
  neonsignEffect->Show(Sign::Win);
  machine().ticker().SpinTheWheel();
  ShowWinSymbol(SymbolType::Bonus);
  ChangeState(States::WinBonus);
}

void WheelReelMachine::presentLines() {
  using Panel = WheelUIFreeSpin::State;
  if (isFreeSpin()) uiFreeSpin->Show(slotInfo().FreeGamesCount > 0 ? Panel::Win : Panel::LastWin);
  KitReelMachine::presentLines();
}

// ---- free spins ----

void WheelReelMachine::endFreeSpins() {
  isShowBonusWin = true;
  // Without a win FreeResult adds 1.3 seconds, so closeFreeSpins comes after about 2.3 seconds
  // instead of 1.
  ChangeState(IsWin() ? States::FreeResultEnd : States::FreeResult);
}

void WheelReelMachine::closeFreeSpins() {
  const SlotInfo& info = slotInfo();
  isShowBonusWin = false;
  uiFreeSpin->Show(WheelUIFreeSpin::State::LastWin);
  if (info.FreeGamesTotalPayout > 0) {
    machine().ticker().Congratulations(0);
  } else {
    machine().ticker().HideAll();
  }
  stopMusic();
  playSound("se_cheer");
  ChangeWinSymbol(Symbol::States::Win);
  ShowWheelMachine(true);
  // Otherwise showTotal has it counted, unless the total is big enough for a popup.
  if (machine().data.countsTotalFirst) countTotal();
}

void WheelReelMachine::countTotal() {
  machine().uiWinPopup->ShowWin(WinType::BonusWin, 1, slotInfo().FreeGamesTotalPayout, "se_wincount", {}, 10);
}

void WheelReelMachine::showTotal() {
  uiFreeSpin->Show(WheelUIFreeSpin::State::End);
  neonsignEffect->Show(Sign::None);
  machine().startMusic();
  clearFrames();
  ResetWinLinesAndSymbols();
  reelSetInfo->winLineList.clear();
  ChangeState(States::Ready);

  // A big total goes to the popup, which calls back when it is done. One that closeFreeSpins has
  // counted needs no more time; any other is counted after a second, and the game goes on three
  // seconds later.
  if (machine().isBigTotal()) {
    neonsignEffect->Show(Sign::BigWin);
    GUIManager::Instance().ShowWinPopup(machine().totalType(), slotInfo().FreeGamesTotalPayout,
                                        {&machine(), &KitSlot::OnFreeWinPopupButton}, true);
  } else if (machine().data.countsTotalFirst) {
    machine().OnNoWinPopup();
  } else {
    AddTween(object(), TweenDelay(1)
                           .EndEvent({this, &WheelReelMachine::countTotal})
                           .Next(TweenDelay(3).EndEvent({&machine(), &WheelSlot::OnNoWinPopup})));
  }
}

// ---- the wheel ----

void WheelReelMachine::startWheel() {
  slotInfo().IsWinBonusGames = false;
  ShowWheelMachine(true);  // free spins hide it
  showWheelBonus(true);
  ChangeState(States::Ready);
  machine().wheelMachine->Activate();
}

// The pointer and the jackpot meters have to be switched along with the wheel, as they are set one
// by one.
void WheelReelMachine::ShowWheelMachine(bool visible) {
  WheelMachine& wheel = *machine().wheelMachine;
  wheel.indicator->setActive(visible);
  wheel.setActive(visible);
  for (const auto& meter : machine().arrUIJackpot) meter->setActive(visible);
}

void WheelReelMachine::showWheelBonus(bool isPlayed) {
  wheelBonusAnimator->setActive(isPlayed);
  const auto& wheel = machine().wheelMachine->animator;
  if (wheel) wheel->setBool("IsPlayed", isPlayed);
}

void WheelReelMachine::HideWheelBonusAndReelEffect() {
  showWheelBonus(false);
  clearFrames();
}

// The wheel's way back, the same after a popup, a counted prize or a failure. It therefore clears
// the lights again, even if award has done so.
void WheelReelMachine::Activate() {
  SlotInfo& info = slotInfo();
  machine().ticker().Congratulations(5);
  stopMusic();
  HideWheelBonusAndReelEffect();
  info.BonusGamesCount = 0;
  ResetWinLinesAndSymbols();
  reelSetInfo->winLineList.clear();
  // During free spins the wheel hides again and the music is left to the flag; otherwise the
  // machine's own starts at once.
  if (isFreeSpin()) {
    ShowWheelMachine(false);
    info.IsFreeGamesPlayBgm = true;
  } else {
    machine().startMusic();
  }
  machine().OnNoWinPopup();
}

// ---- while something may come ----

struct WheelReelMachine::Special {
  int symbol;
  Frame frame;
  Sign sign;
};

// Where the kinds count together, all special symbols stand for the one that the spin may win.
bool WheelReelMachine::promises(int symbol, int reel) const {
  if (data.free.countsApart) return GetSymbolExistence(symbol, reel);
  // The comparison holds for just one of the two kinds, so a reel's special symbol isn't counted
  // for both.
  return reelSetInfo->HasFreeGameSymbol == (symbol == SymbolType::Free) &&
         reelSetInfo->arrSpecialSymbol.at(reel);
}

// A fourth free symbol brings more, but the wheel turns only once.
bool WheelReelMachine::mayCome(int symbol, int reel, int count) const {
  // With hopesFrom at 2 a single symbol raises no hope. Two do if scatterMayCome agrees, and from
  // three on only free symbols can.
  return count >= machine().data.hopesFrom && scatterMayCome(reel, count) &&
         (symbol == SymbolType::Free || count < leastSymbols);
}

// Counts afresh from the answer and leaves the counters of landed reels alone. Hope for one kind
// is enough for the longer wait.
float WheelReelMachine::nextWait(int reel) {
  for (const int symbol : {SymbolType::Free, SymbolType::Bonus}) {
    int count = 0;
    for (int i = 0; i <= reel; ++i) count += promises(symbol, i);
    if (mayCome(symbol, reel, count)) return spinDelay;
  }
  return stopDuration;
}

void WheelReelMachine::CheckReelLineEffect(int reelIndex) {
  // After a forced stop SetForcedStopReels lights the frames instead.
  if (wasStopped()) return;
  // Free symbols are asked first, so a reel that holds both kinds counts only for them.
  if (promises(SymbolType::Free, reelIndex)) {
    specialLands(reelIndex, {SymbolType::Free, Frame::FreeGames, Sign::FreeSymbol}, ++freeSymbolCount);
  } else if (promises(SymbolType::Bonus, reelIndex)) {
    specialLands(reelIndex, {SymbolType::Bonus, Frame::BonusGames, Sign::BonusSymbol}, ++bonusSymbolCount);
  } else if (freeSymbolCount > 0 || bonusSymbolCount > 0) {
    otherLands(reelIndex);
  }
}

void WheelReelMachine::specialLands(int reel, const Special& special, int count) {
  using Panel = WheelUIFreeSpin::State;
  const bool isFreeSymbol = special.symbol == SymbolType::Free;
  const bool goesOn = mayCome(special.symbol, reel, count);
  // Too few and no hope for more: with hopesFrom at 2 this is the usual first symbol.
  if (!goesOn && count < leastSymbols) {
    if (data.free.countsApart) otherLands(reel);  // the other kind may be awaited
    return;
  }
  // Hope begins here, once for each kind in a spin. The first symbols were passed over without a
  // light, so the earlier reels get their frames now; this one follows below.
  if (goesOn && count == machine().data.hopesFrom) {
    startRainbow();
    if (isFreeSymbol && isFreeSpin()) uiFreeSpin->Show(Panel::Line);
    lightHolders(reel, special.symbol, special.frame);
    neonsignEffect->Show(special.sign);
  }
  // Numbers start from 1: reel 2 with the default pattern plays se_line03.
  playSound(fmt::format(fmt::runtime(machine().data.specialSound), reel + 1));
  showFrame(reel, special.frame);
  if (goesOn) {
    teaseNext(reel);
    return;
  }
  // At least three have landed and no more are awaited, so the frames stay and only the rainbow
  // ends.
  endRainbow();
  if (isFreeSymbol && isFreeSpin()) uiFreeSpin->Show(Panel::Normal);
}

void WheelReelMachine::otherLands(int reel) {
  Reel& landed = *reels.at(reel);
  // The reel before had teased this one. The mark and the rainbow go, and in free spins the
  // running light returns.
  if (landed.isSpinDelay) {
    landed.isSpinDelay = false;
    arrReelLineEffect.at(reel)->Hide(Frame::Rainbow);
    if (isFreeSpin()) showFrame(reel, Frame::RunFreeGames);
  }
  // Either kind may still be open, as a reel without one can come between two that count.
  if (mayCome(SymbolType::Free, reel, freeSymbolCount) ||
      mayCome(SymbolType::Bonus, reel, bonusSymbolCount)) {
    teaseNext(reel);
    return;
  }
  // Where the kinds count together, a bonus that is already won keeps its frames to the end.
  const bool keepsFrames = !data.free.countsApart && bonusSymbolCount >= leastSymbols;
  // The order matters: endRainbow isn't called if the frames stay. Otherwise the lights go out
  // when a rainbow ends or at the last reel; before that, there is nothing to clear.
  if (keepsFrames || (!endRainbow() && !IsLastReel(reel))) return;
  if (isFreeSpin()) uiFreeSpin->Show(WheelUIFreeSpin::State::Normal);
  neonsignEffect->Show(Sign::None);
  clearFrames();
}

// reel must not be the last, since the next one is used unchecked. otherLands takes the mark off
// again.
void WheelReelMachine::teaseNext(int reel) {
  showFrame(reel + 1, Frame::Rainbow);
  reels.at(reel + 1)->isSpinDelay = true;
}

// The reel numbered reels is left out: specialLands passes its own and lights it itself, while a
// forced stop passes reelCols to reach them all.
void WheelReelMachine::lightHolders(int reels, int symbol, Frame frame) {
  for (int reel = 0; reel < reels; ++reel) {
    if (GetSymbolExistence(symbol, reel)) showFrame(reel, frame);
  }
}

void WheelReelMachine::SetForcedStopReels() {
  const SlotInfo& info = slotInfo();
  clearFrames();
  // All holders light up together, since they no longer land one by one. A spin that wins neither
  // feature stays dark.
  if (info.IsWinFreeGames) {
    lightHolders(reelCols, SymbolType::Free, Frame::FreeGames);
  } else if (info.IsWinBonusGames) {
    lightHolders(reelCols, SymbolType::Bonus, Frame::BonusGames);
  }
  KitReelMachine::SetForcedStopReels();
  if (endRainbow()) neonsignEffect->Show(Sign::None);
}

static const engine::Class<WheelReelMachine, KitReelMachine> declared("WheelReelMachine", [](auto& c) {
  c.field("wheelBonusAnimator", &WheelReelMachine::wheelBonusAnimator);
  c.field("neonsignEffect", &WheelReelMachine::neonsignEffect);
  c.field("uiFreeSpin", &WheelReelMachine::uiFreeSpin);
});

}  // namespace tessarine
