/*
 * Runs a reel set that counts points for its jackpots and shows the board for the count that won.
 * Spin clears the board, the overrides for landing reels steer frames and hope, and presentJackpot
 * picks the board before the base presents the win.
 */
#include "machines/S037/S037ReelMachine.h"

#include "engine/Class.h"

#include "machines/S037/S037BoardEffect.h"
#include "machines/S037/S037ReelLineEffect.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"
#include "slot/SymbolType.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {
namespace {

const ReelSetData& setData() {
  static const ReelSetData data = [] {
    ReelSetData data = classicSet();
    data.fillers.paid = {0, 1, 2, 3, 4, SymbolType::Wild, 41, 42, 43};
    data.fillers.opens = {-1, -1, -1, 43, 43, 43, -1, -1, -1};
    data.frames = ReelSetData::Frames::of<S037ReelLineEffect::EffectType>();
    data.jackpotWin = 4.2f;
    return data;
  }();
  return data;
}

}  // namespace

S037ReelMachine::S037ReelMachine() : PointsReelMachine(setData()) {}

void S037ReelMachine::Spin() {
  // The name is restored while Index still marks the board last shown; then that board is hidden.
  boardEffect->SetJackpot();
  boardEffect->Show(-1);
  PointsReelMachine::Spin();
}

// ---- the answer ----

// Symbols with points go on only with others of that kind.
bool S037ReelMachine::fits(int first, int next) const {
  // A premium symbol without points accepts any premium one next, but after one with points the
  // next must have points too.
  return isPremium(first) && isPremium(next) && (pointsOf(first) == 0 || pointsOf(next) > 0);
}

bool S037ReelMachine::raisesHope() const {
  // Here a seven is a premium symbol worth no points; two of them on the first reels are enough
  // for hope.
  const auto isSeven = [this](int symbol) { return isPremium(symbol) && pointsOf(symbol) == 0; };
  return (isSeven(middle(0)) && isSeven(middle(1))) || PointsReelMachine::raisesHope();
}

// ---- while the reels land ----

void S037ReelMachine::CheckReelLineEffect(int reel) {
  if (wasStopped()) return;
  static_cast<S037ReelLineEffect&>(*arrReelLineEffect[reel]).MeshOff();
  PointsReelMachine::CheckReelLineEffect(reel);
  if (reel == 2 && !SymbolLineEffect && SpecialSoundIndex > 2) arrReelLineEffect[2]->Show(data.frames.hold);
}

// ---- the result ----

void S037ReelMachine::presentJackpot() {
  // The boards count from 0: a count equal to leastJackpot shows the first, and two more shows the
  // third. A smaller count gives a negative index, which hides the board.
  boardEffect->Show(reelSetInfo->SpecialSymbolCount - leastJackpot);
  PointsReelMachine::presentJackpot();
}

static const engine::Class<S037ReelMachine, PointsReelMachine> declared("S037ReelMachine", [](auto& c) {
  c.field("boardEffect", &S037ReelMachine::boardEffect);
});

}  // namespace tessarine
