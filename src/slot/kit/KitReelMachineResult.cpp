// What a reel set makes of its answer.
#include <algorithm>

#include "foundation/Debug.h"
#include "foundation/SoundManager.h"
#include "shell/Tween.h"
#include "slot/PayLinesPool.h"
#include "slot/PayTable.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"
#include "slot/UIInformation.h"
#include "slot/UINormalWin.h"
#include "slot/UINumber.h"
#include "slot/UISingleJackpot.h"
#include "slot/WinRange.h"
#include "slot/kit/KitReelMachine.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {

using Moment = RoundData::Moment;

// ---- the answer ----

void KitReelMachine::OnResponseSuccess() {
  layWindow();
  splice();
  SlotInfo& info = slotInfo();
  const bool isPaid = machine().played().takesBet;
  if (!info.IsAutoPlay && isPaid) {  // nobody stops what costs nothing
    machine().uiButton->ChangeState(UIButton::State::Spin);
  }
  // pay() adds to WinPayout, so what the last spin left has to go before decide() runs.
  reelSetInfo->winLineList.clear();
  reelSetInfo->WinPayout = 0;
  decide();
  if (isPaid || data.metersRiseWithoutBet) {
    const auto& meters = machine().meters;
    const int won = info.IsWinJackpot ? machine().wonMeter() : -1;  // its fall would tell too early
    for (int i = 0; i < static_cast<int>(meters.size()); ++i) {
      // With won at -1 no index matches, so without a jackpot each meter gets its new total.
      if (i != won) meters[i]->Show(info.GetTotalJackpot(i), false);
    }
  }
  const auto place = [&](Outcome what) { return std::find(data.order.begin(), data.order.end(), what); };
  // An outcome that data.order doesn't list goes to the end, and equal places keep the order of
  // deciding. With the order Win, FreeGames, a list of FreeGames, Win becomes Win, FreeGames.
  std::stable_sort(won_.begin(), won_.end(), [&](Outcome a, Outcome b) { return place(a) < place(b); });
  // Comes after the sorting, since present() takes won_ as it finds it.
  SetReadyToStopReels();
  if (isStopKept_) OnClickStopButton();
}

void KitReelMachine::won(Outcome what) {
  won_.push_back(what);
}

int KitReelMachine::countOf(int symbol) const {
  int count = 0;
  for (int row = 0; row < window.rows(); ++row) {
    for (int reel = 0; reel < window.cols(); ++reel) count += window(row, reel) == symbol;
  }
  return count;
}

// The first kind of rule that applies decides: a named special goes by the answer alone, one that
// fills a row by the middle row alone, and the rest by counting symbols.
bool KitReelMachine::isWon(const ReelSetData::Special& special) const {
  if (isFreeSpin() && !special.inFreeGames) return false;
  // An entry of 100 or more names a jackpot meter rather than a line; wonMeter() takes the 100 off
  // again.
  if (special.isNamed) return !spinInfo.winLineList.empty() && spinInfo.winLineList.front() >= 100;
  if (special.fillsRow) {
    for (int reel = 0; reel < reelCols; ++reel) {
      // The integer division picks the middle row: with 3 rows that is row 1.
      if (window(payRows / 2, reel) != special.symbol) return false;
    }
    return true;
  }
  // specialSymbolCount is one figure for all specials, so own > 0 makes sure that this symbol is
  // in the window at all. With least 3 and most 5, a count of 5 wins and 6 doesn't.
  const int own = countOf(special.symbol), count = special.countsApart ? own : specialSymbolCount;
  return own > 0 && count >= special.least && count <= special.most;
}

// The answer's multiple is the number of free games, the jackpot's coins, or what lines pay.
void KitReelMachine::decide() {
  // Has to come before the calls of isWon(), which read specialSymbolCount for specials that
  // aren't counted apart.
  specialSymbolCount = PayTable::CheckAllSpecialSymbol(window, *reelSetInfo, data.free.symbol,
                                                       data.bonus.symbol, data.jackpot.symbol);
  const bool winsGames = isWon(data.free) && gamesWon() > 0;
  // Free games shut out the bonus, and the bonus shuts out the jackpot, so at most one of the
  // three is won in a spin.
  if (winsGames) {
    winFreeGames();
  } else if (isWon(data.bonus)) {
    winBonus();
  } else if (isWon(data.jackpot)) {
    winJackpot();
    // Without this return a set with countsGamesApart would go on to winLines() and pay lines on
    // top of the jackpot.
    return;
  }
  // Unless games are counted apart, a Dividend of 10 may mean ten free games; winLines() would pay
  // it as ten times the bet.
  if (won_.empty() || data.countsGamesApart) winLines();
}

