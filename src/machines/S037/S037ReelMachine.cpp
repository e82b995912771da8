#include "machines/S037/S037ReelMachine.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/S037/S037.h"
#include "machines/S037/S037BoardEffect.h"
#include "machines/S037/S037ReelLineEffect.h"
#include "shell/Tween.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"
#include "slot/SymbolType.h"
#include "slot/kit/ClassicInformation.h"

namespace tessarine {
namespace {

using Effect = S037ReelLineEffect::EffectType;
using Cell = Symbol::States;

// 41, 42 and 43 are worth one, two and three points.
int pointsOf(int symbol) {
  return symbol > 40 ? symbol - 40 : 0;
}

const ReelSetData& setData() {
  static const ReelSetData data{.log = "S037SlotMachines",
                                .resultLog = "S037ReelMachines.SetReelSeverData():: ",
                                .states = ReelSetData::States::of<S037ReelMachine::States>(),
                                .allLines = 1.5f};
  return data;
}

}  // namespace

S037ReelMachine::S037ReelMachine() : ClassicReelMachine(setData()) {}

void S037ReelMachine::RandomReelSymbols(int mode) {
  ClassicReelMachine::RandomReelSymbols(mode);
  for (int reel = 0; reel < reelCols; ++reel) reelStrips(reel, 2) = 43;  // in the middle as the machine opens
}

void S037ReelMachine::Spin() {
  AllChangeReelLineEffect(Effect::Spin);
  boardEffect->SetJackpot();
  boardEffect->Show(-1);
  ClassicReelMachine::Spin();
}

void S037ReelMachine::SetForcedStopReels() {
  ClassicReelMachine::SetForcedStopReels();
  for (const auto& frame : arrReelLineEffect) frame->MeshOff();
}

void S037ReelMachine::AllChangeReelLineEffect(StateValue effect) {
  for (const auto& frame : arrReelLineEffect) frame->Show(effect);
}

// ---- the answer ----

bool S037ReelMachine::isPremium(int symbol) const {
  return symbol == highestSymbol() || symbol == SymbolType::Wild || pointsOf(symbol) > 0;
}

bool S037ReelMachine::isPromising(int first, int second) const {
  const auto isSeven = [&](int symbol) { return isPremium(symbol) && pointsOf(symbol) == 0; };
  const bool areBothPoints = pointsOf(first) > 0 && pointsOf(second) > 0;
  return (isSeven(first) && isSeven(second)) ||
         (areBothPoints && pointsOf(first) + pointsOf(second) >= leastJackpot - 1);
}

void S037ReelMachine::CheckWinLine() {
  int& points = reelSetInfo->SpecialSymbolCount;
  for (int reel = 0; reel < reelCols; ++reel) {
    const int own = pointsOf(middle(reel));
    points += own;
    WinReelLine[static_cast<std::size_t>(reel)] = own > 0;
  }
  if (points == 0) ClassicReelMachine::CheckWinLine();
}

void S037ReelMachine::decide() {
  ClassicReelMachine::decide();
  const int points = reelSetInfo->SpecialSymbolCount;
  if (points < leastJackpot) return;
  if (points < coinJackpot) {
    slotInfo().IsWinJackpot = true;
  } else {
    winJackpot();
  }
}

// ---- while the reels land ----

void S037ReelMachine::ReelChangeSymbolState(int reel, Cell premium, Cell other) {
  for (int row = 0; row < reelRows; ++row) {
    const auto cell = reels[static_cast<std::size_t>(reel)]->GetStopSymbol(row);
    cell->ChangeState(isPremium(cell->Index) ? premium : other);
  }
}

void S037ReelMachine::CheckReelLineEffect(int reel) {
  if (isForcedStopReels) return;
  S037ReelLineEffect& frame = *arrReelLineEffect[static_cast<std::size_t>(reel)];
  ReelChangeSymbolState(reel, Cell::Base, Cell::Base);
  frame.MeshOff();
  if (reel == 0) {
    if (SpecialSoundIndex == 0) return;
    ReelChangeSymbolState(0, Cell::Etc, Cell::Off);
    frame.Show(Effect::HoldEffect);
  } else if (reel == 1) {
    ReelChangeSymbolState(0, Cell::Base, Cell::Base);
    if (SymbolLineEffect) tease();
  } else if (SymbolLineEffect) {
    static_cast<ClassicInformation&>(*machine().uiInformation).TitleInfo();
    ChangeAllSymbolState(Cell::Base);
    stopRainbow();
    AllChangeReelLineEffect(Effect::None);
  } else if (SpecialSoundIndex > 2) {
    frame.Show(Effect::HoldEffect);
  }
}

void S037ReelMachine::tease() {
  AddTween(object(), TweenDelay(0.05f).EndEvent({this, [this] {
                                                   ReelChangeSymbolState(0, Cell::Etc, Cell::Off);
                                                   ReelChangeSymbolState(1, Cell::PreWin, Cell::Off);
                                                 }}));
  machine().uiInformation->GoodLuck();
  SoundManager::Instance().Play("se_rainbow.mp3", false);
  SoundManager::Instance().Stop(spinSound());
  isPlayRainbowSound = true;
  arrReelLineEffect[1]->Show(Effect::HoldEffect);
  arrReelLineEffect[2]->Show(Effect::Rainbow);
}

// ---- the result ----

void S037ReelMachine::present() {
  AllChangeReelLineEffect(Effect::None);
  stopRainbow();
  ClassicReelMachine::present();
}

void S037ReelMachine::lightWin(bool isBig) {
  AllChangeReelLineEffect(isBig ? Effect::BigWin : Effect::NormalWin);
}

void S037ReelMachine::presentJackpot() {
  SoundManager::Instance().Play("me_congratulation.mp3", false);
  lightWin(true);
  boardEffect->Show(reelSetInfo->SpecialSymbolCount - leastJackpot);
  machine().uiInformation->Jackpot();
  ShowAllWinLineAndSymbol();
  ChangeState(States::WinJackpot);
}

void S037ReelMachine::play() {
  if (!EqualsState(States::WinJackpot)) {
    ClassicReelMachine::play();
  } else if (WaitForSeconds(4.2f)) {
    ChangeState(States::Ready);
    machine().ChangeState(S037::States::Jackpot);
  }
}

static const engine::Class<S037ReelMachine, ClassicReelMachine> declared("S037ReelMachine", [](auto& c) {
  c.field("arrReelLineEffect", &S037ReelMachine::arrReelLineEffect);
  c.field("boardEffect", &S037ReelMachine::boardEffect);
});

}  // namespace tessarine
