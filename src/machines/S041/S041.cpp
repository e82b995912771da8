/*
 * Joins the jackpots and free games of the block machine to its board and popup. The reels decide
 * and light the results, while this class moves the round on: after a free game it hands control
 * back to the reels, and at the end of the run it lets the popup count the total before the round
 * is closed.
 */
#include "machines/S041/S041.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/S041/S041BoardEffect.h"
#include "machines/S041/S041Popup.h"
#include "machines/S041/S041ReelMachine.h"
#include "slot/SlotInfo.h"
#include "slot/UINumber.h"
#include "slot/UISingleJackpot.h"

namespace tessarine {

const RoundData& S041::data() {
  static const RoundData data = [] {
    RoundData round = blockRound("S041");
    round.normalSymbols = 5;
    round.specialSymbols = {41, 42, 43};
    round.spin = Ask::SpinEx;
    round.meterDigits = {15, 14, 13, 13, 13, 11};
    round.jackpot.byCount = true;
    round.freeGames.music.volume = 1;
    round.freeGames.total = 4;
    round.afterJackpot = {.showsWin = true};
    return round;
  }();
  return data;
}

void S041::initNumbers() {
  uiNumber->SetLenght(5, 9, 19);
  BlockSlot::initNumbers();
}

// ---- jackpots ----

// The first meter is for nine keepers.
int S041::wonMeter() const {
  // Nine keepers give meter 0 and five give meter 4, so the count must already be complete.
  return 9 - reels().JackpotSymbolCount;
}

void S041::restartMeter(int index) {
  meters.at(index)->ChangeJackpot(slotInfo().UpdateBaseJackpot(index));
}

void S041::OnJackpotPopupButton() {
  // presentJackpot stops the music during free games. It starts again here, and the running total
  // catches up with the jackpot.
  if (free.runs()) {
    slotInfo().IsFreeGamesPlayBgm = true;
    startFreeMusic();
    reels().uiPopup->ShowFreeTotalWin(slotInfo().FreeGamesTotalPayout);
  }
  BlockSlot::OnJackpotPopupButton();
}

void S041::OnFinishFreeGames(bool isWin) {
  reels().uiBoardEffect->ShowBoardEffect(S041BoardEffect::BoardEffect::None);
  BlockSlot::OnFinishFreeGames(isWin);
}

// ---- free games ----

void S041::roundGoesOn() {
  if (free.runs()) {
    // In free games the reels choose what comes next, so the machine itself goes idle.
    ChangeState(States::None);
    reels().seen(KitReelMachine::Ready::WinCounted);
  } else {
    BlockSlot::roundGoesOn();
  }
}

void S041::showTotal() {
  stopMusic();
  playSound("me_congratulation.mp3");
  reels().uiPopup->ShowFreeSpinResult(slotInfo().FreeGamesTotalPayout);
  ChangeState(States::FreeGamesResult);
}

// The board has told it; no popup follows.
void S041::celebrateTotal() {
  reels().uiPopup->SwapMachineBotton();
  reels().changeLines();
  // Goes on as if a popup had been confirmed, once the panel and frames have been switched over.
  OnFreeWinPopupButton();
}

static const engine::Class<S041, BlockSlot> declared("S041");

}  // namespace tessarine