int KitReelMachine::gamesWon() const {
  return data.countsGamesApart ? spinInfo.FreeGameCount : static_cast<int>(spinInfo.Dividend);
}

std::string KitReelMachine::resultLog() const {
  return data.resultLog.empty() ? machine().round.code + "ReelMachines.SetReelSeverData():: "
                                : data.resultLog;
}

void KitReelMachine::winFreeGames() {
  slotInfo().IsWinFreeGames = true;
  won(Outcome::FreeGames);
  // Within a run the games are added at once; a new run isn't started before presentFreeGames()
  // has shown the symbols.
  if (isFreeSpin()) machine().free.add(gamesWon());
  Debug::LogFormat("{}Start Free Games...", resultLog());
}

void KitReelMachine::winBonus() {
  slotInfo().IsWinBonusGames = true;
  won(Outcome::Bonus);
  Debug::LogFormat("{}Start Bonus Games...", resultLog());
}

void KitReelMachine::winJackpot() {
  slotInfo().IsWinJackpot = true;
  pay(jackpotCoins());
  won(Outcome::Jackpot);
  Debug::LogFormat("{}Start Jackpot...", resultLog());
  // One of three moments at which the won meter can restart; KitSlot handles the other two, before
  // the popup and after it.
  if (machine().round.jackpot.restart == RoundData::Jackpot::Restart::WithResult) {
    machine().restartMeter(machine().wonMeter());
  }
}

// The server says what is paid; the lines are found again to light them up.
void KitReelMachine::winLines() {
  if (!IsWin()) return;
  findLines();
  pay(coinsWon(), multiplier());
  won(Outcome::Win);
  if (!isFreeSpin() && winType() > WinType::Win)
    slotInfo().IsGreaterThanWin = true;  // of free games only the total counts
}

void KitReelMachine::findLines() {
  PayTable::CheckPayout(reelSetInfo->winLineList, window);
}

// Lines count from 0, so with 20 rows in the table 0 to 19 are valid.
bool KitReelMachine::hasLine(int line) {
  return line >= 0 && line < PayTable::payLines->rows();
}

// Dividend3 goes first because it can hold a fraction: 2.5 at a bet of 200 gives 500 coins. Only
// when it isn't above 0 does the whole Dividend count.
double KitReelMachine::coinsWon() const {
  const double multiple =
      spinInfo.Dividend3 > 0 ? spinInfo.Dividend3 : static_cast<double>(spinInfo.Dividend);
  return multiple * static_cast<double>(slotInfo().Bet);
}

WinType KitReelMachine::winType() const {
  return WinRange::CheckWin(static_cast<int>(spinInfo.Dividend));
}

// The fraction is cut off after multiplying, not before: 2.5 coins times 3 add 7 to the whole
// totals and 7.5 to WinTotalPayout2, while winOffLine() gets 2, the amount without the multiplier.
// In a free game the run's total gets the 7 times the run's own multiplier.
void KitReelMachine::pay(double coins, int times) {
  SlotInfo& info = slotInfo();
  const auto once = static_cast<std::uint64_t>(coins);
  coins *= times;
  const auto whole = static_cast<std::uint64_t>(coins);
  reelSetInfo->WinPayout += whole;
  info.WinTotalPayout += whole;
  info.WinTotalPayout2 += coins;
  if (isFreeSpin())
    info.FreeGamesTotalPayout += whole * static_cast<std::uint64_t>(machine().free.multiplier);
  machine().winOffLine(once);
}

// True for any answer with a multiple, also where Dividend is a number of free games.
// KitSlot::lastWinner() goes by this too.
bool KitReelMachine::IsWin() const {
  return spinInfo.Dividend != 0 || spinInfo.Dividend3 > 0;
}

// ---- the result ----

bool KitReelMachine::takesOver() const {
  const SlotInfo& info = slotInfo();
  return info.IsWinFreeGames || info.IsWinBonusGames || info.IsWinJackpot || info.IsGreaterThanWin ||
         (data.buttonBack && !won_.empty());
}

