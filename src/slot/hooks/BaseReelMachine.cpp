/*
 * Carries a spin from its start to the landing of each reel. Spin clears the last round, sets the
 * reels turning and gives the first one its least turning time; OnResponseSuccess then hands each
 * reel its column of the answer and counts the special symbols in it. After that the landings
 * drive the sequence: ReelStop judges what may still come, tells the next reel how long to wait,
 * and goes on to Result after the last. The count of special symbols landed so far is kept in
 * reelSetInfo between these calls, so ReelStop has to come once for each reel, in the order of
 * their indices.
 */
#include "slot/hooks/BaseReelMachine.h"

#include <utility>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/SoundManager.h"
#include "foundation/info_game.h"
#include "shell/GUIManager.h"
#include "shell/Tween.h"
#include "slot/ModeSlot.h"
#include "slot/PayLinesPool.h"
#include "slot/PayTable.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIButton.h"
#include "slot/UIInformation.h"
#include "slot/UINormalWin.h"
#include "slot/UINumber.h"
#include "slot/UISingleJackpot.h"
#include "slot/hooks/BaseNeonsignEffect.h"
#include "slot/hooks/BaseReel.h"
#include "slot/hooks/BaseSlot.h"

namespace tessarine {

using engine::Random;
using Sign = BaseNeonsignEffect::State;

// The cast is unchecked: the slot that owns this reel set has to be a BaseSlot.
BaseSlot& BaseReelMachine::machine() const {
  return static_cast<BaseSlot&>(*slot);
}

BaseReel& BaseReelMachine::reel(int index) const {
  return static_cast<BaseReel&>(*reels.at(index));
}

void BaseReelMachine::showSign(StateValue state) {
  machine().neonsignEffect->Show(state);
}

// ---- reels and cells ----

void BaseReelMachine::Init(Slot& slot, int index, int payLines) {
  const auto& root = static_cast<const BaseSlot&>(slot);
  // The overrides below compute from reelRows and reelCols, so both are set before the base class
  // gets control.
  reelRows = root.reelRows;
  reelCols = root.reelSets;
  symbolSize = root.symbolSize;
  spacing = root.spacing;
  ReelMachine::Init(slot, index, payLines);
  PayTable::SetPayTable(myInfo().SlotIndex, reelRows, reelCols, payLines);
  CreatePayLinesPool(0.5f, 2.5f, 0.05f);
  const auto& opens = info_game::is_jackpot_rush ? root.data.opensInRush : root.data.opens;
  if (opens.empty()) {
    keepWindow();
  } else {
    openWith(opens);
  }
  normalWin = ProcUtil::GetLobbyObject("NormalWin")->copy(&slot.object())->get<UINormalWin>();
  normalWin->Init(root.data.counterPlace, {0.85f, 0.85f, 0.85f}, &slot.object());
}

// Four rows lie half a cell low.
void BaseReelMachine::SetStartPosition() {
  ReelMachine::SetStartPosition();
  // The division drops the remainder: 3 rows give 1 + 1 = 2 cell pitches, 4 rows give 2 + 1 = 3.
  startPosition.y = static_cast<float>(reelRows / 2 + 1) * cellPitch();
}

void BaseReelMachine::CreateReelDataArray() {
  // One cell below the window and one above it, so that a symbol can slide in while another
  // leaves. With 3 rows the cells are 0 to 4, and 1 to 3 lie in the window.
  reelStripsLength = reelRows + 2;
  ReelMachine::CreateReelDataArray();
}

// The first cells: each reel shows, or hides, one special symbol.
void BaseReelMachine::RandomReelSymbols(int) {
  const int normal = machine().round.normalSymbols, all = static_cast<int>(Slot::dicSymbolMapping->size());
  for (int reel = 0; reel < reelCols; ++reel) {
    // Drawn from all cells, also the two outside the window: with 3 rows, 2 of the 5 places hide
    // the special symbol.
    const int special = Random::below(reelStripsLength);
    for (int cell = 0; cell < reelStripsLength; ++cell) {
      reelStrips(reel, cell) =
          Slot::GetServerSymbolIndex(cell == special ? Random::range(normal, all) : Random::below(normal));
    }
  }
}

ReelMachine::Column BaseReelMachine::columnOf(Reel& reel) const {
  return {&reel.object(), 0};
}

// ---- a spin ----

void BaseReelMachine::Spin() {
  SlotInfo& info = slotInfo();
  playSound("se_reelstart");
  SoundManager::Instance().Play("se_reelspin", true);
  machine().ticker().CheckPressSpinToPlay(false, 1.5f);
  reelSetInfo->PreSpecialSymbolCount = 0;
  isForcedStopReels = false;
  // Kept for the whole round: coinsWon multiplies by this copy, so a bet changed meanwhile doesn't
  // alter the win.
  tempBet = info.Bet;
  // The line show loops over winLineList until it is stopped, so it has to end before the list is
  // cleared.
  stop(lines_);
  PaylineReset();
  reelSetInfo->winLineList.clear();
  for (const auto& reel : reels) reel->ChangeAllSymbolState(Symbol::States::Base);
  StartSpin();
  const bool isFree = info.IsRemainFreeGames();
  // The first reel alone gets its delay here; each other one gets it from ReelStop when the reel
  // before it has landed.
  reel(0).SetStop(isFree ? FreegameStopDelay : NormalStopDelay);
  if (!isFree) {
    showSign(Sign::None);
    machine().ticker().GoodLuck();
    // During free games the total is left alone, so that their wins add up from spin to spin.
    info.WinTotalPayout = 0;
  }
  machine().OnSlotSpinStart();
}

void BaseReelMachine::OnResponseSuccess() {
  readWindow();
  layWindow();
  for (int i = 0; i < reelCols; ++i) {
    std::vector<int> column;
    // The answer's rows run from the top down, a reel takes its symbols from the bottom row up:
    // with 3 rows they are read as 2, 1, 0.
    for (int row = reelRows - 1; row >= 0; --row) column.push_back(serverReelStrips(row, i));
    reel(i).SetStopArray(std::move(column));
  }
  SlotInfo& info = slotInfo();
  if (!info.IsAutoPlay && !info.IsRemainFreeGames()) machine().uiButton->ChangeState(UIButton::State::Spin);
  currentSpecialSymbolCount = PayTable::CheckAllSpecialSymbol(window, *reelSetInfo, SymbolType::Free,
                                                              SymbolType::Bonus, SymbolType::Jackpot);
  machine().meters.at(0)->Show(info.GetTotalJackpot(0), false);
  machine().OnResponseSuccess();
  // ReelStop holds no reel back while this flag is set. Cleared here, it has that effect on this
  // round only if it is set after the answer.
  info.IsPressedStopButton = false;
}

// All reels land together, as soon as the answer is in.
void BaseReelMachine::SetForcedStopReels() {
  // A second call in the same spin, or one without a spin, changes nothing.
  if (isForcedStopReels || !slotInfo().IsSpin) return;
  isForcedStopReels = true;
  isPlayStopSound = false;
  endRainbow();
  ChangeAllSymbolState(Symbol::States::Base);
  for (int i = 0; i < reelCols; ++i) {
    reel(i).SetStop(0);
    reel(i).OnReelForcedStop();
  }
  stopSound("se_reelspin");
}

// Stops the reels and their sound, no more; the flags that let the next spin start are set by
// BaseSlot::failReels.
void BaseReelMachine::fail() {
  for (int i = 0; i < reelCols; ++i) reel(i).standStill();
  stopSound("se_reelspin");
}

// ---- what may still come ----

std::string BaseReelMachine::soundOf(const char* name, int reel) const {
  // Reels count from 0, the sounds from 1: reel 0 plays "se_reelstop1" if each has its own.
  return IsSeperateLineSound ? fmt::format("{}{}", name, reel + 1) : name;
}

// A plain stop sounds for each reel, unless they were stopped together: exchange then returns
// false for the first one and true for the others, which leaves one sound.
void BaseReelMachine::PlayStopSound(int reel, bool isSpecial) {
  if (isSpecial) {
    playSound(soundOf("se_specialstop", reel));
    startRainbow();
  } else if (!isForcedStopReels || !std::exchange(isPlayStopSound, true)) {
    playSound(soundOf("se_reelstop", reel));
  }
}

void BaseReelMachine::ReelStop(int reelIndex) {
  Debug::LogFormat("ReelStop {}", reelIndex);
  PlayStopSound(reelIndex, false);
  const ReelSetInfo& info = *reelSetInfo;
  const bool raisesHope = !slotInfo().IsPressedStopButton && !slotInfo().IsRemainFreeGames();
  // The two functions asked here also count the symbol and change the show, so neither may be
  // called twice for one landing. The last reel is asked too, before Result, because that call
  // ends a hope that wasn't fulfilled.
  const bool mayCome = !raisesHope                                         ? false
                       : info.HasFreeGameSymbol || info.HasBonusGameSymbol ? awaitsScatter(reelIndex)
                       : info.HasJackpotSymbol                             ? awaitsJackpot(reelIndex)
                                                                           : false;
  if (reelIndex == lastReelIndex) {
    Result();
    return;
  }
  BaseReel& next = reel(reelIndex + 1);
  // Written for false as well, so that no mark from an earlier spin stays on the reel.
  next.IsSpecialReady = mayCome;
  next.SetStop(mayCome ? StopR2RDelaySpecial : StopR2RDelay);
}

// Free or bonus symbols, on any reels. After the third bonus symbol no other matters.
bool BaseReelMachine::awaitsScatter(int reelIndex) {
  const int beforeLast = lastReelIndex - 1;
  const bool hasCome = reelSetInfo->arrSpecialSymbol.at(reelIndex);
  int& count = reelSetInfo->PreSpecialSymbolCount;
  if (hasCome) ++count;
  // Three reels with a symbol are needed. With five reels, a count of 1 after reel 3 can reach 2
  // at most, and a count of 2 after reel 4 is final.
  const bool isTooLate = (reelIndex == beforeLast && count < 2) || (reelIndex == lastReelIndex && count < 3);
  const bool isEnough = reelSetInfo->HasBonusGameSymbol && count == 3 && reelIndex < lastReelIndex;
  const bool mayCome = count > 0 && !isTooLate && !isEnough;
  if (count > 0) {
    BaseReel& landed = reel(reelIndex);
    // The first symbol also sets the reels before it to Off, since they landed when there was
    // nothing to wait for. If it comes on one of the last two reels it is too late, and none is
    // set.
    if (!hasCome || count > 1) {
      landed.SpecialSymbolStop(Symbol::States::Off);
    } else if (reelIndex < beforeLast) {
      for (int i = 0; i <= reelIndex; ++i) reel(i).SpecialSymbolStop(Symbol::States::Off);
    }
    if (mayCome && reelIndex < lastReelIndex) reel(reelIndex + 1).OnReelSpecialReady();
    if (hasCome) {
      landed.OnReelSpecial();
      showSign(Sign::FreeSymbol);
      PlayStopSound(reelIndex, mayCome);
    } else {
      landed.OnReelOffSpecial();
    }
  }
  // Comes last, because it takes back the sign, the reel effects and the Off states set above.
  if (isTooLate) endHope(reelIndex);
  return mayCome;
}

// Jackpot symbols count on the first reels, without a gap.
bool BaseReelMachine::awaitsJackpot(int reelIndex) {
  int& count = reelSetInfo->PreSpecialSymbolCount;
  // The count is also the index of the reel that may continue the row: after reels 0 and 1 it is
  // 2. If reel 2 has none it stays 2, so reel 3 is refused even with a symbol.
  if (!reelSetInfo->arrSpecialSymbol.at(reelIndex) || reelIndex > count) {
    if (count > 0) endHope(reelIndex);
    return false;
  }
  ++count;
  reel(reelIndex).SpecialSymbolStop(Symbol::States::Off);
  if (reelIndex < lastReelIndex) reel(reelIndex + 1).OnReelSpecialReady();
  reel(reelIndex).OnReelSpecial();
  showSign(Sign::JackpotSymbol);
  PlayStopSound(reelIndex, true);
  return true;
}

// All reels are told, since the next one may already have been made ready; the cells are reset
// only up to the reel that landed.
void BaseReelMachine::endHope(int reelIndex) {
  for (int i = 0; i < reelCols; ++i) reel(i).OnReelOffSpecial();
  for (int i = 0; i <= reelIndex; ++i) reel(i).SpecialSymbolStop(Symbol::States::Base);
  stopSound(soundOf("se_specialstop", reelIndex));
  endRainbow();
  showSign(Sign::None);
}

static const engine::Class<BaseReelMachine, ReelMachine> declared("BaseReelMachine", [](auto& c) {
  c.field("NormalStopDelay", &BaseReelMachine::NormalStopDelay);
  c.field("FreegameStopDelay", &BaseReelMachine::FreegameStopDelay);
  c.field("StopR2RDelay", &BaseReelMachine::StopR2RDelay);
  c.field("StopR2RDelaySpecial", &BaseReelMachine::StopR2RDelaySpecial);
  c.field("IsSeperateLineSound", &BaseReelMachine::IsSeperateLineSound);
});

}  // namespace tessarine
