/*
 * Sets up the round table of a five-jackpot machine and, when the jackpot popup's button is
 * pressed, turns the board to its winner's word before the base goes on.
 */
#include "machines/S037/S037.h"

#include "engine/Class.h"

#include "machines/S037/S037BoardEffect.h"
#include "machines/S037/S037ReelMachine.h"

namespace tessarine {

const RoundData& S037::data() {
  static const RoundData data = [] {
    RoundData round = classicRound("S037");
    round.normalSymbols = 5;
    round.specialSymbols = {20, 41, 42, 43, -1};
    round.meterDigits = {16, 15, 14, 12, 11};
    round.jackpot = {.byCount = true, .saysWin = true};
    round.afterJackpot = {.showsWin = true};
    return round;
  }();
  return data;
}

void S037::OnJackpotPopupButton() {
  // This doesn't wait for the board's own delay of 2.2.
  static_cast<S037ReelMachine&>(*reelMachine).boardEffect->SetJackpotWinner();
  ClassicSlot::OnJackpotPopupButton();
}

static const engine::Class<S037, ClassicSlot> declared("S037");

}  // namespace tessarine
