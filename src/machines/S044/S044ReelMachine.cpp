/*
 * Runs the reels of a heart game and the wheel that three or more hearts turn. While reels stop,
 * hearts tease the next one; decide() then counts them and calls for the bonus. presentBonus()
 * asks the server for the prize, takePrize() stores it in pickType, and play() steps from WinBonus
 * through ReadyBonus and BonusResult to showPrize(), which leads on to the jackpot, free games or
 * a plain count. A pickType below 0 means that no prize is at hand, and settleWheel() must restore
 * that before another wheel is turned.
 */
#include "machines/S044/S044ReelMachine.h"

#include <algorithm>
#include <array>

#include "engine/Class.h"

#include "foundation/DataManager.h"
#include "foundation/SoundManager.h"
#include "machines/S044/S044.h"
#include "machines/S044/S044UIInformation.h"
#include "machines/S044/S044UiAnimator.h"
#include "protocol/IWebResponse.h"
#include "rewards/ProcJackpotInfo.h"
#include "slot/PayLinesPool.h"
#include "slot/PayTable.h"
#include "slot/PickInfo.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/kit/ReelLineEffect.h"

namespace tessarine {

constexpr int mostAdded = 3;  // hearts; the slices after it are free games

const ReelSetData& S044ReelMachine::data() {
  static const ReelSetData data = [] {
    ReelSetData set = classicSet<States>();
    set.states.stopped = States::ResultReady;
    set.fillers.paid = {0, 1, 2, 3};
    // Makes four plants: two of heart for paid spins and two of freeHeart for free games.
    for (const bool inFreeGames : {false, false, true, true})
      set.fillers.plants.push_back({.symbol = inFreeGames ? freeHeart : heart, .inFreeGames = inFreeGames});
    set.fillers.opens = {-1, -1, -1, heart, heart, heart, -1, -1, -1};
    set.teaser.boost = 20;
    set.stop = {.snap = ReelSetData::Stop::Snap::AtOnce, .sound = "se_reelstop2"};
    set.frames = ReelSetData::Frames::of<ReelLineEffect::EffectType>();
    // A copy, so it has to follow the line that sets the frames.
    set.frames.bigWin = set.frames.win;
    set.payLines = {.margin = 0.8f};
    set.counter.place = {0, -246, 0};
    set.counterWait = 0.4f;
    set.buttonBack = 0;
    set.bigWin = 1.6f;
    set.freeRest = 1;
    set.saysBigWin = true;
    set.hasCycle = true;
    set.oneLine = set.allLines = 1.6f;
    set.lineSound = ReelSetData::LineSound::Never;
    set.betweenLines = Symbol::States::Hold;
    set.allLit = Symbol::States::On;  // as ShowWinSymbol() leaves them
    set.nothingWon.prompt = 0;
    set.winCounted.showsWin = true;
    return set;
  }();
  return data;
}

// ---- a spin ----

void S044ReelMachine::Spin() {
  // Puts pickType back to -1. With an old pick left in it, ReadyBonus would go ahead before the
  // new answer came.
  settleWheel();
  ClassicReelMachine::Spin();
}

int S044ReelMachine::heartsUpTo(int reel) const {
  int hearts = 0;
  for (int row = 0; row < payRows; ++row) {
    // Counts the given reel too. A reel of -1 gives 0, which lets CheckReelLineEffect() ask for
    // the reel before the first.
    for (int i = 0; i <= reel; ++i) hearts += isHeart(window(row, i));
  }
  return hearts;
}

// In free games one heart alone raises no hope.
bool S044ReelMachine::mayFollow(int reel) const {
  return reel < lastReelIndex && heartsUpTo(reel) >= (isFreeSpin() ? 2 : 1);
}

float S044ReelMachine::nextWait(int reel) {
  return mayFollow(reel) ? spinDelay : stopDuration;
}

void S044ReelMachine::CheckReelLineEffect(int reel) {
  if (wasStopped()) return;
  const int hearts = heartsUpTo(reel);
  const bool isLast = reel == lastReelIndex;
  // Before the last reel a new heart is enough; on the last it takes three in all. Hearts 1, 0, 1
  // over the reels sound on the first only, while 1, 1, 1 sound on each.
  if ((!isLast && hearts > heartsUpTo(reel - 1)) || hearts > 2) {
    playSound(fmt::format("se_specialstop{}", reel + 1));
    ShowWinSymbol(reel, isFreeSpin() ? freeHeart : heart, Symbol::States::Etc, Symbol::States::Base);
  }
  if (!mayFollow(reel)) return;
  // The rainbow of the reel before may still run, so it ends before another starts. The frame then
  // moves one reel on, which exists because mayFollow() refuses the last.
  endRainbow();
  startRainbow(1, true);
  stopSound(spinSound());
  showFrame(reel, data().frames.none);
  showFrame(reel + 1, data().frames.rainbow);
  for (const auto& other : reels) other->boost = data().teaser.boost;
}

void S044ReelMachine::allReelsRest() {
  stopRainbow();
  AllChangeReelLineEffect(data().frames.none);
  // Takes back the Etc state that the teasing gave to hearts, before the base class goes on.
  ChangeAllSymbolState(Symbol::States::Base);
  ClassicReelMachine::allReelsRest();
}

// ---- the answer ----

void S044ReelMachine::layWindow() {
  // The window itself is changed, before the base class lays it out, so later checks of it find
  // freeHeart as well. Outside free games the loop doesn't run.
  for (int row = 0; isFreeSpin() && row < payRows; ++row) {
    for (int reel = 0; reel < reelCols; ++reel) {
      if (window(row, reel) == heart) window(row, reel) = freeHeart;
    }
  }
  ClassicReelMachine::layWindow();
}

void S044ReelMachine::decide() {
  ClassicReelMachine::decide();
  // Covers the whole window. lookUp() adds the wheel's hearts to this count later.
  specialSymbolCount = heartsUpTo(lastReelIndex);
  if (specialSymbolCount >= 3) winBonus();
}

// A line pays for what its hearts stand for.
void S044ReelMachine::findLines() {
  takeLines([this](int line) {
    // Hearts are passed over from the left, and the first other symbol sets the pay: heart, heart,
    // 2 pays as a line of 2. The search stops at the last reel, so a line of hearts alone is
    // priced by its last heart and never read past its end.
    int reel = 0;
    const auto symbol = [&] { return window((*PayTable::payLines)(line, reel), reel); };
    while (reel < lastReelIndex && isHeart(symbol())) ++reel;
    return PayTable::Pay(symbol(), reelCols);
  });
}

// ---- what lights up ----

// The entry after the lines stands for the hearts.
void S044ReelMachine::ShowWinSymbol(const WinLine& line, Symbol::States) {
  // Such an entry has no row in payLines, so it must be caught before the lookup below.
  if (line.Line >= PayTable::payLines->rows()) {
    payLinesPool->HideAll();
    lightJackpot();
    return;
  }
  uiAnimator->HideWinSymbol(pickType);
  for (int reel = 0; reel < reelCols; ++reel) {
    const auto cell = cellAt((*PayTable::payLines)(line.Line, reel), reel);
    cell->ChangeState(cell->Equals(freeHeart) ? Symbol::States::On : Symbol::States::Win);
  }
}

// With those that the wheel has added.
void S044ReelMachine::lightJackpot() {
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int row = 0; row < payRows; ++row) {
      const auto cell = cellAt(row, reel);
      // Tells hearts by the window, which holds those that landed. The ones the wheel added are
      // only counted, so uiAnimator lights them by pickType at the end.
      if (isHeart(window(row, reel))) {
        cell->ChangeState(Symbol::States::Win);
      } else if (!cell->IsWinSymbol()) {
        cell->ChangeState(Symbol::States::Off);
      }
    }
  }
  uiAnimator->ShowWinSymbol(pickType);
}

