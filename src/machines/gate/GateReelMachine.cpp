#include "machines/gate/GateReelMachine.h"

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "machines/S002/S002TorchEffect.h"
#include "machines/gate/GateFreeGames.h"
#include "machines/gate/GateSlot.h"
#include "slot/PayTable.h"
#include "slot/Pieces.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIInformation.h"
#include "slot/UINormalWin.h"
#include "slot/UINumber.h"
#include "slot/kit/KitReel.h"

namespace tessarine {

namespace {

// With so many free symbols on the reels up to this one, a third may still land.
bool freeGamesMayCome(int reel, int count) {
  return (reel <= 2 && count >= 1) || (reel <= 3 && count >= 2);
}

// Every reel so far holds one.
bool jackpotMayCome(int reel, int count) {
  return reel <= 3 && reel < count;
}

void play(const std::string& sound) {
  SoundManager::Instance().Play(sound, false);
}

}  // namespace

GateSlot& GateReelMachine::root() const {
  return static_cast<GateSlot&>(machine());
}

bool GateReelMachine::isFreeSpin() const {
  return slotInfo().IsRemainFreeGames();
}

void GateReelMachine::Init(Slot& slot, int index, int payLines) {
  KitReelMachine::Init(slot, index, payLines);
  for (const auto& frame : arrReelLineEffect) frame->setActive(true);
}

void GateReelMachine::CreatePayLines() {
  if (!payLinesPool) drawPayLines(gate.sideLines);
}

// ---- states ----

void GateReelMachine::play() {
  switch (GetState().as<States>()) {
    case States::End:
      isStopAllReels = isFreeSpin();  // the root waits for all three
      ChangeState(isFreeSpin() ? States::Waiting : States::Result);
      break;
    case States::WinJackpot:
      if (!WaitForSeconds(1)) break;
      root().uiInformation->Jackpot();
      ChangeWinSymbol(Symbol::States::Win);
      ChangeState(States::WinJackpotEnd);
      break;
    case States::WinJackpotEnd:
      if (!WaitForSeconds(1)) break;
      clearFrames();
      ChangeState(States::Ready);
      root().ChangeState(GateSlot::States::Jackpot);
      break;
    case States::WinFree:
      if (!WaitForSeconds(1)) break;
      slotInfo().IsWinFreeGames = false;
      ChangeWinSymbol(Symbol::States::Win);
      ChangeState(States::WinFreeEnd);
      break;
    case States::WinFreeEnd:
      if (WaitForSeconds(1)) announceFreeGames();
      break;
    case States::FreeResult:
      if (!WaitForSeconds(1)) break;
      reelSetInfo->IsDoneSpin = true;
      ChangeState(States::Waiting);
      break;
    default:
      KitReelMachine::play();
  }
}

void GateReelMachine::announceFreeGames() {
  using Gate = GateFreeGames::State;
  if (specialSymbolCount >= 3 && specialSymbolCount <= 5) {
    constexpr Gate beams[] = {Gate::One, Gate::Two, Gate::Three};
    root().freeGames->Show(beams[specialSymbolCount - 3]);
  }
  SoundManager::Instance().StopBGM();
  SoundManager::Instance().PlayBGM("bgm_bonus.mp3", 0.6f, true);
  ChangeState(States::Ready);
  root().ChangeState(GateSlot::States::FreeGames);
}

// ---- a spin ----

void GateReelMachine::Spin() {
  clearFrames();
  if (isFreeSpin()) {
    for (const auto& back : arrGoLineBack) back->setActive(true);
  }
  KitReelMachine::Spin();
}

void GateReelMachine::startReels() {
  if (!isFreeSpin()) {
    StartSpin();
    return;
  }
  reels.front()->StartSpin();
  reels.back()->StartSpin();
}

void GateReelMachine::releaseNext(KitReel& reel) {
  KitReelMachine::releaseNext(reel);
  if (!isFreeSpin()) return;
  reels.back()->isStopReady = true;
  reels.back()->spinDuration = stopDuration;
}

void GateReelMachine::reelSpins(KitReel& reel) {
  if (reelSetIndex == 0) KitReelMachine::reelSpins(reel);  // the big reel sounds for the side sets
}

float GateReelMachine::nextWait(int reel) {
  ReelSetInfo& info = *reelSetInfo;
  int& count = info.PreSpecialSymbolCount;
  if (info.arrSpecialSymbol.at(static_cast<std::size_t>(reel))) ++count;
  const bool mayCome = info.HasFreeGameSymbol  ? freeGamesMayCome(reel, count)
                       : info.HasJackpotSymbol ? jackpotMayCome(reel, count)
                                               : false;
  return mayCome ? spinDelay : stopDuration;
}

void GateReelMachine::reelLands(KitReel& reel) {
  if (reelSetIndex == 0) {
    KitReelMachine::reelLands(reel);
    return;
  }
  const bool isLast = IsLastReel(reel.index);
  ShowReelBackground(reel.index);
  if (isLast && reelSetIndex == 3) SoundManager::Instance().Stop("se_reelspin");
  if (reel.index == 0) tessarine::play("se_freeline1");
  if (isLast) tessarine::play("se_freeline2");
}

void GateReelMachine::ShowReelBackground(int reelIndex) {
  if (arrGoLineBack.size() < 2) return;
  if (reelIndex == 0) arrGoLineBack[0]->setActive(false);
  if (IsLastReel(reelIndex)) arrGoLineBack[1]->setActive(false);
}

void GateReelMachine::OnResponseSuccess() {
  KitReelMachine::OnResponseSuccess();
  if (isFreeSpin()) reels.front()->spinDuration = firstStop();
}

// Side sets win nothing but lines, whatever their windows hold.
void GateReelMachine::winFreeGames() {
  isFreeSpin() ? winLines() : KitReelMachine::winFreeGames();
}

void GateReelMachine::winJackpot() {
  isFreeSpin() ? winLines() : KitReelMachine::winJackpot();
}

void GateReelMachine::winLines() {
  SlotInfo& info = slotInfo();
  if (!isFreeSpin()) {
    KitReelMachine::winLines();
    root().WinLastReelSetIndex = 0;
    return;
  }
  PayTable::CheckPayout(reelSetInfo->winLineList, serverReelStrips);
  reelSetInfo->WinPayout = spinInfo().Dividend * info.Bet;
  if (IsWin()) {
    info.FreeGamesTotalPayout += reelSetInfo->WinPayout;
    root().WinTotalPayout += reelSetInfo->WinPayout;
    root().WinLastReelSetIndex = reelSetIndex;
  } else {
    reelSetInfo->winLineList.clear();
  }
}

void GateReelMachine::ResetSpin() {
  clearFrames();
  ResetWinLinesAndSymbols();
}

void GateReelMachine::ResetFreeSpin() {
  for (const auto& back : arrGoLineBack) back->setActive(false);
  ResetWinLinesAndSymbols();
}

// ---- the result ----

void GateReelMachine::presentFreeGames() {
  slotInfo().IsFreeGamesPlayBgm = true;
  tessarine::play("se_freewin");
  root().freeGames->torchEffect->Show(specialSymbolCount);
  root().neonsignEffect->Show(Sign::FreeSymbolWin);
  root().freeGamesWon();
  ShowWinSymbol(SymbolType::Free);
  ChangeState(States::WinFree);
}

void GateReelMachine::presentJackpot() {
  tessarine::play("se_bonuswin");
  root().neonsignEffect->Show(Sign::BigWinOrJackpotWin);
  root().uiInformation->Jackpot();
  ShowWinSymbol(SymbolType::Jackpot);
  ChangeState(States::WinJackpot);
}

void GateReelMachine::presentLines() {
  if (isFreeSpin()) {
    showFreeWin();
  } else {
    root().neonsignEffect->Show(Sign::Win);
    KitReelMachine::presentLines();
  }
}

// The side set that was the last to add a win shows what all three have won.
void GateReelMachine::showFreeWin() {
  const SlotInfo& info = slotInfo();
  root().neonsignEffect->Show(Sign::FreeWin);
  ShowAllWinLineAndSymbol();
  tempBet = info.Bet;
  if (reelSetIndex != root().WinLastReelSetIndex) {
    ChangeState(States::FreeResult);
    return;
  }
  ChangeState(States::Ready);
  tessarine::play("se_reelwin");
  root().normalWin->place(gate.counterInFreeGames);
  root().uiInformation->FreeWin(info.FreeGamesTotalPayout, "se_wincount");
  root().normalWin->ShowWin(root().WinTotalPayout, {this, [this] { ChangeState(States::FreeResult); }},
                            {root().uiInformation.get(), &UIInformation::SkipFreeWin}, {}, 1.6f, 15);
}

void GateReelMachine::presentNothing() {
  if (!isFreeSpin()) {
    KitReelMachine::presentNothing();
    return;
  }
  if (root().IsWin()) ChangeAllSymbolState(Symbol::States::Off);
  reelSetInfo->IsDoneSpin = true;
  ChangeState(States::Waiting);
}

// ---- while something may come ----

void GateReelMachine::CheckReelLineEffect(int reelIndex) {
  if (slotInfo().IsPressedStopButton) return;
  const ReelSetInfo& info = *reelSetInfo;
  const bool holdsSpecial = info.arrSpecialSymbol.at(static_cast<std::size_t>(reelIndex));
  if (holdsSpecial && info.HasFreeGameSymbol) {
    freeSymbolLands(reelIndex);
  } else if (holdsSpecial) {
    jackpotSymbolLands(reelIndex);
  } else if (info.SpecialSymbolCount > 0) {
    otherSymbolLands(reelIndex);
  }
}

void GateReelMachine::freeSymbolLands(int reel) {
  const int count = ++reelSetInfo->SpecialSymbolCount;
  const bool mayCome = freeGamesMayCome(reel, count), hasCome = IsLastReel(reel) && count >= 3;
  if (reel <= 2 && count == 1) startTeasing(Sign::FreeSymbol);
  if (!mayCome && !hasCome) return;
  playLineSound(reel);
  root().freeGames->torchEffect->Show(count);
  light(reel, Frame::Freegame);
  if (mayCome) {
    teaseNext(reel);
  } else {
    endTeasing();
  }
}

void GateReelMachine::jackpotSymbolLands(int reel) {
  const int count = ++reelSetInfo->SpecialSymbolCount;
  const bool mayCome = jackpotMayCome(reel, count);
  if (reel == 0) startTeasing(Sign::JackpotSymbol);
  if (!mayCome && count < 5) return;
  playLineSound(reel);
  light(reel, Frame::Jackpot);
  if (mayCome) {
    teaseNext(reel);
  } else {
    endTeasing();
  }
}

void GateReelMachine::otherSymbolLands(int reel) {
  const int count = reelSetInfo->SpecialSymbolCount;
  Reel& landed = *reels.at(static_cast<std::size_t>(reel));
  if (landed.isSpinDelay) {
    landed.isSpinDelay = false;
    if (!arrReelLineEffect.empty()) arrReelLineEffect[static_cast<std::size_t>(reel)]->Hide(Frame::Rainbow);
  }
  const bool isFree = reelSetInfo->HasFreeGameSymbol;
  if (isFree && freeGamesMayCome(reel, count)) {
    teaseNext(reel);
  } else if (!isFree || (reel == 3 && count <= 1) || (IsLastReel(reel) && count <= 2)) {
    endTeasing();
    clearFrames();
    if (isFree) root().freeGames->torchEffect->HideAll();
  } else if (IsLastReel(reel)) {
    endTeasing();
  }
}

void GateReelMachine::startTeasing(Sign sign) {
  SoundManager::Instance().Play("se_rainbow.mp3", 0.7f, false);
  isPlayRainbowSound = true;
  root().neonsignEffect->Show(sign);
}

void GateReelMachine::teaseNext(int reel) {
  light(reel + 1, Frame::Rainbow);
  reels.at(static_cast<std::size_t>(reel) + 1)->isSpinDelay = true;
}

void GateReelMachine::endTeasing() {
  SoundManager::Instance().Stop("se_rainbow");
  isPlayRainbowSound = false;
  root().neonsignEffect->Show(Sign::None);
}

void GateReelMachine::light(int reel, Frame frame) {
  if (!arrReelLineEffect.empty()) arrReelLineEffect.at(static_cast<std::size_t>(reel))->Show(frame);
}

void GateReelMachine::clearFrames() {
  for (const auto& frame : arrReelLineEffect) frame->HideAll();
}

void GateReelMachine::playLineSound(int reel) {
  tessarine::play(fmt::format("se_line{:02}", reel + 1));
}

void GateReelMachine::SetForcedStopReels() {
  const SlotInfo& info = slotInfo();
  clearFrames();
  if (info.IsWinFreeGames || info.IsWinJackpot) {
    for (int reel = 0; reel < reelCols; ++reel) {
      if (reelSetInfo->arrSpecialSymbol[static_cast<std::size_t>(reel)])
        light(reel, info.IsWinFreeGames ? Frame::Freegame : Frame::Jackpot);
    }
  }
  KitReelMachine::SetForcedStopReels();
  if (isPlayRainbowSound) endTeasing();
}

static const engine::Class<GateReelMachine, KitReelMachine> declared("GateReelMachine", [](auto& c) {
  c.field("arrReelLineEffect", &GateReelMachine::arrReelLineEffect);
  c.field("arrGoLineBack", &GateReelMachine::arrGoLineBack);
  c.field("FreeGameReelMachineIndex", &GateReelMachine::FreeGameReelMachineIndex);
});

}  // namespace tessarine
