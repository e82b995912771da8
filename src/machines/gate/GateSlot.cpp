#include "machines/gate/GateSlot.h"

#include <algorithm>

#include "engine/Class.h"

#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "machines/S002/S002NeonsignEffect.h"
#include "machines/gate/GateBigReelMachine.h"
#include "machines/gate/GateFreeGames.h"
#include "machines/gate/GateReelMachine.h"
#include "protocol/SpinMessages.h"
#include "shell/GUIManager.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"
#include "slot/UIButton.h"
#include "slot/UIInformation.h"
#include "slot/UINormalWin.h"
#include "slot/UINumber.h"
#include "slot/UIWin.h"
#include "slot/WinRange.h"

namespace tessarine {

using Sign = S002NeonsignEffect::State;

void GateSlot::initReelSets() {
  KitSlot::initReelSets();
  reelMachineBig->Init(*this, 0, payLines);
  int index = 0;
  for (const auto& set : arrReelMachines) set->Init(*this, ++index, payLines);
}

void GateSlot::HideNeonsign() {
  neonsignEffect->Show(Sign::None);
}

void GateSlot::play() {
  switch (GetState().as<States>()) {
    case States::Spin:
      CheckAutoPlay();
      if (slotInfo().IsRemainFreeGames()) followFreeSpin();
      break;
    case States::FreeGames:
      if (WaitForSeconds(2)) closeGate();
      break;
    case States::FreeGamesStart:
      ChangeState(States::AutoPlay);
      break;
    case States::FreeGamesEndReady:
      if (!WaitForSeconds(2)) break;
      uiInformation->HideAll();
      ChangeState(States::None);
      freeGames->Show(GateFreeGames::State::End);
      break;
    case States::FreeGamesEnd:
      if (!WaitForSeconds(myInfo().UseItemBooster() ? gate.boostedTotalSeconds : gate.totalSeconds)) break;
      if (gate.counterBack) normalWin->place(*gate.counterBack);
      ChangeState(States::FreeGamesBigWin);
      break;
    case States::FreeGamesBigWin:
      celebrateTotal();
      break;
    case States::FreeGamesFinish:
      if (!WaitForSeconds(3)) break;
      ChangeState(States::None);
      freeGames->Show(GateFreeGames::State::None);
      OnFinishFreeGames(isGreaterThanWin);
      break;
    default:
      KitSlot::play();
  }
}

// ---- a spin ----

void GateSlot::spinReels() {
  uiInformation->GoodLuck();
  neonsignEffect->Show(Sign::None);
  KitSlot::spinReels();
}

void GateSlot::spinFreeReels() {
  WinTotalPayout = 0;
  neonsignEffect->Show(Sign::FreeSpin);
  reelMachineBig->OnClickSpinButton();
  for (const auto& set : arrReelMachines) set->OnClickSpinButton();
}

void GateSlot::takeAnswer(IWebResponse& answer) {
  if (!slotInfo().IsRemainFreeGames()) {
    KitSlot::takeAnswer(answer);
    return;
  }
  // A set that this answer doesn't name has won nothing, whatever the last one said.
  const auto& results = answer.as<WebFreeSpin::Response>().FS;
  for (std::size_t i = results ? results->size() : 0; i < arrReelMachines.size(); ++i) {
    arrReelMachines[i]->spinInfo() = DataManager::Instance().GetFirstSpinInfo();
    arrReelMachines[i]->spinInfo().Dividend = 0;
  }
  reelMachineBig->OnResponseSuccess();
  for (const auto& set : arrReelMachines) set->OnResponseSuccess();
}

void GateSlot::failReels() {
  if (!slotInfo().IsRemainFreeGames()) {
    KitSlot::failReels();
    return;
  }
  reelMachineBig->fail();
  for (const auto& set : arrReelMachines) set->fail();
}

// ---- celebrations ----

void GateSlot::showCelebration() {
  neonsignEffect->Show(Sign::BigWinOrJackpotWin);
}

void GateSlot::OnJackpotPopupButton() {
  KitSlot::OnJackpotPopupButton();
  if (!slotInfo().IsAutoPlay) uiInformation->Jackpot();
}

void GateSlot::OnFinishFreeGames(bool) {
  SlotInfo& info = slotInfo();
  uiNumber->UpdateWinCredits("se_wincount");
  neonsignEffect->Show(Sign::None);
  ChangeState(States::ReadyPopup);
  if (info.IsAutoPlay) {
    uiButton->ChangeState(UIButton::State::EnableAuto);
    return;
  }
  uiButton->ChangeState(UIButton::State::EnableSpin);
  if (info.IsGreaterThanWin) {
    info.IsGreaterThanWin = false;
    reelMachine->showWinAgain();
  } else if (info.FreeGamesTotalPayout == 0 && info.WinTotalPayout == 0) {
    pressPrompt();
  }
}

void GateSlot::roundGoesOn() {
  ChangeState(slotInfo().IsAutoPlay ? States::DelayAuto : States::None);
}

// ---- free games ----

bool GateSlot::IsAllStopReelSet() const {
  return std::all_of(arrReelMachines.begin(), arrReelMachines.end(),
                     [](const auto& set) { return set->isStopAllReels; });
}

bool GateSlot::IsDoneSpin() const {
  return std::all_of(arrReelMachines.begin(), arrReelMachines.end(),
                     [](const auto& set) { return set->IsDoneSpin(); });
}

bool GateSlot::IsWin() const {
  return std::any_of(arrReelMachines.begin(), arrReelMachines.end(),
                     [](const auto& set) { return set->IsWin(); });
}

bool GateSlot::IsWin(int index) const {
  return arrReelMachines.at(static_cast<std::size_t>(index))->IsWin();
}

void GateSlot::closeGate() {
  if (gate.counterAtGate) normalWin->place(*gate.counterAtGate);
  slotInfo().IsRemainFreeGames(true);
  ChangeState(States::None);
  freeGames->Show(GateFreeGames::State::Close, {this, &GateSlot::OnFreeGamesStart},
                  {this, &GateSlot::OnFreeGamesEnd});
}

void GateSlot::OnFreeGamesStart() {
  reelMachine->setActive(false);
  static_cast<GateReelMachine&>(*reelMachine).ResetSpin();
  for (const auto& set : arrReelMachines) set->CreatePayLines();
  ChangeState(States::FreeGamesStart);
}

void GateSlot::followFreeSpin() {
  if (resumesFreeGames()) return;
  if (IsAllStopReelSet()) {
    for (const auto& set : arrReelMachines) {
      set->isStopAllReels = false;
      set->ChangeState(GateReelMachine::States::Result);
    }
    reelMachineBig->ChangeState(GateBigReelMachine::States::Result);
  } else if (IsDoneSpin()) {
    if (slotInfo().FreeGamesCount > 0) {
      ChangeState(States::AutoPlay);
    } else {
      endFreeGames();
    }
  }
}

void GateSlot::endFreeGames() {
  slotInfo().IsRemainFreeGames(false);
  for (const auto& set : arrReelMachines) {
    set->ChangeState(GateReelMachine::States::Ready);
    set->ResetFreeSpin();
  }
  reelMachineBig->ResetFreeSpin();
  neonsignEffect->Show(Sign::None);
  SoundManager::Instance().StopBGM();
  SoundManager::Instance().Play("me_freeend", false);
  ChangeState(States::FreeGamesEndReady);
}

void GateSlot::OnFreeGamesEnd() {
  const SlotInfo& info = slotInfo();
  const std::uint64_t dividend = info.Bet ? info.FreeGamesTotalPayout / info.Bet : 0;
  const bool isBig = WinRange::CheckWin(static_cast<int>(dividend)) > WinType::Win;
  if (info.FreeGamesTotalPayout == 0 || (isBig && !gate.countsBigTotal)) {
    ChangeState(States::FreeGamesBigWin);
    return;
  }
  uiInformation->Congratulations(0);
  uiWinPopup->ShowWin(WinType::BonusWin, info.Bet, dividend, "se_wincount", {}, 10);
  ChangeState(States::FreeGamesEnd);
}

void GateSlot::celebrateTotal() {
  const SlotInfo& info = slotInfo();
  baseGameOpens();
  const std::uint64_t dividend = info.Bet ? info.FreeGamesTotalPayout / info.Bet : 0;
  const WinType type = WinRange::CheckWin(static_cast<int>(dividend));
  isGreaterThanWin = type > WinType::Win && dividend > 0;
  if (!isGreaterThanWin) {
    openBaseGame();
    return;
  }
  showCelebration();
  ChangeState(States::None);
  GUIManager::Instance().ShowWinPopup(type, info.Bet, dividend, {this, &GateSlot::OnFreeWinPopupButton},
                                      true);
}

void GateSlot::OnFreeWinPopupButton() {
  openBaseGame();
}

void GateSlot::openBaseGame() {
  reelMachine->setActive(true);
  freeGames->Show(GateFreeGames::State::EndOpen);
  ChangeState(States::FreeGamesFinish);
}

static const engine::Class<GateSlot, KitSlot> declared("GateSlot", [](auto& c) {
  c.field("arrReelMachines", &GateSlot::arrReelMachines);
  c.field("reelMachineBig", &GateSlot::reelMachineBig);
  c.field("neonsignEffect", &GateSlot::neonsignEffect);
  c.field("freeGames", &GateSlot::freeGames);
});

}  // namespace tessarine
