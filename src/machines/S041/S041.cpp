#include "machines/S041/S041.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/S041/S041BoardEffect.h"
#include "machines/S041/S041Popup.h"
#include "machines/S041/S041ReelMachine.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"
#include "slot/UINumber.h"
#include "slot/UISingleJackpot.h"

namespace tessarine {

const RoundData& S041::data() {
  static const RoundData data = [] {
    RoundData round;
    round.code = "S041";
    round.pressLog = "S041 Slot";
    round.holdLog = "S041SlotMachines";
    round.normalSymbols = 5;
    round.specialSymbols = {41, 42, 43};
    round.spin = Ask::SpinEx;
    round.meterDigits = {15, 14, 13, 13, 13, 11};
    for (auto& [button, sounds] : round.sounds) sounds = {"se_button"};
    round.start.clear();
    round.jackpot.byCount = true;
    round.freeGames.volume = 1;
    round.freeGames.total = 4;
    round.afterJackpot = {.showsWin = true};
    round.afterFreeGames = round.afterNothing = {};
    return round;
  }();
  return data;
}

S041ReelMachine& S041::set() const {
  return static_cast<S041ReelMachine&>(*reelMachine);
}

// Only free games have any.
void S041::startMusic() {
  SoundManager::Instance().StopBGM();
}

void S041::initNumbers() {
  uiNumber->SetLenght(5, 9, 19);
  KitSlot::initNumbers();
}

// ---- a spin ----

// A respin asks as its game does, and costs nothing. Auto-play ends all the same when coins are missing.
Turn S041::turn() const {
  Turn next = KitSlot::turn();
  if (slotInfo().IsRemainBonusGames()) {
    next.needsBet = next.needsBet && slotInfo().IsAutoPlay;
    next.takesBet = next.isFreeGame = false;
  }
  return next;
}

void S041::spinStarts() {
  KitSlot::spinStarts();
  if (!played().takesBet) uiButton->ChangeState(UIButton::State::FreeBonusStop, slotInfo().IsAutoPlay);
}

// A respin whose answer can't be read has been played: it brought nothing, and its series is over.
void S041::OnSpinResponseError(ResponseType type) {
  KitSlot::OnSpinResponseError(type);
  if (!isUnread() || !slotInfo().IsRemainBonusGames()) return;
  slotInfo().IsResponseError = false;
  set().loseRespin();
}

// ---- jackpots ----

// The first meter is for nine keepers.
int S041::wonMeter() const {
  return 9 - set().JackpotSymbolCount;
}

void S041::restartMeter(int index) {
  meters.at(static_cast<std::size_t>(index))->ChangeJackpot(slotInfo().UpdateBaseJackpot(index));
}

void S041::OnJackpotPopupButton() {
  set().uiBoardEffect->ShowBoardEffect(S041BoardEffect::BoardEffect::None);
  if (free.runs()) {
    slotInfo().IsFreeGamesPlayBgm = true;
    startFreeMusic();
    set().uiPopup->ShowFreeTotalWin(slotInfo().FreeGamesTotalPayout);
  }
  KitSlot::OnJackpotPopupButton();
}

// ---- free games ----

bool S041::isRunOver() const {
  return KitSlot::isRunOver() && !slotInfo().IsRemainBonusGames();
}

void S041::roundGoesOn() {
  if (free.runs()) {
    ChangeState(States::None);
    set().shown(KitReelMachine::Ready::WinCounted);
  } else {
    KitSlot::roundGoesOn();
  }
}

void S041::showTotal() {
  SoundManager::Instance().StopBGM();
  playSound("me_congratulation.mp3");
  set().uiPopup->ShowFreeSpinResult(slotInfo().FreeGamesTotalPayout);
  ChangeState(States::FreeGamesResult);
}

// The board has told it; no popup follows.
void S041::celebrateTotal() {
  set().uiPopup->SwapMachineBotton();
  set().changeLines();
  OnFreeWinPopupButton();
}

static const engine::Class<S041, KitSlot> declared("S041");

}  // namespace tessarine
