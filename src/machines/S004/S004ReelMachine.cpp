/*
 * Takes a reel set through spins, candies, jackpots and the bonus games that candies win. decide()
 * settles the outcome when the answer has come, before the reels show it; the landing methods then
 * only light what was marked in reelSetInfo. From there play() moves from state to state, with
 * routines and delayed callbacks between them while the state is Ready. A won bonus passes through
 * presentBonus(), RandomBonusGame() and the game itself to endBonusGame(), which returns to the
 * free games or to the base game.
 */
#include "machines/S004/S004ReelMachine.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/DataManager.h"
#include "foundation/SoundManager.h"
#include "machines/S004/S004.h"
#include "machines/S004/S004NeonsignEffect.h"
#include "machines/S004/S004Symbol.h"
#include "machines/S004/S004UIInformation.h"
#include "machines/S004/S004UIInterface.h"
#include "machines/S004/bonus/S004BonusGame.h"
#include "shell/Tween.h"
#include "slot/PayTable.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIButton.h"
#include "slot/kit/KitReel.h"

namespace tessarine {

using Effect = S004ReelLineEffect::EffectType;
using Sign = S004NeonsignEffect::State;
using StopOrder = S004ReelMachine::StopOrder;

// The digits count reels from 1, the values from 0: arr231 stops the second reel first and the
// first one last.
const StopOrder S004ReelMachine::arr123{0, 1, 2}, S004ReelMachine::arr132{0, 2, 1},
    S004ReelMachine::arr213{1, 0, 2}, S004ReelMachine::arr231{1, 2, 0}, S004ReelMachine::arr312{2, 0, 1},
    S004ReelMachine::arr321{2, 1, 0};

const ReelSetData& S004ReelMachine::setData() {
  static const ReelSetData data = [] {
    ReelSetData set;
    set.log = "ReelMachine";
    set.resultLog = "S004ReelMachine.OnResponseSuccess():: ";
    set.states = ReelSetData::States::of<States>();
    set.fillers = {
        .free = {0, 1, 2, 3, 4, 5, 6, 7, SymbolType::Jackpot}, .hasBlanks = true, .waitsForTurn = true};
    set.teaser.rule = ReelSetData::Teaser::Rule::Leading;
    set.jackpot = {.symbol = SymbolType::Jackpot};
    set.jackpotSound = "me_pickstart";
    set.payLines.margin = 0.7f;
    set.buttonRests = 0.5f;
    set.oneLine = 1.3f;
    set.allLines = 3;
    set.featureOver = {.words = Rest::Words::Congratulations, .prompt = 5.0f};
    return set;
  }();
  return data;
}

S004UIInterface& S004ReelMachine::stage() const {
  return *machine().uiInterface;
}

// True from the moment play() leaves WinBonus until endBonusGame(). Landing, sounds and candies
// branch on it, so the flag must change at these two places and not during a spin.
bool S004ReelMachine::isBonusSpin() const {
  return slotInfo().IsRemainBonusGames();
}

void S004ReelMachine::Init(Slot& slot, int index, int payLines) {
  KitReelMachine::Init(slot, index, payLines);
  // hasCandy() reads this grid, so it needs its size before the first answer comes.
  arrCandyServerData = Grid(reelRows, reelCols);
  hideFrames();
}

// Each reel begins with a sweet or with a gap.
void S004ReelMachine::RandomReelSymbols(int mode) {
  KitReelMachine::RandomReelSymbols(mode);
  for (int reel = 0; reel < reelCols; ++reel) {
    if (engine::Random::below(2) == 0) continue;
    // Swaps neighbours, so that sweet, gap, sweet, gap becomes gap, sweet, gap, sweet. In a strip
    // of odd length the last symbol stays where it is.
    for (int i = 0; i + 1 < reelStripsLength; i += 2) std::swap(reelStrips(reel, i), reelStrips(reel, i + 1));
  }
}

// The girl's boxes show no lines.
void S004ReelMachine::drawLines() {
  if (reelSetIndex == 0) KitReelMachine::drawLines();
}

// ---- a frame ----

void S004ReelMachine::play() {
  // WaitForSeconds() is false until the time is up, so a state that waits is simply entered again
  // at the next call. A case that starts something longer goes to Ready first, or it would start
  // it again each time.
  switch (GetState().as<States>()) {
    case States::WinBonus:
      if (!WaitForSeconds(2)) return;
      // Cleared before the game begins, so that the big win popup can't show the chips of an
      // earlier one.
      machine().bonusWinChip = 0;
      slotInfo().IsWinBonusGames = false;
      slotInfo().IsRemainBonusGames(true);
      machine().HideNeonsign();
      ChangeState(States::Ready);
      run(RandomBonusGame());
      break;
    case States::WinBonusEffect:
      if (!WaitForSeconds(1)) return;
      ChangeState(States::Ready);
      hideFrames();
      // The game exists, because namesGame() was asked before the bonus was won. It begins in the
      // callback, not with this call.
      stage().PlayCandyAnimation({this, [this] { ChangeState(States::BonusGameUpdate); }},
                                 *machine().BonusGame(spinInfo.BonusGameNo));
      break;
    case States::BonusGameUpdate:
      machine().arrBonusGames.front()->GameUpdateCall();
      break;
    case States::BonusGamesResult:
      if (WaitForSeconds(1)) endBonusGame();
      break;
    case States::FreeGamesResult:
      if (WaitForSeconds(1)) collectCandies();
      break;
    case States::FreeGamesEnd:
      seen(Ready::FeatureOver);
      break;
    case States::WinJackpot:
      if (!WaitForSeconds(1)) return;
      // The symbols light up after one second, and after another the machine takes over with its
      // own Jackpot state.
      ChangeWinSymbol(Symbol::States::Win);
      playSound("me_congratulation.mp3");
      ChangeState(States::WinJackpotEffect);
      break;
    case States::WinJackpotEffect:
      if (!WaitForSeconds(1)) return;
      hideFrames();
      ChangeAllSymbolState(Symbol::States::Base);
      ChangeState(States::Ready);
      machine().ChangeState(S004::States::Jackpot);
      break;
    case States::WinCounted:
      if (WaitForSeconds(1.5f)) SetReadyPopup(Ready::WinCounted);
      break;
    default:
      KitReelMachine::play();
  }
}

// ---- a spin ----

void S004ReelMachine::Spin() {
  // What the last spin left is cleared before the base class starts the reels. Otherwise candies
  // already lit would not light again, and an old big win could be celebrated.
  candyCount = 0;
  isCandyAniPlays = {};
  isBonusGameBigWin = isGirlSpin_ = false;
  arrNextIndex = arr123;
  hideFrames();
  stage().BonusWinEnd();
  KitReelMachine::Spin();
  // The further boxes spin without it, so that they don't start the effect of the machine again.
  if (reelSetIndex == 0) machine().OnSpinEffect();
}

// The pointers are borrowed, and the reels stay with the set. With arr213 the result is reels 1, 0
// and 2.
std::vector<KitReel*> S004ReelMachine::stopOrder() const {
  std::vector<KitReel*> order;
  for (const int reel : arrNextIndex) {
    order.push_back(static_cast<KitReel*>(reels[reel].get()));
  }
  return order;
}

void S004ReelMachine::OnClickStopButton() {
  hideFrames();
  KitReelMachine::OnClickStopButton();
}

void S004ReelMachine::fail() {
  endRainbow();
  hideFrames();
  KitReelMachine::fail();
  if (!machine().isUnread()) return;
  // The window can't be shown, but the server waits for the bonus game that it has won.
  spinInfo = DataManager::Instance().GetSpinInfo(0);
  // Without a bonus game the failure stands as the base class has handled it.
  if (!namesGame()) return;
  slotInfo().IsResponseError = false;
  isReadyToStopReels = true;  // the curtain asks
  winBonus();
  SetReadyPopup(Ready::NothingWon);
}

// ---- the answer ----

void S004ReelMachine::layWindow() {
  const std::vector<int>& candies = spinInfo.itemList;
  // A fresh grid drops the candies of the last spin. It stays empty in a bonus spin, and places
  // missing from a short list count as no candy.
  arrCandyServerData = Grid(reelRows, reelCols);
  for (int i = 0; i < reelRows * reelCols && !isBonusSpin(); ++i) {
    const auto place = static_cast<std::size_t>(i);
    // The list runs row by row: with 3 reels, entry 5 is row 5 / 3 = 1 and reel 5 % 3 = 2.
    if (place < candies.size()) arrCandyServerData(i / reelCols, i % reelCols) = candies[place];
  }
  KitReelMachine::layWindow();
}

// Candies come before a jackpot, and after what the lines pay. Beside a jackpot symbol they count, but aren't
// seen.
void S004ReelMachine::decide() {
  constexpr int none = ReelSetData::Special::none;
  // The developers' choice replaces a game that the answer names, but never creates one.
  if (machine().GameSelectNumber > 0 && spinInfo.BonusGameNo > 0)
    spinInfo.BonusGameNo = machine().GameSelectNumber;
  specialSymbolCount = PayTable::CheckAllSpecialSymbol(window, *reelSetInfo, none, none, data.jackpot.symbol);
  candyCount = CheckCandySymbol();
  if (isFreeSpin()) slotInfo().FreeGamesSubCount += candyCount;
  // In free games the answer also knows of candies in rounds that couldn't be shown.
  if (namesGame() && (candyCount > 2 || isFreeSpin())) {
    winBonus();
    winLines();
    // Written after winLines(), so that it holds whatever the lines have set.
    slotInfo().IsGreaterThanWin = false;
  } else if (isWon(data.jackpot)) {
    winJackpot();
  } else {
    winLines();
  }
  // Has to follow the counting. Two candies beside a jackpot symbol in a free game still add 2 to
  // FreeGamesSubCount, though dress() now finds none.
  if (reelSetInfo->HasJackpotSymbol) arrCandyServerData = Grid(reelRows, reelCols);
}

// Counts cells but marks reels: two candies on one reel add 2 and set one mark. The marks decide
// later which reels raise hope, light up and get a frame.
int S004ReelMachine::CheckCandySymbol() {
  int count = 0;
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int row = 0; row < reelRows; ++row) {
      if (!hasCandy(row, reel)) continue;
      reelSetInfo->arrSpecialSymbol.at(reel) = true;
      reelSetInfo->HasBonusGameSymbol = true;
      ++count;
    }
  }
  return count;
}