void S044ReelMachine::showLine() {
  ClassicReelMachine::showLine();
  const auto& shown = reelSetInfo->winLineList;
  // With a count of 0 this wraps round to a huge index, and the size test below fails.
  const auto last = static_cast<std::size_t>(reelSetInfo->WinLineCount) - 1;
  if (last < shown.size() && shown[last].Line >= PayTable::payLines->rows())
    machine().ticker().ShowWinPayLine("Any {0} Win {1}", specialSymbolCount, prize(Coins), 6, true);
}

// ---- the wheel ----

void S044ReelMachine::play() {
  switch (GetState().as<States>()) {
    case States::ResultReady: {
      // The difference is the last reel's own hearts. A bonus waits 0.5 seconds if there are some
      // and 0.3 if not; without a bonus there is no wait.
      const bool hasLast = heartsUpTo(lastReelIndex) > heartsUpTo(lastReelIndex - 1);
      if (WaitForSeconds(!slotInfo().IsWinBonusGames ? 0 : hasLast ? 0.5f : 0.3f))
        ChangeState(States::Result);
      break;
    }
    case States::WinBonus:
      if (WaitForSeconds(1.6f)) ChangeState(States::ReadyBonus);
      break;
    case States::ReadyBonus:
      // Waits for as long as the request takes. Both its success and its failure call takePrize(),
      // which sets pickType to 0 or more and so lets the wheel go on.
      if (pickType >= 0) lookUp();
      break;
    case States::BonusResult:
      if (WaitForSeconds(14)) showPrize();
      break;
    case States::FreePlay:
      if (!WaitForSeconds(1.5f)) return;
      machine().showSign(RoundData::Moment::FreeSpin);
      machine().ticker().CountFreeGame(slotInfo().FreeGamesCount);
      nextFreeGame();
      break;
    default:
      ClassicReelMachine::play();
  }
}

