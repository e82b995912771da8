#include "slot/kit/KitReelMachine.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "protocol/IWebResponse.h"
#include "slot/ModeSlot.h"
#include "slot/PayLinesPool.h"
#include "slot/PayTable.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"
#include "slot/UIButton.h"
#include "slot/UIInformation.h"
#include "slot/UINormalWin.h"
#include "slot/UINumber.h"
#include "slot/UISingleJackpot.h"
#include "slot/WinRange.h"
#include "slot/kit/KitReel.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {

KitSlot& KitReelMachine::machine() const {
  return static_cast<KitSlot&>(*slot);
}

void KitReelMachine::Init(Slot& slot, int index, int payLines) {
  ReelMachine::Init(slot, index, payLines);
  PayTable::SetPayTable(myInfo().SlotIndex, reelRows, reelCols, payLines);
  spinInfoIndex = std::max(0, index - 1);  // the main set shares the first result with the first side set
  if (index == 0) drawPayLines(data.payLines);
  keepWindow();
  ChangeState(data.states.ready);
}

void KitReelMachine::keepWindow() {
  for (const auto& reel : reels) {
    for (int row = 0; row < reelRows; ++row)
      serverReelStrips(row, reel->index) = reel->GetStopSymbol(row)->Index;
  }
}

void KitReelMachine::openWith(const std::vector<int>& window) {
  for (const auto& reel : reels) {
    for (int row = 0; row < reelRows; ++row) {
      reel->GetStopSymbol(row)->SetSymbol(window.at(static_cast<std::size_t>(row * reelCols + reel->index)),
                                          0);
    }
  }
  keepWindow();
}

void KitReelMachine::drawPayLines(const ReelSetData::PayLines& lines) {
  if (lines.color) {
    CreatePayLinesPool(*lines.color, lines.margin, lines.depth, lines.height);
  } else {
    CreatePayLinesPool(lines.margin, lines.depth, lines.height);
  }
}

// ---- states ----

void KitReelMachine::step() {
  ReelMachine::step();
  if (GetState()) play();
}

void KitReelMachine::play() {
  const StateValue state = GetState();
  const ReelSetData::States& states = data.states;
  if (state == states.start) {
    startReels();
    ChangeState(states.spin);
  } else if (state == states.result) {
    present();
  } else if (state == states.win) {
    if (!WaitForSeconds(data.allLines)) return;
    reelSetInfo->WinLineCount = 0;
    if (slotInfo().IsGreaterThanWin) {
      ChangeState(states.ready);
      machine().ChangeState(machine().round.states.bigWin);
    } else {
      SetReadyPopup(Ready::WinCounted);
    }
  } else if (state == states.winLine) {
    showLine();
  } else if (state == states.winLineEnd) {
    if (!WaitForSeconds(data.oneLine)) return;
    if (reelSetInfo->WinLineCount < static_cast<int>(reelSetInfo->winLineList.size())) {
      ChangeState(states.winLine);
    } else {
      isFirstPass = false;
      SetReadyPopup(Ready::PassOver);
    }
  } else if (state == states.readyPopup) {
    if (ModeSlot::ProcReadyPopup()) goOn(next_);
  }
}

void KitReelMachine::SetReadyPopup(Ready next) {
  next_ = next;
  ChangeState(data.states.readyPopup);
}

void KitReelMachine::goOn(Ready next) {
  const ReelSetData::States& states = data.states;
  ChangeState(states.ready);
  const bool isAutoPlay = slotInfo().IsAutoPlay;
  switch (next) {
    case Ready::NothingWon:
    case Ready::WinCounted:
      if (isAutoPlay) {
        machine().ChangeState(machine().round.states.autoPlay);
      } else if (next == Ready::WinCounted) {
        ChangeState(states.winLine);
      } else {
        machine().uiInformation->CheckPressSpinToPlay(true, 1.5f);
      }
      break;
    case Ready::PassOver:
      if (isAutoPlay) break;
      reelSetInfo->WinLineCount = 0;
      showSum();
      ShowAllWinLineAndSymbol();
      ChangeState(states.win);
      break;
    case Ready::NoLines:
      break;
  }
}

// ---- a spin ----

void KitReelMachine::OnClickSpinButton() {
  Debug::LogFormat("{}.OnClickSpinButton()::...", data.log);
  Spin();
}