bool S004ReelMachine::hasCandy(int row, int reel) const {
  return arrCandyServerData(row, reel) == 1 && window(row, reel) != SymbolType::Blank;
}

bool S004ReelMachine::hasCandy(int reel) const {
  for (int row = 0; row < reelRows; ++row) {
    if (hasCandy(row, reel)) return true;
  }
  return false;
}

// To which the candies lead.
bool S004ReelMachine::namesGame() const {
  // Number 0 is the dispatcher and is not a game to be won. A number for which the machine has no
  // game counts as none.
  return spinInfo.BonusGameNo > 0 && machine().BonusGame(spinInfo.BonusGameNo);
}

// In free games it is paid like a line.
void S004ReelMachine::winJackpot() {
  if (isFreeSpin()) {
    pay(jackpotCoins());
    won(Outcome::Win);
  } else {
    KitReelMachine::winJackpot();
  }
}

// ---- as the reels land ----

void S004ReelMachine::dress(int row, int reel, S004Symbol& cell) {
  // Called for cells without a candy too, so that a cell used before loses the one it carried.
  cell.CandyCheck(hasCandy(row, reel));
}

void S004ReelMachine::reelLands(KitReel& reel) {
  if (isBonusSpin()) {
    // The game decides which reels are heard. After a stop they come down together, and the last
    // one speaks for all.
    if (game().isHeard(reel.index) && (!wasStopped() || isLast(reel))) playSound(data.landSound);
    return;
  }
  if (isFreeSpin() && hasCandy(reel.index)) machine().ticker().ShowAddCandy();
  // Heard while the run from the left is unbroken: with a count of 2, reel 1 is heard and reel 2
  // is not.
  if (!wasStopped() && reel.index < reelSetInfo->SpecialSymbolCount) playSound("se_specialstop.mp3");
  KitReelMachine::reelLands(reel);
}