void S044ReelMachine::presentBonus() {
  SlotInfo& info = slotInfo();
  playSound("se_bonuswin");
  playMusic({"bgm_bonus.mp3", 0.7f});
  PaylineReset();
  ChangeWinSymbol(Symbol::States::Base);
  AllChangeReelLineEffect(data().frames.win);
  lightJackpot();
  // The win is marked as taken, and the remaining flag tells endWheel() that there is a wheel to
  // close.
  info.IsWinBonusGames = false;
  info.IsRemainBonusGames(true);
  ProcJackpotInfo::is_play = false;
  enter(States::WinBonus);
  // Emptied before asking, so that after a failed request prize() finds 0 instead of an earlier
  // prize, and the wheel ends on pick 0.
  DataManager::Instance().pickInfo->dividendList.clear();
  const engine::Callback<> giveUp{this, [this] {
                                    showPickError();
                                    takePrize();
                                  }};
  askPick(machine(), Ask::PickEx2, {this, [this](IWebResponse&) { takePrize(); }}, giveUp);
}

std::uint64_t S044ReelMachine::prize(Entry entry) const {
  // The entry serves as an index, and a list too short for it counts as 0.
  const auto& list = DataManager::Instance().pickInfo->dividendList;
  return entry < list.size() ? list[entry] : 0;
}

// 0 for what is on no slice.
int S044ReelMachine::GetPickType() const {
  using Slices = std::array<std::uint64_t, 3>;
  // Picks 0 to 3 are added hearts and 4 to 6 the free games, in the order of this list. Outside
  // free games a prize of 10 games is at index 1, so the pick is 3 + 1 + 1 = 5.
  const Slices slices = isFreeSpin() ? Slices{2, 3, 5} : Slices{5, 10, 15};
  const auto games = std::find(slices.begin(), slices.end(), prize(Games));
  if (games != slices.end()) return mostAdded + 1 + static_cast<int>(games - slices.begin());
  return prize(Games) == 0 && prize(Added) <= mostAdded ? static_cast<int>(prize(Added)) : 0;
}

