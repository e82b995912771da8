/*
 * Plays one reel set in two roles: the main set of the base game or a side set of the free games.
 * Many overrides ask isFreeSpin() or reelSetIndex and then either hand over to KitReelMachine or
 * take the shorter path of a side set. While reels land, CheckReelLineEffect counts special
 * symbols in reelSetInfo and drives frames, torches and signs. After that a present method starts
 * a win state, and play() carries it on until the root machine gets its next state.
 */
#include "machines/gate/GateReelMachine.h"

#include <algorithm>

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

// The side sets count in the main set's counter. The first of them shares the first result with it.
void GateReelMachine::Init(Slot& slot, int index, int payLines) {
  if (index > 0) normalWin = static_cast<GateSlot&>(slot).reelMachine->normalWin;
  KitReelMachine::Init(slot, index, payLines);
  // Sets 0 and 1 both read result 0, set 2 reads result 1 and set 3 reads result 2.
  spinInfoIndex = std::max(0, index - 1);
  for (const auto& frame : arrReelLineEffect) frame->setActive(true);
}

void GateReelMachine::drawLines() {
  if (reelSetIndex == 0) KitReelMachine::drawLines();
}

void GateReelMachine::CreatePayLines() {
  // GateSlot calls this at each start of the free games; an existing pool turns later calls into
  // nothing.
  if (!payLinesPool) drawPayLines(gate.sideLines);
}

// ---- states ----

void GateReelMachine::play() {
  switch (GetState().as<States>()) {
    case States::End:
      ChangeState(isFreeSpin() ? States::Waiting : States::Result);
      break;
    case States::WinJackpot:
      if (!WaitForSeconds(1)) break;
      machine().ticker().Jackpot();
      ChangeWinSymbol(Symbol::States::Win);
      ChangeState(States::WinJackpotEnd);
      break;
    case States::WinJackpotEnd:
      if (!WaitForSeconds(1)) break;
      clearFrames();
      ChangeState(States::Ready);
      machine().ChangeState(GateSlot::States::Jackpot);
      break;
    case States::WinFree:
      if (!WaitForSeconds(1)) break;
      // The flag is spent here; the step a second later goes by specialSymbolCount instead.
      slotInfo().IsWinFreeGames = false;
      ChangeWinSymbol(Symbol::States::Win);
      ChangeState(States::WinFreeEnd);
      break;
    case States::WinFreeEnd:
      if (WaitForSeconds(1)) announceFreeGames();
      break;
    case States::FreeResult:
      if (WaitForSeconds(1)) seen(Ready::WinCounted);
      break;
    default:
      KitReelMachine::play();
  }
}

void GateReelMachine::announceFreeGames() {
  using Gate = GateFreeGames::State;
  // Three symbols give beams[0], four beams[1] and five beams[2]. The check keeps the index inside
  // the array; with another count no beam is shown, but the root still goes on to the free games.
  if (specialSymbolCount >= 3 && specialSymbolCount <= 5) {
    constexpr Gate beams[] = {Gate::One, Gate::Two, Gate::Three};
    machine().freeGames->Show(beams[specialSymbolCount - 3]);
  }
  playMusic({"bgm_bonus.mp3", 0.6f});
  ChangeState(States::Ready);
  machine().ChangeState(GateSlot::States::FreeGames);
}

// ---- a spin ----

void GateReelMachine::Spin() {
  clearFrames();
  if (isFreeSpin()) {
    for (const auto& back : arrGoLineBack) back->setActive(true);
  }
  KitReelMachine::Spin();
}

// Of a side set only the outer reels.
std::vector<KitReel*> GateReelMachine::stopOrder() const {
  const auto order = KitReelMachine::stopOrder();
  return isFreeSpin() ? std::vector<KitReel*>{order.front(), order.back()} : order;
}

void GateReelMachine::reelSpins(KitReel& reel) {
  if (reelSetIndex == 0) KitReelMachine::reelSpins(reel);  // the big reel sounds for the side sets
}

float GateReelMachine::nextWait(int reel) {
  return isFreeSpin() ? stopDuration : KitReelMachine::nextWait(reel);
}

void GateReelMachine::reelLands(KitReel& reel) {
  if (reelSetIndex == 0) {
    KitReelMachine::reelLands(reel);
    return;
  }
  const bool isLast = IsLastReel(reel.index);
  ShowReelBackground(reel.index);
  // Sets 1 and 2 leave the spin sound running; it ends with the last reel of set 3.
  if (isLast && reelSetIndex == 3) stopSound("se_reelspin");
  if (reel.index == 0) playSound("se_freeline1");
  if (isLast) playSound("se_freeline2");
}

void GateReelMachine::ShowReelBackground(int reelIndex) {
  // This hides the backs in spite of its name; a set with fewer than two has none to hide.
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
  playSound("se_freewin");
  machine().freeGames->torchEffect->Show(specialSymbolCount);
  machine().neonsignEffect->Show(Sign::FreeSymbolWin);
  machine().freeGamesWon();
  ShowWinSymbol(SymbolType::Free);
  ChangeState(States::WinFree);
}

void GateReelMachine::presentJackpot() {
  playSound("se_bonuswin");
  machine().showSign(RoundData::Moment::BigWin);
  machine().ticker().Jackpot();
  ShowWinSymbol(SymbolType::Jackpot);
  ChangeState(States::WinJackpot);
}