// What lies on the first reels raises hope for the next one.
void S004ReelMachine::CheckReelLineEffect(int reel) {
  // Candies on all three reels raise the count to 1, 2 and 3, and each time the frame moves one
  // reel on until the last one ends the rainbow. If reel 1 has none, the count is still 1 and
  // giveUp() clears everything. If only reel 1 has one, the count of 1 isn't above its index, so
  // no frame appears.
  const ReelSetInfo& info = *reelSetInfo;
  const bool isCandy = info.HasBonusGameSymbol;
  if (wasStopped() || isBonusSpin() || !(isCandy || info.HasJackpotSymbol)) return;
  int& count = reelSetInfo->SpecialSymbolCount;
  if (!info.arrSpecialSymbol.at(reel)) {
    if (count > 0) giveUp();
    return;
  }
  ++count;
  if (isCandy) {
    machine().OnAdventCandy(reel);
  } else {
    machine().OnAdventJackPotSymbol();
  }
  if (reel == 0) {
    machine().sign().Show(isCandy ? Sign::BonusSymbol : Sign::JackpotSymbol);
    startRainbow(1, true);
  }
  if (count <= reel) return;
  showFrame(reel, Effect::RainbowStop);
  if (IsLastReel(reel)) {
    endRainbow();
  } else {
    showFrame(reel + 1, isCandy ? Effect::Candy : Effect::Jackpot);
  }
}