int S044ReelMachine::gamesWon() const {
  // Games that match no slice have pick 0, so they count as none here.
  return pickType > mostAdded ? static_cast<int>(prize(Games)) : 0;
}

// It is counted apart from what the lines have won.
void S044ReelMachine::takePrize() {
  // Set to zero so that the wheel's prize is counted alone; endWheel() sets the total to WinPayout
  // afterwards.
  slotInfo().WinTotalPayout = 0;
  slotInfo().WinTotalPayout2 = 0;
  pay(static_cast<double>(prize(Coins)));
  pickType = GetPickType();
}

void S044ReelMachine::lookUp() {
  machine().ticker().LookUp();
  ChangeWinSymbol(Symbol::States::Base);
  // Only picks up to 3 are hearts: 4 landed and pick 2 make 6. A higher pick stands for free games
  // and must not raise the count.
  if (pickType <= mostAdded) specialSymbolCount += pickType;
  uiAnimator->BonusGameStart(pickType);
  ChangeState(States::BonusResult);
}

void S044ReelMachine::showPrize() {
  ProcJackpotInfo::is_play = true;
  ChangeState(States::Ready);
  lightJackpot();
  // Must come before endWheel(), which leaves the music alone when free games have been won.
  if (gamesWon() > 0) winFreeGames();
  // Its line number lies past the real lines, which is how showLine() and ShowWinSymbol() know it.
  // Free games get no such entry.
  if (!isFreeSpin()) reelSetInfo->winLineList.push_back({PayTable::payLines->rows(), 0, 0});
  // Hearts from the reels and the wheel count together, so with nine needed, 7 landed and 2 added
  // are enough. The jackpot goes before the other outcomes.
  const bool isJackpot = specialSymbolCount >= jackpotHearts;
  if (isJackpot || gamesWon() == 0) uiAnimator->JackpotWin(specialSymbolCount, true);
  if (isJackpot) {
    reelSetInfo->SpecialSymbolCount = specialSymbolCount;
    presentJackpot();
  } else if (!isFreeSpin() && gamesWon() == 0 && winType() > WinType::Win) {
    slotInfo().IsGreaterThanWin = true;
    machine().ticker().Congratulations(0);
    enter(States::Win);
  } else {
    countWin();
  }
}

void S044ReelMachine::endWheel() {
  SlotInfo& info = slotInfo();
  // Several paths lead here, and this flag lets only the first of them close the wheel.
  if (!info.IsRemainBonusGames()) return;
  info.IsRemainBonusGames(false);
  info.WinTotalPayout = reelSetInfo->WinPayout;
  uiAnimator->JackpotWin(specialSymbolCount, false);
  if (!info.IsWinFreeGames) machine().startMusic();  // they have their own
}

void S044ReelMachine::settleWheel() {
  // Without a pick there is nothing to hide, so repeated calls do no harm.
  if (pickType < 0) return;
  uiAnimator->HideWinSymbol(pickType);
  uiAnimator->BonusGameResult();
  pickType = -1;
}

void S044ReelMachine::seen(Ready next) {
  endWheel();
  ClassicReelMachine::seen(next);
}

// The wheel's prize apart from what the lines have won.
std::uint64_t S044ReelMachine::counted() const {
  return slotInfo().WinTotalPayout;
}

// ---- free games ----

void S044ReelMachine::presentFreeGames() {
  // A series that already runs isn't started anew. The start has to come before startMusic(),
  // which picks the tune by whether free games run.
  if (!isFreeSpin()) machine().free.start(gamesWon(), reelSetInfo->WinPayout);
  machine().startMusic();
  machine().ticker().GetFreeCount(gamesWon());
  ChangeAllSymbolState(Symbol::States::Base);
  enter(States::FreePlay);
}

static const engine::Class<S044ReelMachine, ClassicReelMachine> declared("S044ReelMachine", [](auto& c) {
  c.field("uiAnimator", &S044ReelMachine::uiAnimator);
});

}  // namespace tessarine