void KitReelMachine::Spin() {
  reelSetInfo->IsDoneSpin = false;
  reelSetInfo->PreSpecialSymbolCount = reelSetInfo->SpecialSymbolCount = specialSymbolCount = 0;
  isForcedStopReels = isReadyToStopReels = isPlayRainbowSound = isFirstPass = false;
  tempBet = 0;
  reelSetInfo->winLineList.clear();
  if (payLinesPool) PaylineReset();
  InitReelSymbol(true);
  fillStrips();
  ChangeState(data.states.start);
}

void KitReelMachine::fillStrips() {
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int position = 0; position < reelStripsLength; ++position) {
      reelStrips(reel, position) =
          Slot::GetServerSymbolIndex(engine::Random::below(*Slot::normalSymbolCount));
    }
  }
}

// Before the answer there is nothing to land on.
void KitReelMachine::OnClickStopButton() {
  Debug::LogFormat("{}SlotMachines.OnClickStopButton()::...", machine().round.code);
  if (!isReadyToStopReels) return;
  isForcedStopReels = true;
  for (const auto& reel : reels) reel->spinDuration = 0;
}

void KitReelMachine::fail() {
  for (const auto& reel : reels) static_cast<KitReel&>(*reel).standStill();
  SoundManager::Instance().Stop("se_reelspin");
  ChangeState(data.states.ready);
}

void KitReelMachine::reelSpins(KitReel& reel) {
  if (IsLastReel(reel.index)) SoundManager::Instance().Play("se_reelspin", true);
}

void KitReelMachine::releaseNext(KitReel& reel) {
  Reel& next = *reels.at(static_cast<std::size_t>(reel.index) + 1);
  next.isStopReady = true;
  next.spinDuration = isForcedStopReels ? 0 : nextWait(reel.index);
}

float KitReelMachine::nextWait(int) {
  return stopDuration;
}

void KitReelMachine::reelLands(KitReel& reel) {
  const bool isLast = IsLastReel(reel.index);
  if (isLast) SoundManager::Instance().Stop("se_reelspin");
  if (isLast || !isForcedStopReels) SoundManager::Instance().Play("se_reelstop", false);
}

void KitReelMachine::allReelsRest() {
  if (isForcedStopReels) SetForcedStopReels();
  ChangeState(data.states.stopped);
}

void KitReelMachine::SetForcedStopReels() {
  for (const auto& reel : reels) {
    reel->isSpinning = false;
    reel->SetForcedStopReel(Symbol::States::Base);
  }
  SoundManager::Instance().Stop("se_reelspin");
}

// ---- the answer ----

void KitReelMachine::OnResponseSuccess() {
  ReelMachine::OnResponseSuccess();
  SlotInfo& info = slotInfo();
  const bool free = info.IsRemainFreeGames();
  if (!info.IsAutoPlay && !free) machine().uiButton->ChangeState(UIButton::State::Spin);
  if (!free || data.metersRiseInFreeGames) {
    const auto& meters = machine().meters;
    for (std::size_t i = 0; i < meters.size(); ++i) {
      meters[i]->Show(info.GetTotalJackpot(static_cast<int>(i)), false);
    }
  }
  decide();
  SetReadyToStopReels();
}

void KitReelMachine::decide() {
  specialSymbolCount = PayTable::CheckAllSpecialSymbol(serverReelStrips, *reelSetInfo, data.free.symbol,
                                                       data.bonus.symbol, data.jackpot.symbol);
  const auto enough = [&](const ReelSetData::Special& special) {
    return specialSymbolCount >= special.least;
  };
  if (reelSetInfo->HasFreeGameSymbol && enough(data.free)) {
    winFreeGames();
  } else if (reelSetInfo->HasBonusGameSymbol && enough(data.bonus)) {
    winBonus();
  } else if (reelSetInfo->HasJackpotSymbol && enough(data.jackpot)) {
    winJackpot();
  } else {
    winLines();
  }
}

void KitReelMachine::winFreeGames() {
  SlotInfo& info = slotInfo();
  info.FreeGamesTotalPayout = 0;
  info.OldFreeGamesCount = 0;
  info.FreeGamesCount = static_cast<int>(spinInfo().Dividend);
  info.IsWinFreeGames = true;
  machine().uiInformation->InitFreeGames();
  Debug::LogFormat("{}Start Free Games...", data.resultLog);
}