void S004ReelMachine::giveUp() {
  endRainbow();
  hideFrames();
  machine().HideNeonsign();
}

void S004ReelMachine::hideFrames() {
  for (const auto& frame : arrReelLineEffect) frame->setActive(false);
}

void S004ReelMachine::SetForcedStopReels() {
  KitReelMachine::SetForcedStopReels();
  const SlotInfo& info = slotInfo();
  hideFrames();
  // CheckReelLineEffect() does nothing once the reels were stopped, so the frames of a win are set
  // here in one go. Marks without a win get none.
  for (int reel = 0; reel < reelCols; ++reel) {
    if ((info.IsWinBonusGames || info.IsWinJackpot) && reelSetInfo->arrSpecialSymbol.at(reel))
      showFrame(reel, Effect::RainbowStop);
  }
  if (info.IsWinJackpot) playSound("se_specialstop.mp3");
  playSound(info.IsWinBonusGames ? "se_bonusstop.mp3" : "se_uistop");
  endRainbow();
}

void S004ReelMachine::allReelsRest() {
  if (isBonusSpin()) {
    bonusReelsRest();
    return;
  }
  if (isFreeSpin()) machine().ticker().EndCandy();
  KitReelMachine::allReelsRest();
  if (!slotInfo().IsWinBonusGames) return;
  // Replaces the state that the base class has set and holds the result back for 1.5 seconds, so
  // that the last candies can be seen.
  ChangeState(States::Ready);
  after(object(), 1.5f, {this, [this] { ChangeState(States::Result); }});
}

// ---- candies that light up ----

// Those that belong to a run from the left; in free games all of them, because they are collected.
void S004ReelMachine::ShowWinCandySymbol(int reel) {
  const auto& marked = reelSetInfo->arrSpecialSymbol;
  // In the base game reel 2 lights up only if reels 0 and 1 are marked. In free games it does so
  // anyway, and without a mark on reel 0 the win effect is added.
  if (isFreeSpin()) {
    if (reel > 0 && !marked.front()) machine().OnBonusWinEffect();
  } else if (reel > 0 && !(marked.front() && marked.at(reel - 1))) {
    return;
  }
  lightCandy(reel);
}

void S004ReelMachine::lightCandy(int reel) {
  bool& isLit = isCandyAniPlays.at(reel);
  // Ends at the first candy from the top, so one cell for each reel lights up and sounds once.
  for (int row = 0; row < reelRows && !isLit; ++row) {
    if (!hasCandy(row, reel)) continue;
    isLit = true;
    cellAt(row, reel)->ChangeState(Symbol::States::PreWin);
    after(object(), 0.1f, {this, [this] { playSound("se_bonusstop.mp3"); }});
  }
}

// ---- the result ----

