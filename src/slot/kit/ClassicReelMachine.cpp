#include "slot/kit/ClassicReelMachine.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "shell/Tween.h"
#include "slot/PayTable.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIButton.h"
#include "slot/UIInformation.h"
#include "slot/kit/KitReel.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {

using engine::Random;

void ClassicReelMachine::Init(Slot& slot, int index, int payLines) {
  ReelMachine::Init(slot, index, payLines);
  PayTable::SetCurrentSlotIndex(myInfo().SlotIndex);
  spinInfoIndex = index;
  slotInfo().IsClassicSlot = true;
  WinReelLine.assign(reels.size(), false);
  keepWindow();
  ChangeState(data.states.ready);
}

int ClassicReelMachine::highestSymbol() const {
  return *Slot::normalSymbolCount - 2;  // the wild counts as one
}

void ClassicReelMachine::play() {
  if (GetState() != classic.winJackpot) {
    KitReelMachine::play();
  } else if (WaitForSeconds(classic.jackpot)) {
    ChangeState(data.states.ready);
    machine().ChangeState(machine().round.states.jackpot);
  }
}

// ---- strips: a blank at every odd place ----

void ClassicReelMachine::RandomReelSymbols(int) {
  const int normal = *Slot::normalSymbolCount;
  for (int reel = 0; reel < reelCols; ++reel) {
    const int special = Random::below(100) < 30 ? Random::below(reelStripsLength) : -1;
    for (int position = 0; position < reelStripsLength; ++position) {
      const int client = position == special ? normal : Random::below(normal);
      reelStrips(reel, position) =
          position % 2 == 1 ? int(SymbolType::Blank) : Slot::GetServerSymbolIndex(client);
    }
  }
}

// The result must fit between what stands there already.
void ClassicReelMachine::placeResult(Reel& reel) {
  if (CheckReelStripsOrder(reel.index, reel.stopIndex + reelRows)) return;
  reel.stopIndex += reel.stopIndex >= 2 ? -1 : 1;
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

void ClassicReelMachine::reelSpins(KitReel& reel) {
  if (IsLastReel(reel.index)) SoundManager::Instance().Play(spinSound(), false);
}

float ClassicReelMachine::nextWait(int reel) {
  return SymbolLineEffect && reel == 1 ? 4 : stopDuration;
}

void ClassicReelMachine::reelFalls(KitReel& reel) {
  if (isForcedStopReels && !IsLastReel(reel.index)) return;
  const bool isSpecial = !isForcedStopReels && reel.index < SpecialSoundIndex;
  SoundManager::Instance().Play(isSpecial ? "se_specialstop" : "se_reelstop", false);
}

void ClassicReelMachine::reelLands(KitReel& reel) {
  if (IsLastReel(reel.index)) SoundManager::Instance().Stop(spinSound());
}

void ClassicReelMachine::SetForcedStopReels() {
  KitReelMachine::SetForcedStopReels();
  SoundManager::Instance().Stop(spinSound());
  stopRainbow();
}

void ClassicReelMachine::stopRainbow() {
  if (isPlayRainbowSound) SoundManager::Instance().Stop("se_rainbow");
  isPlayRainbowSound = false;
}

// ---- the answer ----

void ClassicReelMachine::decide() {
  if (IsWin()) CheckWinLine();
  SymbolLineEffect = isPromising(middle(0), middle(1));

  // The special sounds go on as long as premium symbols follow one another; after one with a value of its
  // own only others of that kind count.
  const auto hasValue = [](int symbol) { return symbol > 40; };
  SpecialSoundIndex = 0;
  while (SpecialSoundIndex < reelCols && isPremium(middle(SpecialSoundIndex)) &&
         (!hasValue(middle(0)) || hasValue(middle(SpecialSoundIndex)))) {
    ++SpecialSoundIndex;
  }

  const SpinInfo& result = spinInfo();
  SlotInfo& info = slotInfo();
  const double multiple = result.Dividend3 > 0 ? result.Dividend3 : static_cast<double>(result.Dividend);
  info.WinTotalPayout2 = multiple * static_cast<double>(info.Bet);
  info.WinTotalPayout = static_cast<std::uint64_t>(info.WinTotalPayout2);
  info.IsGreaterThanWin = IsWin() && SpinInfo::GetSpinWinType() > WinType::Win;
}

void ClassicReelMachine::CheckWinLine() {
  std::fill(WinReelLine.begin(), WinReelLine.end(), true);
}

bool ClassicReelMachine::IsWin() const {
  return KitReelMachine::IsWin() || spinInfo().Dividend3 > 0;
}

// ---- the result ----

void ClassicReelMachine::present() {
  stopRainbow();
  KitReelMachine::present();
}

void ClassicReelMachine::presentJackpot() {
  SoundManager::Instance().Play("me_congratulation.mp3", false);
  lightWin(true);
  machine().uiInformation->Jackpot();
  ShowAllWinLineAndSymbol();
  ChangeState(classic.winJackpot);
}

void ClassicReelMachine::presentLines() {
  const bool isBig = slotInfo().IsGreaterThanWin;
  lightLines();
  lightWin(isBig);
  AddTween(object(), TweenDelay(0.3f).EndEvent({this, [this, isBig] {
                                                  if (isBig) {
                                                    ChangeState(data.states.win);
                                                    return;
                                                  }
                                                  countWin();
                                                  AddTween(object(),
                                                           TweenDelay(0.2f).EndEvent(
                                                               {this, [this] {
                                                                  machine().uiButton->ChangeState(
                                                                      slotInfo().IsAutoPlay
                                                                          ? UIButton::State::EnableAuto
                                                                          : UIButton::State::EnableSpin);
                                                                }}));
                                                }}));
}

void ClassicReelMachine::goOn(Ready) {
  ChangeState(data.states.ready);
  if (slotInfo().IsAutoPlay) machine().ChangeState(machine().round.states.autoPlay);
}

void ClassicReelMachine::showLine() {
  ShowWinSymbol(Symbol::States::Win);
  ChangeState(data.states.ready);
}

void ClassicReelMachine::ShowWinSymbol(Symbol::States state) {
  for (const auto& reel : reels) {
    if (WinReelLine[static_cast<std::size_t>(reel->index)]) reel->GetStopSymbol(1)->ChangeState(state);
  }
}

void ClassicReelMachine::ShowAllWinLineAndSymbol() {
  ShowWinSymbol(Symbol::States::Win);
  for (const auto& reel : reels) {
    for (int row = 0; row < reelRows; ++row) {
      const auto cell = reel->GetStopSymbol(row);
      if (!cell->IsWinSymbol()) cell->ChangeState(Symbol::States::Off);
    }
  }
}

static const engine::Class<ClassicReelMachine, KitReelMachine> declared("ClassicReelMachine");

}  // namespace tessarine
