#include "machines/S037/S037ReelMachine.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/S037/S037BoardEffect.h"
#include "machines/S037/S037ReelLineEffect.h"
#include "shell/Tween.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"
#include "slot/SymbolType.h"
#include "slot/kit/ClassicInformation.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {
namespace {

using Effect = S037ReelLineEffect::EffectType;
using Cell = Symbol::States;

const ClassicSetData& setData() {
  static const ClassicSetData data = [] {
    auto data = ClassicSetData::of<S037ReelMachine::States>("S037");
    data.jackpot = 4.2f;
    return data;
  }();
  return data;
}

}  // namespace

S037ReelMachine::S037ReelMachine() : PointsReelMachine(setData()) {}

void S037ReelMachine::Spin() {
  AllChangeReelLineEffect(Effect::Spin);
  boardEffect->SetJackpot();
  boardEffect->Show(-1);
  PointsReelMachine::Spin();
}

void S037ReelMachine::SetForcedStopReels() {
  PointsReelMachine::SetForcedStopReels();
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
  PointsReelMachine::present();
}

void S037ReelMachine::lightWin(bool isBig) {
  AllChangeReelLineEffect(isBig ? Effect::BigWin : Effect::NormalWin);
}

void S037ReelMachine::presentJackpot() {
  boardEffect->Show(reelSetInfo->SpecialSymbolCount - leastJackpot);
  PointsReelMachine::presentJackpot();
}

static const engine::Class<S037ReelMachine, PointsReelMachine> declared("S037ReelMachine", [](auto& c) {
  c.field("arrReelLineEffect", &S037ReelMachine::arrReelLineEffect);
  c.field("boardEffect", &S037ReelMachine::boardEffect);
});

}  // namespace tessarine
