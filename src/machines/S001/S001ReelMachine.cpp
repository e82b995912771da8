#include "machines/S001/S001ReelMachine.h"

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/Debug.h"
#include "foundation/SoundManager.h"
#include "machines/S001/S001.h"
#include "machines/S001/S001UIFreeSpin.h"
#include "machines/S001/S001UIInformation.h"
#include "machines/S001/S001UIJackpot.h"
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

namespace tessarine {
namespace {

const ReelSetData& setData() {
  static const ReelSetData data{.log = "S001SlotMachines",
                                .resultLog = "S001ReelMachines.SetReelSeverData():: ",
                                .states = ReelSetData::States::of<S001ReelMachine::States>(),
                                .payLines = {.margin = 0.7f,
                                             .depth = 2.5f,
                                             .height = 0.04f,
                                             .color = engine::Color{1, 0.29f, 0.24f, 1}},
                                .allLines = 1.3f,
                                .lineSound = ReelSetData::LineSound::FirstPass};
  return data;
}

constexpr int leastSymbols = 3;  // of a kind, for free spins or the wheel

void sound(const std::string& name) {
  SoundManager::Instance().Play(name, false);
}

}  // namespace

S001ReelMachine::S001ReelMachine() : KitReelMachine(setData()) {}

S001& S001ReelMachine::root() const {
  return static_cast<S001&>(machine());
}

bool S001ReelMachine::isFreeSpin() const {
  return slotInfo().IsRemainFreeGames();
}

void S001ReelMachine::Init(Slot& slot, int index, int payLines) {
  KitReelMachine::Init(slot, index, payLines);
  openWith({0, 0, 7, 1, 1, 21, 22, 21, 22, 21, 2, 5, 5, 5, 2});
}

// ---- states ----

void S001ReelMachine::play() {
  switch (GetState().as<States>()) {
    case States::WinFree:
      if (!WaitForSeconds(1)) break;
      ChangeWinSymbol(Symbol::States::Win);
      neonsignEffect->Show(Sign::FreeSymbolWin);
      ChangeState(States::WinFreeEnd);
      break;
    case States::WinFreeEnd:
      if (!WaitForSeconds(2)) break;
      slotInfo().IsWinFreeGames = false;
      goOnSpinning();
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
      if (WaitForSeconds(1.3f)) endFreeSpins();
      break;
    case States::FreeResultEnd:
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

void S001ReelMachine::goOnSpinning() {
  PaylineReset();
  ChangeState(States::Ready);
  root().ChangeState(States::AutoPlay);
}

// ---- a spin ----

void S001ReelMachine::Spin() {
  freeSymbolCount = bonusSymbolCount = 0;
  isShowBonusWin = false;
  KitReelMachine::Spin();
}

// Nothing promises the wheel while free spins run.
void S001ReelMachine::fillStrips() {
  RandomReelSymbols(1);
  if (!isFreeSpin()) return;
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int position = 0; position < reelStripsLength; ++position) {
      int& symbol = reelStrips(reel, position);
      if (symbol == SymbolType::Bonus) symbol = Slot::GetServerSymbolIndex(engine::Random::below(8));
    }
  }
}

// ---- the answer ----

void S001ReelMachine::OnResponseSuccess() {
  KitReelMachine::OnResponseSuccess();
  root().showMeters();
}

bool S001ReelMachine::GetSymbolExistence(int symbolIndex, int reelIndex) const {
  for (int row = 0; row < reelRows; ++row) {
    if (serverReelStrips(row, reelIndex) == symbolIndex) return true;
  }
  return false;
}

int S001ReelMachine::countOf(int symbol) const {
  int count = 0;
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int row = 0; row < reelRows; ++row) count += serverReelStrips(row, reel) == symbol;
  }
  return count;
}

// Each kind counts by itself.
void S001ReelMachine::decide() {
  PayTable::CheckAllSpecialSymbol(serverReelStrips, *reelSetInfo, SymbolType::Free, SymbolType::Bonus, -1);
  if (countOf(SymbolType::Free) >= leastSymbols) {
    winFreeGames();
  } else if (countOf(SymbolType::Bonus) >= leastSymbols) {
    winBonus();
  } else {
    winLines();
  }
}