void KitReelMachine::present() {
  SlotInfo& info = slotInfo();
  UIButton& bar = *machine().uiButton;
  // Asked before presentNext() takes the first outcome off won_, or a plain win standing alone
  // would no longer be seen here.
  isButtonTaken_ = takesOver();
  if (isButtonTaken_) {
    bar.ChangeState(UIButton::State::FreeBonusStop, info.IsAutoPlay);
  } else if (!info.IsAutoPlay && !isFreeSpin()) {
    // bar refers to the machine's button and not to a local object, so the delayed call may hold
    // it by reference.
    after(object(), data.buttonRests, {&bar, [&bar] { bar.ChangeState(UIButton::State::Stop); }});
  }
  info.IsStartSpin = true;
  if (!presentNext()) presentNothing();
}

bool KitReelMachine::presentNext() {
  if (won_.empty()) return false;
  const Outcome next = won_.front();
  // Taken off before it is presented, so that seen() or KitSlot::roundGoesOn() finds the next
  // outcome in front when it asks again.
  won_.erase(won_.begin());
  switch (next) {
    case Outcome::FreeGames:
      presentFreeGames();
      break;
    case Outcome::Bonus:
      presentBonus();
      break;
    case Outcome::Respin:
      presentRespin();
      break;
    case Outcome::Jackpot:
      presentJackpot();
      break;
    case Outcome::Win:
      presentLines();
      break;
  }
  return true;
}

// Outcomes still waiting go first. After the last one, a set among several only reports that it is
// done, and KitSlot::followSets() waits for the others; a single set moves the round on itself, to
// the popups or to the next free game.
void KitReelMachine::seen(Ready next) {
  if (presentNext()) return;
  if (machine().sets().size() > 1) {
    ChangeState(data.states.ready);
    reelSetInfo->IsDoneSpin = true;
  } else if (!isFreeSpin()) {
    SetReadyPopup(next);
  } else if (data.freeRest > 0) {
    enter(data.states.freeEnd);
  } else {
    PaylineReset();
    nextFreeGame();
  }
}

void KitReelMachine::nextFreeGame() {
  ChangeState(data.states.ready);
  machine().free.goOn();
}

void KitReelMachine::presentFreeGames() {
  playSound("se_freewin");
  machine().showSign(Moment::Win);
  ChangeState(data.states.ready);
  ShowWinSymbol(data.free.symbol);
  after(object(), 2, {this, [this] {
                        // Inside a run winFreeGames() has already added these games, so starting
                        // here as well would count them twice. The ticker reads the count
                        // afterwards.
                        if (!isFreeSpin()) machine().free.start(gamesWon());
                        machine().ticker().CountFreeGame(slotInfo().FreeGamesCount);
                        seen(Ready::FeatureOver);
                      }});
}

void KitReelMachine::presentJackpot() {
  playSound(data.jackpotSound);
  machine().showSign(Moment::BigWin);
  lightWin(true);
  machine().ticker().Jackpot();
  lightJackpot();
  enter(data.states.winJackpot);
}

// Its symbols stand out for a second, then they play their win.
void KitReelMachine::lightJackpot() {
  ShowWinSymbol(data.jackpot.symbol);
  after(object(), 1, {this, [this] { ChangeWinSymbol(Symbol::States::Win); }});
}

void KitReelMachine::soundWin() const {
  playSound(data.winSound);
}

void KitReelMachine::lightLines() {
  soundWin();
  isFirstPass = true;
  // The multiplier goes in here so that tellLine() names what a line really paid: a bet of 100 at
  // 3 times makes 300, and a line of 5 then shows 1500.
  tempBet = slotInfo().Bet * static_cast<std::uint64_t>(multiplier());
  ChangeState(data.states.ready);
  ChangeWinSymbol(Symbol::States::Base);  // what has raised hopes goes out
  ShowAllWinLineAndSymbol();
}

void KitReelMachine::ShowAllWinLineAndSymbol() {
  ReelMachine::ShowAllWinLineAndSymbol();
  // Runs after the base class has lit the symbols, to put another state over them.
  if (data.allLit != Symbol::States::On) ChangeWinSymbol(data.allLit);
}

void KitReelMachine::presentLines() {
  const bool isBig = slotInfo().IsGreaterThanWin;
  machine().showSign(isFreeSpin() ? Moment::FreeWin : Moment::Win);
  lightLines();
  lightWin(isBig);
  if (isBig) {
    if (data.saysBigWin) machine().ticker().Congratulations(0);
    enter(data.states.win);
  } else {
    // A smaller win is counted here after a wait, while a big one goes on through the win state.
    after(object(), data.counterWait, {this, [this] { countWin(); }});
  }
}

void KitReelMachine::showSum() {
  machine().ticker().SpinWin(slotInfo().WinTotalPayout, false, {});
}

