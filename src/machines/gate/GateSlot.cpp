/*
 * Leads the round through the free games and back. A win puts the root into FreeGames; closeGate()
 * starts the run and gives the gate's clip two callbacks, one for the first free spin and one for
 * the total. The timed steps are in play(), while the state None bridges the time in which a clip
 * runs. After the total has been counted or celebrated, the popup button brings back the main set
 * and FreeGamesFinish ends the sequence.
 */
#include "machines/gate/GateSlot.h"

#include "engine/Class.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "machines/gate/GateBigReelMachine.h"
#include "machines/gate/GateFreeGames.h"
#include "machines/gate/GateReelMachine.h"
#include "slot/SlotInfo.h"
#include "slot/UIInformation.h"
#include "slot/UINormalWin.h"
#include "slot/UIWin.h"

namespace tessarine {

void GateSlot::initReelSets() {
  KitSlot::initReelSets();
  reelMachineBig->Init(*this, 0, payLines);
  int index = 0;
  // The side sets get the indices 1 to 3, as 0 marks the main set. They come after the kit's sets
  // because their Init borrows the main set's counter.
  for (const auto& set : arrReelMachines) set->Init(*this, ++index, payLines);
}

std::vector<KitReelMachine*> GateSlot::sets() const {
  if (!free.runs()) return KitSlot::sets();
  std::vector<KitReelMachine*> sets;
  if (reelMachineBig->plays()) sets.push_back(reelMachineBig.get());
  for (const auto& set : arrReelMachines) sets.push_back(set.get());
  return sets;
}

bool GateSlot::IsWin(int index) const {
  // This index counts from 0, so side set 1 is asked for with 0.
  return arrReelMachines.at(index)->IsWin();
}

void GateSlot::play() {
  switch (GetState().as<States>()) {
    case States::FreeGames:
      if (WaitForSeconds(2)) closeGate();
      break;
    case States::FreeGamesStart:
      free.goOn();
      break;
    case States::FreeGamesEndReady:
      if (!WaitForSeconds(2)) break;
      ticker().HideAll();
      ChangeState(States::None);
      freeGames->Show(GateFreeGames::State::End);
      break;
    case States::FreeGamesEnd:
      if (!WaitForSeconds(myInfo().UseItemBooster() ? gate.boostedTotalSeconds : gate.totalSeconds)) break;
      if (gate.counterBack) reelMachine->normalWin->place(*gate.counterBack);
      ChangeState(States::FreeGamesBigWin);
      break;
    case States::FreeGamesFinish:
      if (!WaitForSeconds(3)) break;
      ChangeState(States::None);
      freeGames->Show(GateFreeGames::State::None);
      // The class name is needed: a plain call would reach the override below, which sets
      // FreeGamesFinish again, and the sequence would never end.
      KitSlot::OnFreeWinPopupButton();
      break;
    default:
      KitSlot::play();
  }
}

// ---- free games ----

void GateSlot::closeGate() {
  if (gate.counterAtGate) reelMachine->normalWin->place(*gate.counterAtGate);
  free.start(reelMachine->gamesWon());
  ChangeState(States::None);
  freeGames->Show(GateFreeGames::State::Close, {this, &GateSlot::OnFreeGamesStart},
                  {this, &GateSlot::OnFreeGamesEnd});
}

void GateSlot::OnFreeGamesStart() {
  reelMachine->setActive(false);
  reels().ResetSpin();
  for (const auto& set : arrReelMachines) set->CreatePayLines();
  ChangeState(States::FreeGamesStart);
}

void GateSlot::showTotal() {
  for (const auto& set : arrReelMachines) {
    set->ChangeState(GateReelMachine::States::Ready);
    set->ResetFreeSpin();
  }
  reelMachineBig->ResetFreeSpin();
  showSign(Moment::Over);
  stopMusic();
  playSound("me_freeend");
  ChangeState(States::FreeGamesEndReady);
}

void GateSlot::OnFreeGamesEnd() {
  const SlotInfo& info = slotInfo();
  if (info.FreeGamesTotalPayout == 0 || (isBigTotal() && !gate.countsBigTotal)) {
    ChangeState(States::FreeGamesBigWin);
    return;
  }
  // Whole bets only: a total of 250 on a bet of 100 gives 2. A bet of zero gives 0 instead of a
  // division by zero.
  const std::uint64_t dividend = info.Bet ? info.FreeGamesTotalPayout / info.Bet : 0;
  ticker().Congratulations(0);
  uiWinPopup->ShowWin(WinType::BonusWin, info.Bet, dividend, "se_wincount", {}, 10);
  ChangeState(States::FreeGamesEnd);
}

void GateSlot::celebrateTotal() {
  baseGameOpens();
  // Noted before the kit celebrates, so the flag already holds for this total while that runs.
  isGreaterThanWin = isBigTotal();
  KitSlot::celebrateTotal();
}

void GateSlot::OnFreeWinPopupButton() {
  reelMachine->setActive(true);
  freeGames->Show(GateFreeGames::State::EndOpen);
  ChangeState(States::FreeGamesFinish);
}

static const engine::Class<GateSlot, KitSlot> declared("GateSlot", [](auto& c) {
  c.field("arrReelMachines", &GateSlot::arrReelMachines);
  c.field("reelMachineBig", &GateSlot::reelMachineBig);
  c.field("freeGames", &GateSlot::freeGames);
});

}  // namespace tessarine