void KitReelMachine::winJackpot() {
  slotInfo().IsWinJackpot = true;
  slotInfo().WinTotalPayout = spinInfo().Dividend;  // coins, whatever the bet
  Debug::LogFormat("{}Start Jackpot...", data.resultLog);
}

// The server says what is paid; the lines are found again to light them up.
void KitReelMachine::winLines() {
  PayTable::CheckPayout(reelSetInfo->winLineList, serverReelStrips);
  SlotInfo& info = slotInfo();
  info.WinTotalPayout = spinInfo().Dividend * info.Bet;
  if (IsWin() && WinRange::CheckWin(static_cast<int>(spinInfo().Dividend)) > WinType::Win) {
    info.IsGreaterThanWin = true;
  }
}

bool KitReelMachine::IsWin() const {
  return spinInfo().Dividend != 0;
}

// ---- the result ----

bool KitReelMachine::takesOver() const {
  const SlotInfo& info = slotInfo();
  return info.IsWinFreeGames || info.IsWinBonusGames || info.IsWinJackpot || info.IsGreaterThanWin;
}

void KitReelMachine::present() {
  SlotInfo& info = slotInfo();
  UIButton& bar = *machine().uiButton;
  if (takesOver()) {
    bar.ChangeState(UIButton::State::FreeBonusStop, info.IsAutoPlay);
  } else if (!info.IsAutoPlay && !info.IsRemainFreeGames()) {
    bar.ChangeState(UIButton::State::Stop);
  }
  info.IsStartSpin = true;
  if (info.IsWinFreeGames) {
    presentFreeGames();
  } else if (info.IsWinBonusGames) {
    presentBonus();
  } else if (info.IsWinJackpot) {
    presentJackpot();
  } else if (IsWin()) {
    presentLines();
  } else {
    presentNothing();
  }
}

void KitReelMachine::lightLines() {
  SoundManager::Instance().Play("se_reelwin", false);
  isFirstPass = true;
  tempBet = slotInfo().Bet;
  ChangeState(data.states.ready);
  ShowAllWinLineAndSymbol();
}

void KitReelMachine::presentLines() {
  lightLines();
  if (slotInfo().IsGreaterThanWin) {
    machine().uiInformation->Congratulations(0);
    machine().ChangeState(machine().round.states.bigWin);
  } else {
    countWin();
  }
}

void KitReelMachine::showSum() {
  machine().uiInformation->SpinWin(slotInfo().WinTotalPayout, false, {});
}

void KitReelMachine::countWin() {
  KitSlot& root = machine();
  if (data.winPlace) root.normalWin->place(*data.winPlace);
  showSum();
  root.uiNumber->UpdateWinCredits("se_wincount");
  root.normalWin->ShowWin(slotInfo().WinTotalPayout,
                          {this,
                           [this] {
                             PaylineReset();
                             SetReadyPopup(Ready::WinCounted);
                           }},
                          {root.uiNumber.get(), &UINumber::UpdateWinCreditsSkip}, {}, 1.6f, 15);
}

void KitReelMachine::showWinAgain() {
  PaylineReset();
  ChangeState(data.states.winLine);
}

void KitReelMachine::showLine() {
  ChangeWinSymbol(Symbol::States::Off);
  if (reelSetInfo->winLineList.empty()) {
    SetReadyPopup(Ready::NoLines);
    return;
  }
  payLinesPool->HideAll();
  const WinLine line = ShowOneWinLineAndSymbol(reelSetInfo->WinLineCount);
  machine().uiInformation->ShowWinPayLine("{0}Line {1}", line.Line + 1,
                                          static_cast<std::uint64_t>(line.Dividend) * tempBet, 9, true);
  if (isFirstPass || data.lineSound == ReelSetData::LineSound::EveryPass) {
    SoundManager::Instance().Play("se_reelwin", false);
  }
  ++reelSetInfo->WinLineCount;
  ChangeState(data.states.winLineEnd);
}

static const engine::Class<KitReelMachine, ReelMachine> declared("KitReelMachine");

}  // namespace tessarine
