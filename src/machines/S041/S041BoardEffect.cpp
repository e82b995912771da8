/*
 * Lights the board in one state at a time and the jackpot meters on their own animators. Meter
 * lights are triggers or flags outside the state table, so changing the board state does not set
 * them.
 */
#include "machines/S041/S041BoardEffect.h"

#include "engine/Class.h"

namespace tessarine {

S041BoardEffect::S041BoardEffect()
    : Look({{BoardEffect::None, {}},
            {BoardEffect::Spin, on("IsSpin")},
            {BoardEffect::Win, on("IsWin")},
            {BoardEffect::Jackpot, on("IsJackpot")},
            {BoardEffect::GrandJackpot, on("IsGrandJackpot")}},
           ClearsAll, true) {}

void S041BoardEffect::ShowJakcpotEffect(int index) {
  arrJackpot_Ani.at(index)->setTrigger(index == 0 ? "IsGrandJackpot" : "IsJackpot");
}

// The last entry of the list is used for the win with four keepers.
void S041BoardEffect::Show4PiggyWinEffect(bool show) {
  arrJackpot_Ani.back()->setBool("IsWin", show);
}

static const engine::Class<S041BoardEffect, Look> declared("S041BoardEffect", [](auto& c) {
  c.field("arrJackpot_Ani", &S041BoardEffect::arrJackpot_Ani);
});

}  // namespace tessarine