void S004ReelMachine::present() {
  machine().OnSlotSpinStop();
  if (isFreeSpin()) {
    // Collecting comes first in free games; collectCandies() then calls the base class to present
    // the win.
    enter(States::FreeGamesResult);
  } else {
    KitReelMachine::present();
  }
}

void S004ReelMachine::presentLines() {
  KitReelMachine::presentLines();
  machine().OnWinEffect();
}

// The lines stay lit for a moment, unless something follows by itself.
void S004ReelMachine::winCounted() {
  if (isFreeSpin() || slotInfo().IsWinBonusGames) {
    KitReelMachine::winCounted();
  } else {
    enter(States::WinCounted);
  }
}

void S004ReelMachine::lightJackpot() {
  ShowWinSymbol(data.jackpot.symbol);
  machine().OnBigWinOrMore();
}

void S004ReelMachine::presentNothing() {
  machine().HideNeonsign();
  KitReelMachine::presentNothing();
}

// ---- the roulette ----

void S004ReelMachine::presentBonus() {
  machine().uiButton->ChangeState(UIButton::State::FreeBonusStop, slotInfo().IsAutoPlay);
  playSound("me_congratulation.mp3");
  machine().ticker().Congratulations(0);
  machine().OnBonusWinEffect();
  // Reels that lit up while landing would be skipped below if their flags stayed set. All symbols
  // go dark first, so that the candies stand out.
  isCandyAniPlays = {};
  PaylineReset();
  ChangeAllSymbolState(Symbol::States::Off);
  for (int reel = 0; reel < reelCols; ++reel) lightCandy(reel);
  enter(States::WinBonus);
}

// Characters light up, ever slower, and at last the one whom the server has chosen. Who wins again by three
// candies at once learns it without them.
engine::Routine S004ReelMachine::RandomBonusGame() {
  struct Pace {
    int steps;
    float seconds;
  };
  // Kept in the routine, so that the number shown stays the same through all the waiting.
  const int chosen = spinInfo.BonusGameNo;
  PaylineReset();
  hideFrames();
  machine().sign().Show(Sign::Down);
  const bool isAgain = stage().BonusWin(isFreeSpin(), candyCount);
  if (isFreeSpin()) stage().FreeEnd();
  co_await engine::seconds(2);
  machine().ticker().HideCountSprite();
  machine().ticker().GoodLuck();
  if (!isAgain) {
    // The 24 steps last 2.6 + 0.25 + 2.1 + 1.2 = 6.15 seconds.
    for (const Pace pace : {Pace{13, 0.2f}, Pace{1, 0.25f}, Pace{7, 0.3f}, Pace{3, 0.4f}}) {
      for (int step = 0; step < pace.steps; ++step) {
        stage().CharecterHideAll();
        stage().RandomPattern(1);
        co_await engine::seconds(pace.seconds);
      }
    }
    stage().CharecterHideAll();
    co_await engine::seconds(0.4f);
  }
  // The chosen number rules the characters, the ticker and the colour of the sign, and these must
  // agree. play() opens the game two seconds later, from WinBonusEffect.
  stage().ShowBonusSelect(chosen, "Charecter_on", "Charecter_off");
  machine().ticker().SelectGameInfomation(chosen);
  machine().sign().SetColor(chosen);
  machine().OnBonusWinEffect();
  playSound("se_characterwin.mp3");
  if (isFreeSpin()) stage().HideCandy(slotInfo().FreeGamesSubCount);
  co_await engine::seconds(2);
  enter(States::WinBonusEffect);
}

// ---- after a bonus game ----