void KitReelMachine::countWin() {
  KitSlot& root = machine();
  const SlotInfo& info = slotInfo();
  const bool free = isFreeSpin();
  // The popup gets the skip that belongs to the counter started beside it: the run's total on the
  // ticker, or the player's credits.
  engine::Callback<> skip;
  if (free) {
    root.ticker().FreeWin(info.FreeGamesTotalPayout, "se_wincount");
    skip = {&root.ticker(), &UIInformation::SkipFreeWin};
  } else {
    if (data.winPlace) normalWin->place(*data.winPlace);
    showSum();
    root.uiNumber->UpdateWinCredits(root.round.creditsSound);
    skip = {root.uiNumber.get(), &UINumber::UpdateWinCreditsSkip};
  }
  normalWin->ShowWin(counted(), {this, [this] { winCounted(); }}, skip, {}, 1.6f, 15);
  // The button comes back early only if no other outcome is waiting to be shown.
  if (data.buttonBack && won_.empty() && !free) {
    after(object(), *data.buttonBack, {this, [this] { returnButton(); }});
  }
}

void KitReelMachine::winCounted() {
  PaylineReset();
  seen(Ready::WinCounted);
}

void KitReelMachine::returnButton() {
  // Both the timer from countWin() and goOn() come here; the flag lets the first call through and
  // makes the second do nothing.
  if (!std::exchange(isButtonTaken_, false)) return;
  machine().uiButton->ChangeState(slotInfo().IsAutoPlay ? UIButton::State::EnableAuto
                                                        : UIButton::State::EnableSpin);
  // Where the player starts his next free game he can't change what it is played for.
  if (isFreeSpin()) machine().uiButton->ActivateInfoButtons(false);
}

// ---- what is left to see ----

void KitReelMachine::goOn(Ready next) {
  const bool isAutoPlay = slotInfo().IsAutoPlay;
  ChangeState(data.states.ready);
  // With no lines to show, or a pass ended during auto-play, nothing more follows. By hand, the
  // end of a pass lights all lines again, and the remaining reasons end the round.
  if (next == Ready::NoLines || (next == Ready::PassOver && isAutoPlay)) return;
  if (next == Ready::PassOver) {
    if (data.allSound) soundWin();
    showAllLines();
    return;
  }
  returnButton();
  if (isAutoPlay) {
    machine().ChangeState(machine().round.states.autoPlay);
  } else {
    // The answer may have brought a gift, which no win has counted.
    machine().uiNumber->UpdateWinCredits(machine().round.creditsSound);
    machine().rest(next == Ready::NothingWon   ? data.nothingWon
                   : next == Ready::WinCounted ? data.winCounted
                                               : data.featureOver);
  }
}

void KitReelMachine::showWinAgain(bool allFirst) {
  PaylineReset();
  // An empty list has nothing to light together, so it takes the other way even when allFirst is
  // set.
  if (allFirst && !reelSetInfo->winLineList.empty()) {
    showAllLines();
  } else {
    ChangeState(data.states.winLine);
  }
}

void KitReelMachine::showAllLines() {
  // Starts the walk through the lines from the first one again.
  reelSetInfo->WinLineCount = 0;
  showSum();
  ShowAllWinLineAndSymbol();
  enter(data.states.win);
}

void KitReelMachine::showLine() {
  ChangeWinSymbol(data.betweenLines);
  if (reelSetInfo->winLineList.empty()) {
    // goOn() stops at this reason, so a set without lines comes to rest instead of looping.
    SetReadyPopup(Ready::NoLines);
    return;
  }
  if (!data.hasCycle) {
    ShowAllWinLineAndSymbol();
    ChangeState(data.states.ready);
    return;
  }
  if (payLinesPool) payLinesPool->HideAll();
  tellLine(ShowOneWinLineAndSymbol(reelSetInfo->WinLineCount));
  using LineSound = ReelSetData::LineSound;
  if (data.lineSound == LineSound::EveryPass || (data.lineSound == LineSound::FirstPass && isFirstPass))
    soundWin();
  // Moves on only after the line was shown by its index, so the next call shows the next line.
  ++reelSetInfo->WinLineCount;
  ChangeState(data.states.winLineEnd);
}

// Lines count from 0 but are told from 1. The amount rests on tempBet, which lightLines() has to
// have set for this win.
void KitReelMachine::tellLine(const WinLine& line) {
  machine().ticker().ShowWinPayLine("{0}Line {1}", line.Line + 1,
                                    static_cast<std::uint64_t>(line.Dividend) * tempBet, 9, true);
}

}  // namespace tessarine
