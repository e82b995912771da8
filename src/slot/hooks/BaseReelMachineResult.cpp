// What a hook-based reel set makes of its answer, once the reels rest.
#include <utility>

#include "foundation/Debug.h"
#include "foundation/SoundManager.h"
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
#include "slot/WinRange.h"
#include "slot/hooks/BaseNeonsignEffect.h"
#include "slot/hooks/BaseReelMachine.h"
#include "slot/hooks/BaseSlot.h"

namespace tessarine {

using Sign = BaseNeonsignEffect::State;

// The special kinds count together. The answer's multiple is the number of free games, the jackpot's coins,
// or what lines pay.
void BaseReelMachine::Result() {
  SlotInfo& info = slotInfo();
  endRainbow();
  stopSound("se_reelspin");
  machine().OnSlotSpinStop();
  // The spin is over, but the gate stays shut until SetEnableSpin, which does nothing while IsSpin
  // is set.
  info.IsSpin = info.IsSpinEnable = false;
  info.IsStartSpin = true;

  const int specials = currentSpecialSymbolCount;
  // Three symbols are enough for free games or the bonus, five for the jackpot. Free games also
  // need a multiple above 0, since it is their number; without it the cases below are tried.
  const bool winsGames = reelSetInfo->HasFreeGameSymbol && specials > 2 && spinInfo.Dividend > 0;
  const bool winsBonus = reelSetInfo->HasBonusGameSymbol && specials > 2;
  const bool winsJackpot = reelSetInfo->HasJackpotSymbol && specials > 4;
  if (winsGames || winsBonus || winsJackpot) {
    after(object(), 0.5f, {this, [] { playSound("se_congratulation"); }});
    if (winsGames) {
      WinFreeGames(0);
    } else if (winsBonus) {
      WinBonusGames();
    } else {
      WinJackpot();
    }
    // Each of the three finds its own way to the gate: the jackpot after its popup, the others
    // when the machine or a clip calls SetEnableSpin. Scheduling it here as well would open the
    // gate too early.
    return;
  }

  if (coinsWon() > 0) {
    Win();
    return;
  }
  showSign(Sign::None);
  machine().uiNumber->UpdateWinCredits("se_wincount");  // the answer may have brought a gift
  // After the last free game endFreeGames takes over, so nothing may be scheduled here.
  if (info.IsRemainFreeGames() && CheckRemainFreeGame()) return;
  if (!info.IsRemainFreeGames() && !info.IsAutoPlay) machine().ticker().CheckPressSpinToPlay(true, 1.5f);
  after(object(), 0.7f, {this, &BaseReelMachine::SetEnableSpin});
}

std::uint64_t BaseReelMachine::coinsWon() const {
  // A multiple of 20 at a bet of 100 makes 2000 coins. WinJackpot doesn't use this, because its
  // multiple is already an amount of coins.
  return spinInfo.Dividend * tempBet;
}

void BaseReelMachine::bringMusicBack() {
  // endFreeGames sets the flag when auto-play goes on without a change of music. The exchange
  // clears it, so the music is started once and not again at each win.
  if (std::exchange(BgmChange, false)) machine().startMusic();
}

// ---- lines ----

void BaseReelMachine::Win() {
  SlotInfo& info = slotInfo();
  PayTable::CheckPayout(reelSetInfo->winLineList, window);
  info.WinTotalPayout += coinsWon();
  machine().winOffLine(coinsWon());
  ShowAllWinLineAndSymbol();
  // Asked first, so a win during free games gets no popup from here, however big; it is added to
  // the running total.
  if (info.IsRemainFreeGames()) {
    info.FreeGamesTotalPayout = info.WinTotalPayout;
    showSign(Sign::FreeWin);
    machine().ticker().FreeWin(info.FreeGamesTotalPayout, "se_wincount");
    countWin({&machine().ticker(), &UIInformation::SkipFreeWin});
  } else if (WinRange::CheckWin(0) > WinType::Win) {
    ShowWinPopup();
    // The gate is opened by celebrated, not by the lines; they go on behind the popup until Spin
    // stops lines_.
    lines_ = run(showLines(1.7f));
  } else {
    winSoundPlay = true;
    showSign(Sign::Win);
    machine().ticker().SpinWin(coinsWon(), false, {});
    machine().uiNumber->UpdateWinCredits("se_wincount");
    countWin({machine().uiNumber.get(), &UINumber::UpdateWinCreditsSkip});
  }
}

// Both ways of counting lead to winCounted, which opens the gate. They differ in what a skip has
// to cut short: the ticker's total in free games, otherwise the balance in uiNumber.
void BaseReelMachine::countWin(const engine::Callback<>& skip) {
  normalWin->ShowWin(coinsWon(), {this, &BaseReelMachine::winCounted}, skip, {}, 1.6f, 15);
}

void BaseReelMachine::winCounted() {
  if (slotInfo().IsRemainFreeGames()) {
    PaylineReset();
    if (!CheckRemainFreeGame()) SetEnableSpin();
    return;
  }
  bringMusicBack();
  // In auto-play the next spin follows, so no line show is begun. The handle is stored before the
  // gate opens, because Spin needs it to stop the show.
  if (!slotInfo().IsAutoPlay) lines_ = run(showLines(0));
  SetEnableSpin();
}

// One line after the other, then all of them, until the next spin.
engine::Routine BaseReelMachine::showLines(float wait) {
  constexpr float each = 1.7f;
  if (wait > 0) co_await engine::seconds(wait);
  const auto& lines = reelSetInfo->winLineList;
  while (!lines.empty()) {
    // One step more than there are lines: with 3 lines, steps 0 to 2 show one each and step 3
    // shows all. At 1.7 seconds a step such a turn takes 6.8 seconds, plus the pauses.
    for (int i = 0; i <= static_cast<int>(lines.size()); ++i) {
      if (payLinesPool) payLinesPool->HideAll();
      ChangeWinSymbol(Symbol::States::Off);
      if (machine().data.linePause > 0) co_await engine::seconds(machine().data.linePause);
      if (i < static_cast<int>(lines.size())) {
        if (winSoundPlay) playSound("se_reelwin");
        const WinLine line = ShowOneWinLineAndSymbol(i);
        // The cast stands before the product, so that it is worked out in 64 bits.
        machine().ticker().ShowWinPayLine("{0}Line {1}", line.Line + 1,
                                          static_cast<std::uint64_t>(line.Dividend) * tempBet, 9, false);
      } else {
        // The first turn is complete, so from the next one on single lines are shown without their
        // sound.
        winSoundPlay = false;
        playSound("se_reelwin");
        machine().ticker().SpinWin(coinsWon(), false, {});
        ShowAllWinLineAndSymbol();
      }
      co_await engine::seconds(each);
    }
  }
}

// ---- celebrations ----

WinType BaseReelMachine::ShowWinPopup() {
  Debug::Log("BaseReelMachine::ShowWinPopup()");
  // Win comes here only after the same check, but a clip may ask for the popup after any result. A
  // smaller win, or none, then just updates the balance and opens the gate after 1.4 seconds.
  const WinType type = WinRange::CheckWin(0);
  if (type > WinType::Win) {
    machine().ticker().Congratulations(0);
    showSign(Sign::BigWinOrJackpotWin);
    SoundManager::Instance().PauseBGM();
    GUIManager::Instance().ShowWinPopup(type, slotInfo().WinTotalPayout, {this, &BaseReelMachine::celebrated},
                                        true);
  } else {
    machine().uiNumber->UpdateWinCredits("se_wincount");
    bringMusicBack();
    after(object(), 1.4f, {this, &BaseReelMachine::SetEnableSpin});
  }
  return type;
}

// The balance first: the next spin may take its bet at once.
void BaseReelMachine::celebrated() {
  machine().uiNumber->UpdateWinCredits("se_wincount");
  machine().uiButton->ChangeState(UIButton::State::EnableAuto);
  // The counterpart of PauseBGM in ShowWinPopup.
  if (SoundManager::Instance().IsBgmOn()) SoundManager::Instance().ResumeBGM();
  bringMusicBack();
  showSign(Sign::None);
  SetEnableSpin();
}

void BaseReelMachine::WinJackpot() {
  SlotInfo& info = slotInfo();
  info.IsWinJackpot = true;
  info.WinTotalPayout += spinInfo.Dividend;
  // The two totals are kept equal during free games, as in Win, so that endFreeGames sees the
  // jackpot too.
  if (info.IsRemainFreeGames()) info.FreeGamesTotalPayout = info.WinTotalPayout;
  machine().winOffLine(spinInfo.Dividend);
  playSound("se_bonuswin");
  ShowWinSymbol(SymbolType::Jackpot);
  showSign(Sign::BigWinOrJackpotWin);
  machine().ticker().Jackpot();
  // The symbols are shown for two seconds before the popup covers them.
  after(object(), 2, {this, [this] {
                        GUIManager::Instance().ShowWinPopup(WinType::Jackpot, slotInfo().WinTotalPayout,
                                                            {this, &BaseReelMachine::jackpotCelebrated},
                                                            true);
                      }});
}

void BaseReelMachine::jackpotCelebrated() {
  machine().restartMeter(0);
  showSign(Sign::None);
  machine().uiNumber->UpdateWinCredits("se_wincount");
  // CheckRemainFreeGame may be asked only during free games: outside them a count of 0 would start
  // their ending.
  if (!slotInfo().IsRemainFreeGames() || !CheckRemainFreeGame()) SetEnableSpin();
}

void BaseReelMachine::WinBonusGames() {
  slotInfo().IsWinBonusGames = true;
  showSign(Sign::FreeSymbolWin);
  SideSymbolChange(Symbol::States::Off);
  ShowWinSymbol(SymbolType::Bonus);
  ChangeWinSymbol(Symbol::States::Win);
  machine().uiButton->ChangeState(UIButton::State::FreeBonusStop, slotInfo().IsAutoPlay);
  machine().OnSlotWinBonus();
}

// ---- free games ----

void BaseReelMachine::WinFreeGames(int count) {
  SlotInfo& info = slotInfo();
  UIInformation& ticker = machine().ticker();
  // Games won during free games are added to what is left: 3 left and 10 won make 13, and the
  // total so far is kept.
  if (!info.IsRemainFreeGames()) {
    info.FreeGamesCount = 0;
    info.FreeGamesTotalPayout = 0;
    ticker.InitFreeGames();
  }
  info.FreeGamesCount += count > 0 ? count : static_cast<int>(spinInfo.Dividend);
  info.IsWinFreeGames = true;
  info.IsRemainFreeGames(true);
  showSign(Sign::FreeSymbolWin);
  playSound("se_freewin");
  ShowWinSymbol(SymbolType::Free);
  ChangeWinSymbol(Symbol::States::Win);
  const auto& run = machine().round.freeGames;
  playMusic(run.music);
  ticker.CountFreeGames(info.FreeGamesCount, "se_freecount", true, 2, 0, false);
  machine().OnSlotWinFreeSpin();
  machine().uiButton->ChangeState(UIButton::State::FreeBonusStop, info.IsAutoPlay);
}

bool BaseReelMachine::CheckRemainFreeGame() {
  // SetEnableSpin takes a game off the count as it starts, so 0 means that the last one has been
  // played. When this returns true, endFreeGames leads on and the caller must not open the gate.
  if (slotInfo().FreeGamesCount > 0) return false;
  run(endFreeGames());
  slotInfo().IsRemainFreeGames(false);
  return true;
}

// The machine shows what they have brought, and opens the gate.
engine::Routine BaseReelMachine::endFreeGames() {
  SlotInfo& info = slotInfo();
  UIInformation& ticker = machine().ticker();
  const bool finaleFollows = machine().data.finaleFollows;
  // The loop below waits until SetEnableSpin, called by a clip or the machine, has set
  // IsSpinEnable. Auto-play doesn't wait: its next spin clears the flag at once, and a look every
  // 0.1 seconds could miss it.
  machine().OnSlotResultFreeSpin();
  if (!finaleFollows) machine().uiButton->ChangeState(UIButton::State::EnableAuto);
  while (!info.IsSpinEnable && !info.IsAutoPlay) co_await engine::seconds(0.1f);
  ResetWinLinesAndSymbols();
  if (!finaleFollows) ticker.HideAll();
  if (info.IsAutoPlay) {
    BgmChange = true;
    co_return;
  }
  machine().uiButton->DirectChangeState(UIButton::State::Spin);
  if (info.FreeGamesTotalPayout > 0) {
    ticker.Congratulations(5);
  } else {
    ticker.CheckPressSpinToPlay(true, 0.5f);
  }
  machine().startMusic();
}

// ---- the gate ----

void BaseReelMachine::SetEnableSpin() {
  SlotInfo& info = slotInfo();
  // Timers, popups and clips all call this; one that comes during a spin must not open the gate.
  if (info.IsSpin) return;
  info.IsSpinEnable = true;
  if (info.IsRemainFreeGames()) {
    // Counted down before the press. If OnClickSpinButton refuses it, the game is already off the
    // count, and BaseSlot::goOn repeats the press without coming through here.
    machine().ticker().CountFreeGame(--info.FreeGamesCount);
    showSign(Sign::FreeSpin);
    machine().OnClickSpinButton();
  } else if (!ModeSlot::ProcReadyPopup()) {
    // Tries again every half second until ProcReadyPopup returns true.
    after(object(), 0.5f, {this, &BaseReelMachine::SetEnableSpin});
  } else if (info.IsAutoPlay) {
    showSign(Sign::None);
    machine().uiButton->ChangeState(UIButton::State::AutoPlay);
    machine().OnClickSpinButton();
  } else {
    machine().uiButton->ChangeState(UIButton::State::Stop);
    machine().uiButton->InteractableSpinBtn(true);
  }
}

}  // namespace tessarine
