#include "slot/kit/ClassicReelMachine.h"

#include <algorithm>

#include "engine/Class.h"

#include "foundation/SoundManager.h"
#include "slot/SlotInfo.h"
#include "slot/UIInformation.h"
#include "slot/kit/KitReel.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {

void ClassicReelMachine::Init(Slot& slot, int index, int payLines) {
  KitReelMachine::Init(slot, index, payLines);
  slotInfo().IsClassicSlot = true;
  WinReelLine.assign(static_cast<std::size_t>(reelCols), false);
}

int ClassicReelMachine::highestSymbol() const {
  return machine().round.normalSymbols - 1;
}

// ---- a spin ----

void ClassicReelMachine::Spin() {
  slotInfo().WinTotalPayout2 = 0;
  SymbolLineEffect = false;
  SpecialSoundIndex = 0;
  std::fill(WinReelLine.begin(), WinReelLine.end(), false);
  reelSpinSoundIndex = reelSpinSoundIndex % 3 + 1;
  SoundManager::Instance().Stop("se_reelwin");
  KitReelMachine::Spin();
}

std::string ClassicReelMachine::spinSound() const {
  return fmt::format("se_reelspin{}.mp3", reelSpinSoundIndex);
}

float ClassicReelMachine::nextWait(int reel) {
  const auto order = stopOrder();
  const bool isBeforeLast = order.size() > 1 && order[order.size() - 2]->index == reel;
  return SymbolLineEffect && isBeforeLast ? data.teaser.seconds.value_or(spinDelay) : stopDuration;
}

void ClassicReelMachine::reelFalls(KitReel& reel) {
  if (reel.isForcedStopReel || (isForcedStopReels && !isLast(reel))) return;
  const bool isSpecial = !isForcedStopReels && soundsSpecial(reel.index);
  SoundManager::Instance().Play(isSpecial ? "se_specialstop" : "se_reelstop", false);
}

void ClassicReelMachine::reelLands(KitReel& reel) {
  if (isLast(reel)) SoundManager::Instance().Stop(spinSound());
}

void ClassicReelMachine::SetForcedStopReels() {
  KitReelMachine::SetForcedStopReels();
  stopRainbow();
}

void ClassicReelMachine::CheckReelLineEffect(int reel) {
  if (wasStopped() || !SymbolLineEffect || reel == 0) return;
  if (reel == reelCols - 1) {
    ChangeAllSymbolState(Symbol::States::Base);
    stopRainbow();
    return;
  }
  machine().ticker().GoodLuck();
  SoundManager::Instance().Play("se_rainbow.mp3", false);
  SoundManager::Instance().Stop(spinSound());
  isPlayRainbowSound = true;
}

void ClassicReelMachine::stopRainbow() {
  if (isPlayRainbowSound) SoundManager::Instance().Stop("se_rainbow");
  isPlayRainbowSound = false;
}

// ---- the answer ----

void ClassicReelMachine::decide() {
  SymbolLineEffect = raisesHope();
  SpecialSoundIndex = 0;
  while (SpecialSoundIndex < reelCols && fits(middle(0), middle(SpecialSoundIndex))) ++SpecialSoundIndex;
  KitReelMachine::decide();
}

void ClassicReelMachine::CheckWinLine() {
  std::fill(WinReelLine.begin(), WinReelLine.end(), true);
}

bool ClassicReelMachine::isBigWin() const {
  return SpinInfo::GetSpinWinType() > WinType::Win;
}

// ---- the result ----

void ClassicReelMachine::present() {
  stopRainbow();
  KitReelMachine::present();
}

void ClassicReelMachine::lightJackpot() {
  if (data.jackpot.symbol == ReelSetData::Special::none) {
    ShowAllWinLineAndSymbol();
  } else {
    KitReelMachine::lightJackpot();
  }
}

void ClassicReelMachine::showLine() {
  if (!reelSetInfo->winLineList.empty()) {
    KitReelMachine::showLine();
    return;
  }
  ShowWinSymbol(Symbol::States::Win);
  ChangeState(data.states.ready);
}

void ClassicReelMachine::ShowWinSymbol(Symbol::States state) {
  for (int reel = 0; reel < reelCols; ++reel) {
    if (WinReelLine[static_cast<std::size_t>(reel)]) cellAt(1, reel)->ChangeState(state);
  }
}

void ClassicReelMachine::ShowAllWinLineAndSymbol() {
  ShowWinSymbol(Symbol::States::Win);
  KitReelMachine::ShowAllWinLineAndSymbol();
}

static const engine::Class<ClassicReelMachine, KitReelMachine> declared("ClassicReelMachine");

}  // namespace tessarine