void S001ReelMachine::winFreeGames() {
  if (!isFreeSpin()) {
    KitReelMachine::winFreeGames();
    return;
  }
  SlotInfo& info = slotInfo();
  info.OldFreeGamesCount = info.FreeGamesCount;
  info.FreeGamesCount += static_cast<int>(spinInfo().Dividend);
  info.IsWinFreeGames = true;
}

// The wheel gives the free spin back that has won it.
void S001ReelMachine::winBonus() {
  SlotInfo& info = slotInfo();
  info.BonusGamesCount = static_cast<int>(spinInfo().Dividend);
  info.IsWinBonusGames = true;
  if (isFreeSpin()) root().uiInformation->CountFreeGame(++info.FreeGamesCount);
  Debug::LogFormat("{}Start Bonus Games...", data.resultLog);
}

void S001ReelMachine::winLines() {
  KitReelMachine::winLines();
  if (isFreeSpin()) slotInfo().IsGreaterThanWin = false;  // only the total is celebrated
}

// ---- the result ----

void S001ReelMachine::presentFreeGames() {
  SlotInfo& info = slotInfo();
  info.IsRemainFreeGames(true);
  info.IsFreeGamesPlayBgm = true;
  sound("se_freewin");
  neonsignEffect->Show(Sign::Win);
  clearFrames();
  for (const auto& frame : arrReelLineEffect) frame->Show(Frame::RunFreeGames);
  root().uiInformation->CountFreeGames(info.FreeGamesCount, "se_freecount", false, 2, 0, false);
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
  sound("se_bonuswin");
  neonsignEffect->Show(Sign::Win);
  static_cast<S001UIInformation&>(*root().uiInformation).SpinTheWheel();
  ShowWinSymbol(SymbolType::Bonus);
  ChangeState(States::WinBonus);
}

void S001ReelMachine::presentLines() {
  neonsignEffect->Show(Sign::Win);
  if (isFreeSpin()) {
    showFreeWin();
  } else if (slotInfo().IsGreaterThanWin) {
    lightLines();
    ChangeState(States::Win);  // all lines for a while, then the celebration
  } else {
    KitReelMachine::presentLines();
  }
}

void S001ReelMachine::presentNothing() {
  if (!isFreeSpin()) {
    KitReelMachine::presentNothing();
  } else if (slotInfo().FreeGamesCount > 0) {
    goOnSpinning();
  } else {
    ChangeState(States::FreeResult);
  }
}

// ---- free spins ----

void S001ReelMachine::showFreeWin() {
  using Panel = S001UIFreeSpin::State;
  SlotInfo& info = slotInfo();
  lightLines();
  info.FreeGamesTotalPayout += info.WinTotalPayout;
  uiFreeSpin->Show(info.FreeGamesCount > 0 ? Panel::Win : Panel::LastWin);
  root().uiInformation->FreeWin(info.FreeGamesTotalPayout, "se_wincount");
  root().normalWin->ShowWin(info.WinTotalPayout,
                            {this,
                             [this] {
                               if (slotInfo().FreeGamesCount > 0) {
                                 goOnSpinning();
                               } else {
                                 endFreeSpins();
                               }
                             }},
                            {root().uiInformation.get(), &UIInformation::SkipFreeWin}, {}, 1.6f, 15);
}

void S001ReelMachine::endFreeSpins() {
  isShowBonusWin = true;
  ChangeState(States::FreeResultEnd);
}