// Of the side sets the last one that has won counts what all three have.
void GateReelMachine::presentLines() {
  // A side set that is not the last winner shows its lines without a count and rests in
  // FreeResult. The last winner moves the shared counter to its place in the free games and counts
  // the sum of the side sets, as counted() returns WinTotalPayout.
  if (isFreeSpin() && machine().lastWinner() != this) {
    ShowAllWinLineAndSymbol();
    ChangeState(States::FreeResult);
    return;
  }
  if (isFreeSpin()) normalWin->place(gate.counterInFreeGames);
  KitReelMachine::presentLines();
}

void GateReelMachine::winCounted() {
  if (isFreeSpin()) {
    ChangeState(States::FreeResult);
  } else {
    KitReelMachine::winCounted();
  }
}

void GateReelMachine::presentNothing() {
  if (isFreeSpin() && machine().lastWinner()) ChangeAllSymbolState(Symbol::States::Off);
  KitReelMachine::presentNothing();
}

// ---- while something may come ----

void GateReelMachine::CheckReelLineEffect(int reelIndex) {
  if (wasStopped()) return;
  const ReelSetInfo& info = *reelSetInfo;
  // HasFreeGameSymbol decides for the whole set whether a special symbol counts towards free games
  // or the jackpot. Other symbols matter only after a special one has landed, because before that
  // nothing is being teased.
  const bool holdsSpecial = info.arrSpecialSymbol.at(reelIndex);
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
  const bool mayCome = scatterMayCome(reel, count), hasCome = IsLastReel(reel) && count >= 3;
  // With five reels, reel 2 is the last place for a first symbol that can still lead to three: on
  // reels 2, 3 and 4.
  if (reel <= 2 && count == 1) startTeasing(Sign::FreeSymbol);
  if (!mayCome && !hasCome) return;
  playLineSound(reel);
  machine().freeGames->torchEffect->Show(count);
  showFrame(reel, Frame::Freegame);
  if (mayCome) {
    teaseNext(reel);
  } else {
    endTeasing();
  }
}

void GateReelMachine::jackpotSymbolLands(int reel) {
  const int count = ++reelSetInfo->SpecialSymbolCount;
  const bool mayCome = jackpotMayCome(reel, count);
  // The jackpot takes five symbols, so teasing starts with reel 0 or not at all.
  if (reel == 0) startTeasing(Sign::JackpotSymbol);
  if (!mayCome && count < 5) return;
  playLineSound(reel);
  showFrame(reel, Frame::Jackpot);
  if (mayCome) {
    teaseNext(reel);
  } else {
    endTeasing();
  }
}

void GateReelMachine::otherSymbolLands(int reel) {
  const int count = reelSetInfo->SpecialSymbolCount;
  Reel& landed = *reels.at(reel);
  // isSpinDelay marks a reel that teaseNext has made wait; having landed without the symbol, it
  // loses its rainbow frame.
  if (landed.isSpinDelay) {
    landed.isSpinDelay = false;
    if (!arrReelLineEffect.empty()) arrReelLineEffect[reel]->Hide(Frame::Rainbow);
  }
  const bool isFree = reelSetInfo->HasFreeGameSymbol;
  // One miss ends the hope for a jackpot. For free games, one symbol after reel 3 can become two
  // at best, and two after the last reel are too few, so frames and torches go out. With three or
  // more on the last reel just the teasing ends, and the frames stay for the win.
  if (isFree && scatterMayCome(reel, count)) {
    teaseNext(reel);
  } else if (!isFree || (reel == 3 && count <= 1) || (IsLastReel(reel) && count <= 2)) {
    endTeasing();
    clearFrames();
    if (isFree) machine().freeGames->torchEffect->HideAll();
  } else if (IsLastReel(reel)) {
    endTeasing();
  }
}

void GateReelMachine::startTeasing(Sign sign) {
  startRainbow(0.7f);
  machine().neonsignEffect->Show(sign);
}

void GateReelMachine::teaseNext(int reel) {
  // The reel passed in must not be the last one, since its right neighbour is framed and delayed.
  showFrame(reel + 1, Frame::Rainbow);
  reels.at(reel + 1)->isSpinDelay = true;
}

void GateReelMachine::endTeasing() {
  endRainbow();
  machine().neonsignEffect->Show(Sign::None);
}

void GateReelMachine::playLineSound(int reel) {
  playSound(fmt::format("se_line{:02}", reel + 1));
}

void GateReelMachine::SetForcedStopReels() {
  const SlotInfo& info = slotInfo();
  clearFrames();
  // After a forced stop CheckReelLineEffect returns at once, so the frames of a win are set here
  // in one go from the result.
  if (info.IsWinFreeGames || info.IsWinJackpot) {
    for (int reel = 0; reel < reelCols; ++reel) {
      if (reelSetInfo->arrSpecialSymbol[reel])
        showFrame(reel, info.IsWinFreeGames ? Frame::Freegame : Frame::Jackpot);
    }
  }
  KitReelMachine::SetForcedStopReels();
  if (isPlayRainbowSound) endTeasing();
}

static const engine::Class<GateReelMachine, KitReelMachine> declared("GateReelMachine", [](auto& c) {
  c.field("arrGoLineBack", &GateReelMachine::arrGoLineBack);
  c.field("FreeGameReelMachineIndex", &GateReelMachine::FreeGameReelMachineIndex);
});

}  // namespace tessarine