void S004ReelMachine::endBonusGame() {
  constexpr float curtain = 4.2f;
  SlotInfo& info = slotInfo();
  S004BonusGame& games = *machine().arrBonusGames.front();
  stopMusic();
  // Both flags go before the next step is chosen, since isBonusSpin() would otherwise still treat
  // the coming spin as one of the bonus game.
  info.IsRemainBonusGames(false);
  info.IsWinBonusGames = false;
  PaylineReset();
  ChangeAllSymbolState(Symbol::States::Base);
  stage().CharecterBaseAll();
  machine().sign().SetColor(isFreeSpin() ? 1 : 0);
  // play() would call this method again if the state stayed BonusGamesResult.
  ChangeState(States::Ready);
  if (isFreeSpin()) {
    info.IsFreeGamesPlayBgm = true;  // with the next of them
    const engine::Callback<> goOn{this, [this] { ChangeState(States::FreeGamesEnd); }};
    // After the wheel the free games go on at once; after the other games they wait for the candy
    // animation to call back.
    if (games.GetGameType() == S004BonusGame::GameType::WHEELGAME) {
      goOn();
    } else {
      stage().PlayCandyAnimation(goOn, games);
    }
    return;
  }
  stage().PlayCandyAnimation({}, games);
  machine().ticker().HideCountSprite();
  // The delay covers the curtain. With a big win the popup comes between, and its button leads to
  // FeatureOver as well.
  after(object(), curtain, {this, [this] {
                              machine().startMusic();
                              if (isBonusGameBigWin) {
                                machine().ChangeState(S004::States::BonusBigWin);
                              } else {
                                seen(Ready::FeatureOver);
                              }
                            }});
}

// The spins of the game have taken the button.
void S004ReelMachine::goOn(Ready next) {
  if (presentNext()) return;
  // The button is set after the base class has gone on, so that this state is the one that stays.
  KitReelMachine::goOn(next);
  if (next != Ready::FeatureOver) return;
  machine().uiButton->ChangeState(slotInfo().IsAutoPlay ? UIButton::State::EnableAuto
                                                        : UIButton::State::EnableSpin);
}

// ---- free games ----

void S004ReelMachine::collectCandies() {
  // A reference, so the remainder is kept in SlotInfo for the next free game. The stage is shown
  // the count before three are taken away.
  int& candies = slotInfo().FreeGamesSubCount;
  stage().ShowCollectCandy(candies);
  machine().sign().SetColor(1);
  // 4 candies leave 1, and 2 stay 2. If the answer won a game with only 2 counted, max() keeps the
  // rest at 0 instead of -1.
  if (candies > 2 || slotInfo().IsWinBonusGames) candies = std::max(0, candies - 3);
  // Calls the base class by name, because present() of this class would enter FreeGamesResult once
  // more.
  KitReelMachine::present();
}

void S004ReelMachine::seen(Ready next) {
  if (presentNext()) return;
  if (isFreeSpin()) {
    ChangeAllSymbolState(Symbol::States::Base);
    if (!machine().isRunOver()) stage().StartFreeGame();
  }
  KitReelMachine::seen(next);
}

// ---- what clips of the template may ask for ----

void S004ReelMachine::OnStartFreeGame() {
  slotInfo().IsRemainFreeGames(true);
  slotInfo().IsFreeGamesPlayBgm = true;
  playSound("me_freestart");
  // Joins the free games where a bonus game inside them ends: play() calls seen() with FeatureOver
  // from that state.
  ChangeState(States::FreeGamesEnd);
}

void S004ReelMachine::OnEndBonusOrFreeGame() {
  machine().free.goOn();
}

void S004ReelMachine::OnClickReelStopButton(int reel) {
  // Marks this reel alone; the others run on. An index without a reel throws.
  reels.at(reel)->isForcedStopReel = true;
}

// ---- the frames ----

S004ReelLineEffect::S004ReelLineEffect()
    : Look({{EffectType::Candy, clip("RainBow")},
            {EffectType::Jackpot, clip("RainBow")},
            {EffectType::RainbowStop, clip("RainBowStop")}}) {}

void S004ReelLineEffect::Show(StateValue effect) {
  // hideFrames() leaves the frames inactive, so a frame is switched on before its clip is chosen.
  setActive(true);
  Look::Show(effect);
}

static const engine::Class<S004ReelLineEffect, Look> declaredFrame("S004ReelLineEffect");
static const engine::Class<S004ReelMachine, KitReelMachine> declared("S004ReelMachine", [](auto& c) {
  c.field("YellowLineEff", &S004ReelMachine::YellowLineEff);
  c.method("OnStartFreeGame", &S004ReelMachine::OnStartFreeGame);
  c.method("OnEndBonusOrFreeGame", &S004ReelMachine::OnEndBonusOrFreeGame);
  c.method("OnClickReelStopButton", &S004ReelMachine::OnClickReelStopButton);
});

}  // namespace tessarine