void S001ReelMachine::closeFreeSpins() {
  SlotInfo& info = slotInfo();
  isShowBonusWin = false;
  uiFreeSpin->Show(S001UIFreeSpin::State::LastWin);
  info.IsRemainFreeGames(false);
  if (info.FreeGamesTotalPayout > 0) {
    root().uiInformation->Congratulations(0);
  } else {
    root().uiInformation->HideAll();
  }
  SoundManager::Instance().StopBGM();
  sound("se_cheer");
  ChangeWinSymbol(Symbol::States::Win);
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

  const std::uint64_t dividend = info.Bet ? info.FreeGamesTotalPayout / info.Bet : 0;
  const WinType type = WinRange::CheckWin(static_cast<int>(dividend));
  if (type > WinType::Win && dividend > 0) {
    neonsignEffect->Show(Sign::BigWin);
    GUIManager::Instance().ShowWinPopup(type, info.Bet, dividend, {&root(), &S001::OnFreeWinPopupButton},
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
  for (const auto& meter : root().arrUIJackpot) meter->setActive(visible);
}

void S001ReelMachine::HideWheelBonusAndReelEffect() {
  wheelBonusAnimator->setActive(false);
  clearFrames();
}

void S001ReelMachine::Activate() {
  SlotInfo& info = slotInfo();
  root().uiInformation->Congratulations(5);
  SoundManager::Instance().StopBGM();
  HideWheelBonusAndReelEffect();
  info.BonusGamesCount = 0;
  ResetWinLinesAndSymbols();
  reelSetInfo->winLineList.clear();
  if (isFreeSpin()) {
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
  int free = 0, bonus = 0;
  for (int i = 0; i <= reel; ++i) {
    free += GetSymbolExistence(SymbolType::Free, i);
    bonus += GetSymbolExistence(SymbolType::Bonus, i);
  }
  return free >= 2 || bonus == 2 ? spinDelay : stopDuration;
}

void S001ReelMachine::CheckReelLineEffect(int reelIndex) {
  if (slotInfo().IsPressedStopButton) return;
  if (GetSymbolExistence(SymbolType::Free, reelIndex)) {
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
  const bool mayCome = !IsLastReel(reel) && (special.onlyAtTwo ? count == 2 : count >= 2);
  const bool hasCome = count >= leastSymbols && (special.onlyAtTwo || IsLastReel(reel));
  if (!mayCome && !hasCome) {  // but the other kind may be awaited
    otherLands(reel);
    return;
  }
  if (mayCome && count == 2) {
    sound("se_rainbow.mp3");
    isPlayRainbowSound = true;
    if (isFreeSymbol && isFreeSpin()) uiFreeSpin->Show(Panel::Line);
    lightHolders(reel, special.symbol, special.frame);
    neonsignEffect->Show(special.sign);
  }
  sound(fmt::format("se_line{:02}", reel + 1));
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
  if (landed.isSpinDelay) {
    landed.isSpinDelay = false;
    arrReelLineEffect.at(static_cast<std::size_t>(reel))->Hide(Frame::Rainbow);
    if (isFreeSpin()) light(reel, Frame::RunFreeGames);
  }
  if (!IsLastReel(reel)) {
    if (freeSymbolCount >= 2 || bonusSymbolCount == 2) teaseNext(reel);
    return;
  }
  endRainbow();
  if (isFreeSpin()) uiFreeSpin->Show(S001UIFreeSpin::State::Normal);
  neonsignEffect->Show(Sign::None);
  for (const auto& frame : arrReelLineEffect) frame->HideAll(false);
}

void S001ReelMachine::teaseNext(int reel) {
  light(reel + 1, Frame::Rainbow);
  reels.at(static_cast<std::size_t>(reel) + 1)->isSpinDelay = true;
}

void S001ReelMachine::endRainbow() {
  SoundManager::Instance().Stop("se_rainbow");
  isPlayRainbowSound = false;
}

void S001ReelMachine::light(int reel, Frame frame) {
  arrReelLineEffect.at(static_cast<std::size_t>(reel))->Show(frame);
}

void S001ReelMachine::lightHolders(int reels, int symbol, Frame frame) {
  for (int reel = 0; reel < reels; ++reel) {
    if (GetSymbolExistence(symbol, reel)) light(reel, frame);
  }
}

void S001ReelMachine::clearFrames() {
  for (const auto& frame : arrReelLineEffect) frame->HideAll(true);
}

void S001ReelMachine::SetForcedStopReels() {
  const SlotInfo& info = slotInfo();
  clearFrames();
  if (info.IsWinFreeGames) {
    lightHolders(reelCols, SymbolType::Free, Frame::FreeGames);
  } else if (info.IsWinBonusGames) {
    lightHolders(reelCols, SymbolType::Bonus, Frame::BonusGames);
  }
  KitReelMachine::SetForcedStopReels();
  if (!isPlayRainbowSound) return;
  neonsignEffect->Show(Sign::None);
  endRainbow();
}

static const engine::Class<S001ReelMachine, KitReelMachine> declared("S001ReelMachine", [](auto& c) {
  c.field("wheelBonusAnimator", &S001ReelMachine::wheelBonusAnimator);
  c.field("neonsignEffect", &S001ReelMachine::neonsignEffect);
  c.field("uiFreeSpin", &S001ReelMachine::uiFreeSpin);
  c.field("arrReelLineEffect", &S001ReelMachine::arrReelLineEffect);
});

}  // namespace tessarine
