/*
 * Runs a round from the answer to its celebration. readWindow() splits the answer into symbols and
 * coin values, decide() picks jackpot, coin bonus or lines, and the present methods show the
 * choice. On paid spins the coins also fly into the box, and two flags, coinsAreIn_ and
 * waitsForCoins_, settle whether the flight or the win count moves the round on. play() times the
 * waiting states; other steps hang on delayed callbacks or clips, often with the state parked at
 * Ready. A burst box leads to free games, where a teaser spin changes strips, stop order and
 * waits.
 */
#include "machines/S052/S052ReelMachine.h"

#include <algorithm>
#include <utility>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "machines/S052/S052BoardCoin.h"
#include "machines/S052/S052BonusSymbolManager.h"
#include "machines/S052/S052Popup.h"
#include "machines/S052/S052ReelLineEffect.h"
#include "machines/S052/S052Symbol.h"
#include "shell/Tween.h"
#include "slot/MachineData.h"
#include "slot/PayTable.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UINormalWin.h"
#include "slot/UINumber.h"
#include "slot/kit/KitReel.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {
namespace {

using Board = S052Popup::BoardType;
using Cell = Symbol::States;
using CoinEffect = S052BoardCoin::CoinEffect;
using Frame = S052ReelLineEffect::EffectType;
using engine::Random;

constexpr int plainCoin = 8, leastValued = 100;  // as the answer has them: a value is sent ten times as high
constexpr int bonusReels = 3;                    // from the left, with a coin each, win the coin bonus
constexpr int betLevels = 4;

// Built on the first call and kept for good, so the reference handed to the base constructor stays
// valid.
const ReelSetData& setData() {
  static const ReelSetData data = [] {
    ReelSetData data;
    data.resultLog = "SxxxReelMachines.OnResponseSuccess():: ";
    data.states = ReelSetData::States::of<S052ReelMachine::States>();
    data.fillers.opens = {2, 7, 23, 7, 1, 0, 20, 22, 20, 0, 5, 23, 22, 23, 5};
    data.stop = {.snap = ReelSetData::Stop::Snap::AtOnce, .sound = "se_reelstop5"};
    data.landSound = {};
    data.countsGamesApart = true;
    data.metersRiseWithoutBet = false;
    data.payLines = {.form = ReelSetData::PayLines::Form::OneColor, .color = {1, 0.58f, 0.043f, 1}};
    data.counter.place = {0, -310, 0};
    data.counterWait = 0.3f;
    data.bigWin = 2.3f;
    data.jackpotWin = 1.5f;
    data.freeRest = 1;
    data.jackpotSound = "me_congratulation";
    data.oneLine = 1.5f;
    data.lineSound = ReelSetData::LineSound::FirstPass;
    data.allLit = Cell::Win;
    data.nothingWon = {};
    data.featureOver = {.showsWin = true};
    return data;
  }();
  return data;
}

}  // namespace

S052ReelMachine::S052ReelMachine() : KitReelMachine(setData()) {}

void S052ReelMachine::Init(Slot& slot, int index, int payLines) {
  KitReelMachine::Init(slot, index, payLines);
  const std::string file = "Slot{}_ReelSymbol_Info";
  jsonReelStrips = readStrips(file, "W", 1);
  jsonFreeReelStrips = readStrips(file, "F", 1);
  jsonFreeBigReelStrips = readStrips(file, "B", 1);
  arrDownSymbolIndex = {0, 1, 2, 3};
  arrUpSymbolIndex = {4, 5, 6, 7};
  // The chances are read before any coin gets a value, since each draw below looks into
  // coinChances_.
  readCoinChances();
  coinValues_ = Grid(reelRows, reelCols);
  eachCoin([this](S052Symbol& coin, int row, int reel) {
    // The drawn value goes to the table as well as to the picture, so that coinValue() agrees with
    // what the first window shows before any answer has come.
    coin.SetBonusDivided(coinValues_(row, reel) = GetBonusSymbolDivied());
  });
  if (!jsonReelStrips.empty()) {
    // Each reel starts at a random place of its strip; without strips there would be no range to
    // draw from.
    for (const auto& reel : reels) reel->stopIndexCount = Random::below(jsonReelStrips.cols());
  }
  bonusSymbolManager->CreateBonusSymbol();
  const auto& told = slotInfo().paddleList;
  // Levels count from 1 and pigs from 0: a told level of 3 shows pig 2. A told 0 asks for pig -1,
  // which SetBox() ignores.
  BoxLevelIndex = told.empty() ? 1 : static_cast<int>(told.front());
  uiPopup->SetBox(BoxLevelIndex - 1);
}

void S052ReelMachine::readCoinChances() {
  // Turns rows, one for each coin value, into a table by bet level and value. The rows must stand
  // in the order of bonusSymbolDivided and not outnumber it, since GetBonusSymbolDivied() uses the
  // same position for both and at() throws beyond the end.
  readMachineData("Slot52_Bonus_CoinWin_Info",
                  "S052ReelMachine:: ", "S052ReelMachine:: ", [this](const engine::Json& rows) {
                    Grid chances(betLevels, rows.size());
                    for (int value = 0; value < rows.size(); ++value) {
                      for (int level = 0; level < betLevels; ++level)
                        chances(level, value) = rows.at(value).at(fmt::format("R{}", level + 1)).asInt();
                    }
                    coinChances_ = std::move(chances);
                  });
}

int S052ReelMachine::GetJsonReelStripsSymbolIndex(int jsonData) const {
  // The strips have codes of their own for the coin and the jackpot symbol; the base class
  // translates the others.
  if (jsonData == 30) return SymbolType::Bonus;
  if (jsonData == 40) return SymbolType::Jackpot;
  return KitReelMachine::GetJsonReelStripsSymbolIndex(jsonData);
}

// ---- coins ----

S052Symbol& S052ReelMachine::cell(int row, int reel) const {
  return static_cast<S052Symbol&>(*cellAt(row, reel));
}

// By reel, each from the top.
template <class F>
void S052ReelMachine::eachCoin(F&& visit) const {
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int row = 0; row < reelRows; ++row) {
      if (window(row, reel) == SymbolType::Bonus) visit(cell(row, reel), row, reel);
    }
  }
}

// The highest value has the first chance; the lowest needs none.
int S052ReelMachine::GetBonusSymbolDivied() const {
  // Bet levels above the last column of chances share that column.
  const int level = std::min(BetLevel, betLevels - 1);
  // A chance counts only once all higher values have failed. With three values and chances of 100
  // for the highest and 200 for the middle one, the middle comes up in 0.9 x 200 = 180 of 1000
  // draws and the lowest in the remaining 720.
  for (int value = coinChances_.cols() - 1; value > 0; --value) {
    if (Random::below(1000) < coinChances_(level, value)) return bonusSymbolDivided.at(value);
  }
  return bonusSymbolDivided.at(0);
}

bool S052ReelMachine::CheckCoinRainbow(int reel) const {
  // Goes from the given reel back to the first, so one reel without a coin breaks the chain. A
  // negative reel leaves nothing to check and gives true.
  for (; reel >= 0; --reel) {
    if (!PayTable::CheckReelSpecialSymbol(window, SymbolType::Bonus, reel)) return false;
  }
  return true;
}

int S052ReelMachine::nextCoin() const {
  const auto next = static_cast<std::size_t>(showBonusSymbolCount);
  // Past the last coin this is 0, which SetBonusDivided() shows as no number.
  return next < bonusSymbolDividedList.size() ? bonusSymbolDividedList[next] : 0;
}

void S052ReelMachine::flyCoins(bool roundWaits, engine::Callback<> landed) {
  ChangeState(States::Ready);
  // Both flags are set before the flight starts, so that coinsArrived() finds them right however
  // soon it is called.
  coinsAreIn_ = false;
  waitsForCoins_ = roundWaits;
  bonusSymbolManager->MoveCoinEvent(std::move(landed));
}

// The round waits for them if they burst the pig, if they flew after a celebration, or if its win was counted
// sooner. Else it has gone on by itself.
void S052ReelMachine::coinsArrived() {
  CheckBoxLevel();
  if (bonusSymbolManager->isFlying()) return;  // those were of the round before
  coinsAreIn_ = true;
  // Taking the flag down here lets one arrival release the round only once.
  if (!std::exchange(waitsForCoins_, false)) return;
  Debug::Log("CoinShot");
  enter(States::CoinProductionEnd);
}

void S052ReelMachine::CheckBoxLevel() {
  // While the answer still holds free games the level stays as it is; endFreeGames() clears that
  // count, and a later arrival may then bring the new box.
  if (BoxLevelIndex == spinInfo.Multiplier || spinInfo.FreeGameCount > 0) return;
  BoxLevelIndex = spinInfo.Multiplier;
  uiPopup->SetBox(BoxLevelIndex - 1);
}

// ---- states ----

void S052ReelMachine::play() {
  switch (GetState().as<States>()) {
    case States::FreeStart:
      if (WaitForSeconds(1)) startFreeGames();
      break;
    case States::FreePlay:
      if (!WaitForSeconds(1)) break;
      machine().startFreeMusic();
      nextFreeGame();
      break;
    case States::BonusGameStart:
      if (WaitForSeconds(4)) goOnWithBonus();
      break;
    case States::BonusGame:
      // This must run once for each coin, so the state moves on at once and BonusGameEnd does the
      // waiting. A coin takes 0.7 s there and 0.5 s in collectCoin(): three coins need about 3.6
      // s.
      bonusCoin(showBonusSymbolCount).ShowBonusSymbol(nextCoin());
      ChangeState(States::BonusGameEnd);
      break;
    case States::BonusGameEnd:
      if (WaitForSeconds(0.7f)) collectCoin();
      break;
    case States::BonusReslut:
      if (WaitForSeconds(myInfo().UseItemBooster() ? 4 : 3)) leaveBonus();
      break;
    case States::CoinProductionEnd:
      if (!WaitForSeconds(1)) break;
      // Leaves the state before the next step, as burstBox() sets none itself and this wait would
      // otherwise end again.
      ChangeState(States::Ready);
      if (slotInfo().IsWinFreeGames) {
        Debug::Log("CoinProductionEnd Next FreeGame");
        burstBox();
      } else {
        Debug::Log("CoinProductionEnd Next Not FreeGame");
        seen(Ready::WinCounted);
      }
      break;
    default:
      KitReelMachine::play();
  }
}

// ---- a spin ----

void S052ReelMachine::Spin() {
  KillTween(object());  // what was still to come of the last round
  eachCoin([](S052Symbol& coin, int, int) { coin.ShowBonusBase(); });
  AllChangeReelLineEffect(Frame::None);
  KitReelMachine::Spin();
  // With waitsForCoins_ down, coins still flying from the last round can't push this one on.
  // coinsAreIn_ is left alone, because such coins may really be in the air.
  coinProduction = BigWinSpinChance = waitsForCoins_ = false;
  showBonusSymbolCount = 0;
  bonusSymbolIndexList.clear();
  bonusSymbolDividedList.clear();
  if (firstFreeSpin_) bonusSymbolManager->StartCoinShow();
}

// What shows beside the window after a stop. No coin comes there on every other reel.
void S052ReelMachine::fillStrips() {
  const int symbols = static_cast<int>(Slot::dicSymbolMapping->size());
  for (int reel = 0; reel < reelCols; ++reel) {
    // On reels 0, 2 and 4 a draw of the last symbol becomes the one before it. With 10 symbols a 9
    // turns into 8, which so comes twice as often there.
    const int highest = reel % 2 == 0 ? symbols - 2 : symbols - 1;
    for (int position = 0; position < reelStripsLength; ++position)
      reelStrips(reel, position) = Slot::GetServerSymbolIndex(std::min(Random::below(symbols), highest));
  }
}

std::vector<KitReel*> S052ReelMachine::stopOrder() const {
  const auto order = KitReelMachine::stopOrder();
  if (!BigWinSpinChance) return order;
  // Needs five reels: the outer pair goes first, then the inner pair, then the middle one.
  return {order[0], order[4], order[1], order[3], order[2]};
}

void S052ReelMachine::reelSpins(KitReel& reel) {
  if (!isFreeSpin() && isLast(reel)) SoundManager::Instance().Play(spinSound(), 0.5f, true);
}

float S052ReelMachine::nextWait(int reel) {
  // In the order 0, 4, 1, 3, 2 there is no wait after reels 0 and 1, so 4 lands with 0 and 3 with
  // 1; the usual wait comes after each pair.
  if (BigWinSpinChance) return reel < 2 ? 0 : stopDuration;  // two land together
  int& jackpots = reelSetInfo->PreSpecialSymbolCount;
  // A running sum, so this may be called only once for each reel, from the left. It equals reel +
  // 1 while every reel so far has added one. A jackpot symbol slows the next reel from the first
  // reel on, coins only from the second.
  jackpots += reelSetInfo->arrSpecialSymbol.at(reel);
  const bool mayCome = jackpots == reel + 1 || (reel > 0 && CheckCoinRainbow(reel));
  return mayCome ? spinDelay : stopDuration;
}

void S052ReelMachine::reelFalls(KitReel& reel) {
  const bool hasCoin = PayTable::CheckReelSpecialSymbol(window, SymbolType::Bonus, reel.index);
  playSound(hasCoin ? "se_specialstop0" : fmt::format("se_reelstop{}", reel.index + 1));
}

// It shines on the next reel as long as every one before has held a coin, or a jackpot symbol.
void S052ReelMachine::CheckReelLineEffect(int reel) {
  if (wasStopped() || BigWinSpinChance) return;
  // The count goes up only on reels with a jackpot symbol and is compared before that. With
  // symbols on reels 0 and 2 it is still 1 at reel 2, so the chain counts as broken.
  const bool jackpots = reelSetInfo->arrSpecialSymbol.at(reel) && reelSetInfo->SpecialSymbolCount++ == reel;
  const bool coins = CheckCoinRainbow(reel);
  if (coins) {
    eachCoin([&](S052Symbol& coin, int, int at) {
      if (at == reel) coin.ShowBonusUp();
    });
  }
  const bool isLast = IsLastReel(reel);
  // The reel that has landed loses its frame, unless it is the last and completes the jackpot
  // chain.
  showFrame(reel, isLast && jackpots ? Frame::Rainbow : Frame::None);
  if (isLast || !(jackpots || coins)) {
    endRainbow();
    return;
  }
  startRainbow(1, true);
  // There is a next reel here, as the last one has returned above. Coins light it only once two
  // reels hold them.
  if (jackpots || reel > 0) showFrame(reel + 1, Frame::Rainbow);
}

void S052ReelMachine::SetForcedStopReels() {
  KitReelMachine::SetForcedStopReels();
  endRainbow();
}

// ---- the answer ----

void S052ReelMachine::readWindow() {
  if (isFreeSpin()) showFreeCount();  // it is one less, also when this one can't be shown
  KitReelMachine::readWindow();
  for (int row = 0; row < reelRows; ++row) {
    for (int reel = 0; reel < reelCols; ++reel) {
      int& symbol = window(row, reel);
      // The value must be taken before the next line overwrites the cell, since symbol refers into
      // the window. A sent 1500 becomes a coin worth 150; a plain coin keeps 0 and so shows no
      // number.
      coinValues_(row, reel) = symbol >= leastValued ? symbol / 10 : 0;
      if (symbol == plainCoin || symbol >= leastValued) symbol = SymbolType::Bonus;
    }
  }
}

void S052ReelMachine::OnResponseSuccess() {
  // The first free spin runs longer, 3 on the first reel, and the flag falls here so that later
  // ones don't. Spin() has read it before.
  if (std::exchange(firstFreeSpin_, false)) reels.front()->spinDuration = 3;
  if (isFreeSpin() && spinInfo.Multiplier == 1) {
    // Must be up before the base call handles the answer, because strips, stop order and waits all
    // depend on it. In free spins a Multiplier of 1 means a teaser; in paid ones the same field is
    // the level of the box.
    BigWinSpinChance = true;
    playSound("se_bonusse02");
    // One of 0, 50 and so on up to 250, shared by all reels so that they run through the teaser
    // strips side by side.
    const int row = 50 * Random::below(6);
    for (const auto& reel : reels) reel->stopIndexCount = row;
    // Comes after the 3 of the first free spin and replaces it if both apply.
    reels.front()->spinDuration = 4;
  }
  KitReelMachine::OnResponseSuccess();
}

void S052ReelMachine::decide() {
  const bool isPaid = !isFreeSpin();
  int chain = 0;  // reels from the left that hold a coin with a value
  eachCoin([&](S052Symbol&, int row, int reel) {
    // Cells are numbered down each reel: with three rows, row 1 of reel 2 is 7. bonusCoin() undoes
    // this, so the two must change together.
    const int number = reel * reelRows + row, value = coinValues_(row, reel);
    if (isPaid) {
      // On a paid spin even a plain coin flies into the box; in free spins none does.
      coinProduction = true;
      bonusSymbolManager->SetActive(number);
    }
    if (value == 0) return;
    // The chain grows only without a gap, and several coins on one reel all join it. With valued
    // coins on reels 0, 1 and 3 it stops at 2: the coin on reel 3 adds its value but not its cell.
    // Thanks to the order of visits both lists still match place by place at the front.
    if (chain >= reel) {
      bonusSymbolIndexList.push_back(number);
      chain = reel + 1;
    }
    bonusSymbolDividedList.push_back(value);
  });
  if (isPaid && gamesWon() > 0) {
    // coinProduction is raised even if no coin landed, since the way to burstBox() leads through
    // the flight.
    slotInfo().IsWinFreeGames = coinProduction = true;
    // Level 0 differs from any real level, so CheckBoxLevel() will set a box again after the free
    // games.
    BoxLevelIndex = 0;
  }
  specialSymbolCount = PayTable::CheckAllSpecialSymbol(window, *reelSetInfo, -1, -1, data.jackpot.symbol);
  // The first match takes the round: the jackpot goes before the coin bonus, and that before
  // lines.
  if (isWon(data.jackpot)) {
    winJackpot();
  } else if (CheckCoinRainbow(bonusReels - 1)) {
    winBonus();
  } else {
    winLines();
  }
}

// It is no part of the free games' total.
void S052ReelMachine::winJackpot() {
  // Kept aside and written back, so that whatever the base call adds to it is dropped.
  const std::uint64_t total = slotInfo().FreeGamesTotalPayout;
  KitReelMachine::winJackpot();
  slotInfo().FreeGamesTotalPayout = total;
}

void S052ReelMachine::winBonus() {
  KitReelMachine::winBonus();
  pay(coinsWon());
  // Judged last, once the coins are paid. leaveBonus() reads it to choose the big win over the
  // flight.
  slotInfo().IsGreaterThanWin = !isFreeSpin() && winType() > WinType::Win;
}

// ---- the result ----

bool S052ReelMachine::takesOver() const {
  return KitReelMachine::takesOver() || coinProduction || (!isFreeSpin() && slotInfo().WinTotalPayout > 0);
}

void S052ReelMachine::present() {
  endRainbow();
  ChangeAllSymbolState(Cell::Base);
  AllChangeReelLineEffect(Frame::None);
  KitReelMachine::present();
}

void S052ReelMachine::ShowWinSymbol(int symbol) {
  for (int reel = 0; reel < reelCols; ++reel) ReelMachine::ShowWinSymbol(reel, symbol, Cell::Win, Cell::Off);
}

void S052ReelMachine::ShowAllWinLineAndSymbol() {
  KitReelMachine::ShowAllWinLineAndSymbol();
  // Coins ignore ChangeState(), so they have to be dimmed by a call of their own.
  eachCoin([](S052Symbol& coin, int, int) { coin.ShowBonusOff(); });
}

// Coins fly while the lines of their round are shown, and count.
void S052ReelMachine::presentLines() {
  if (!coinProduction) {
    KitReelMachine::presentLines();
    return;
  }
  // The round doesn't wait yet: if the count ends first, winCounted() raises the flag later.
  flyCoins(false);
  after(object(), 0.5f, {this, [this] { KitReelMachine::presentLines(); }});
}

void S052ReelMachine::presentNothing() {
  if (!coinProduction) {
    seen(Ready::NothingWon);
    return;
  }
  // With free games won, the arrival of the coins leads on to the burst. Otherwise the round goes
  // on by itself: 0.5 s here, 1 s in CoinProductionEnd and 0.5 s in seen(), 2 s in all.
  flyCoins(slotInfo().IsWinFreeGames);
  if (slotInfo().IsWinFreeGames) return;
  after(object(), 0.5f, {this, [this] { enter(States::CoinProductionEnd); }});
}

void S052ReelMachine::countWin() {
  if (!isFreeSpin()) {
    KitReelMachine::countWin();
    return;
  }
  normalWin->ShowWin(counted(), {this, [this] { winCounted(); }}, {}, "se_wincount", 1.6f, 15);
}

void S052ReelMachine::winCounted() {
  if (isFreeSpin()) uiPopup->UpdateFreeSpinResult(slotInfo().FreeGamesTotalPayout);
  if (!coinProduction) {
    KitReelMachine::winCounted();
  } else if (!coinsAreIn_) {
    // Whichever ends last moves the round on. Coins still in the air do it through coinsArrived();
    // if they are in already, the branches below do.
    waitsForCoins_ = true;
  } else if (slotInfo().IsWinFreeGames) {
    burstBox();
  } else {
    enter(States::CoinProductionEnd);
  }
}

// A paid win has a rest, too.
void S052ReelMachine::seen(Ready next) {
  if (isFreeSpin()) {
    KitReelMachine::seen(next);
  } else {
    after(object(), next == Ready::NothingWon ? 0 : 0.5f, {this, [this, next] { SetReadyPopup(next); }});
  }
}

// Without a line the jackpot's symbols or the coins stay lit.
void S052ReelMachine::showWinAgain(bool allFirst) {
  if (!reelSetInfo->winLineList.empty()) KitReelMachine::showWinAgain(allFirst);
}

// ---- the coin bonus ----

void S052ReelMachine::presentBonus() {
  // Keeps isFeatureDue() true until leaveBonus() takes it back, so no other round may begin
  // meanwhile.
  slotInfo().IsRemainBonusGames(true);
  uiCoin->index = BetLevel;
  uiPopup->ShowPopup(Board::BonusGame);
  // Starts with the three that decide() has checked and grows while the next reel has a coin. With
  // coins on reels 0 to 2 and on 4 it stays 3, and the coin on reel 4 is dimmed.
  int reels = bonusReels;  // whose coins count
  while (reels < reelCols && CheckCoinRainbow(reels)) ++reels;
  ChangeAllSymbolState(Cell::Off);
  eachCoin([&](S052Symbol& coin, int, int reel) {
    if (reel >= reels) coin.ShowBonusOff();
  });
  enter(States::BonusGameStart);
}

// Called once before each coin and once more after the last, when it ends the bonus. An empty list
// ends it straight away.
void S052ReelMachine::goOnWithBonus() {
  if (showBonusSymbolCount < static_cast<int>(bonusSymbolIndexList.size())) {
    ChangeState(States::BonusGame);
  } else {
    endBonus();
  }
}

S052Symbol& S052ReelMachine::bonusCoin(int place) const {
  const int number = bonusSymbolIndexList.at(place);
  return cell(number % reelRows, number / reelRows);
}

void S052ReelMachine::collectCoin() {
  playSound("se_coinplus");
  // nextCoin() depends on the count, so it is read before the count goes up; otherwise this coin's
  // value would be skipped.
  uiCoin->SetDivided(nextCoin(), true);
  ++showBonusSymbolCount;
  // Stops play() from collecting another coin while the delay runs.
  ChangeState(States::Ready);
  after(object(), 0.5f, {this, &S052ReelMachine::goOnWithBonus});
}

void S052ReelMachine::endBonus() {
  ChangeState(States::Ready);
  if (isFreeSpin()) uiPopup->UpdateFreeSpinResult(slotInfo().FreeGamesTotalPayout);
  uiPopup->BonusGameResult(slotInfo().WinTotalPayout);
  uiPopup->SetMultiBet(static_cast<std::uint64_t>(uiCoin->divided));
  uiCoin->ShowCoinEffect(CoinEffect::End);
  // By now the count equals the length of the list, so each coin of the bonus gets its result
  // look.
  for (int place = 0; place < showBonusSymbolCount; ++place) bonusCoin(place).ShowBonusReslut();
  after(object(), 1, {this, [this] {
                        playSound("me_congratulation");
                        uiPopup->ShowPopup(Board::BonusResult);
                        enter(States::BonusReslut);
                      }});
}

void S052ReelMachine::leaveBonus() {
  // The flag falls before seen(), because isFeatureDue() would still report the bonus as running.
  const engine::Callback<> goOn{this, [this] {
                                  slotInfo().IsRemainBonusGames(false);
                                  seen(Ready::FeatureOver);
                                }};
  uiCoin->ShowCoinEffect(CoinEffect::None);
  if (isFreeSpin()) {
    goOn();
    return;
  }
  machine().uiNumber->UpdateWinCredits(machine().round.creditsSound);
  if (!slotInfo().IsGreaterThanWin && !slotInfo().IsWinFreeGames) {
    // goOn is handed to the flight and roundWaits is false, so the round is led on by goOn alone
    // and not by coinsArrived() as well.
    flyCoins(false, goOn);
    return;
  }
  slotInfo().IsRemainBonusGames(false);
  if (slotInfo().IsGreaterThanWin) {
    // Leaves BonusReslut, or play() would call this method again during the big win.
    ChangeState(States::Ready);
    machine().ChangeState(machine().round.states.bigWin);
  } else {
    // No callback is needed: the arrival enters CoinProductionEnd, which bursts the box.
    flyCoins(true);
  }
}

// ---- free games ----

bool S052ReelMachine::isFeatureDue() const {
  return slotInfo().IsRemainBonusGames() || (!isFreeSpin() && gamesWon() > 0);
}

void S052ReelMachine::clearWindow() {
  PaylineReset();
  ChangeAllSymbolState(Cell::Base);
  // The call above passes coins by, so they are reset apart.
  eachCoin([](S052Symbol& coin, int, int) { coin.ShowBonusBase(); });
}

// Its clip leads on to the board, and that one's to the free games.
void S052ReelMachine::burstBox() {
  clearWindow();
  uiPopup->InitFreeGame();
  uiPopup->SetAniFreeGame(true);
  uiPopup->BoxAnimator("BeforeBang");
}

void S052ReelMachine::startFreeGames() {
  // Spin() starts the coin show on this flag, and the answer then clears it.
  firstFreeSpin_ = true;
  machine().free.start(gamesWon());
  // Has to follow start(), since it shows the number of games left.
  showFreeCount();
  for (const auto& frame : arrFreeReels) frame->setActive(true);
  clearWindow();
  ChangeState(States::FreePlay);
}

void S052ReelMachine::showFreeCount() {
  const int left = slotInfo().FreeGamesCount;
  uiPopup->SetFreeCount(left);
  // Exactly one of the two pictures shows: the first for 2 or more games left, the second for 1 or
  // 0.
  arrFreeGameSprite.at(0)->setActive(left > 1);
  arrFreeGameSprite.at(1)->setActive(left <= 1);
}

void S052ReelMachine::endFreeGames() {
  const SlotInfo& info = slotInfo();
  // CheckBoxLevel() does nothing while this is above 0.
  spinInfo.FreeGameCount = 0;
  firstFreeSpin_ = false;
  playSound("me_congratulation");
  uiPopup->SetAniFreeGame(false);
  // The multiple is in whole bets: a total of 1250 at a bet of 500 gives 2. A bet of 0 gives 0 and
  // avoids the division.
  uiPopup->SetMultiBet(info.Bet ? info.FreeGamesTotalPayout / info.Bet : 0);
  uiPopup->FreeGameResult(info.FreeGamesTotalPayout);
  for (const auto& frame : arrFreeReels) frame->setActive(false);
  clearWindow();
}

static const engine::Class<S052ReelMachine, KitReelMachine> declared("S052ReelMachine", [](auto& c) {
  c.field("uiPopup", &S052ReelMachine::uiPopup);
  c.field("bonusSymbolManager", &S052ReelMachine::bonusSymbolManager);
  c.field("uiCoin", &S052ReelMachine::uiCoin);
  c.field("arrFreeGameSprite", &S052ReelMachine::arrFreeGameSprite);
  c.field("arrFreeReels", &S052ReelMachine::arrFreeReels);
  c.field("bonusSymbolDivided", &S052ReelMachine::bonusSymbolDivided);
  c.field("MaxChanceSpeed", &S052ReelMachine::MaxChanceSpeed);
  c.field("MinChanceSpeed", &S052ReelMachine::MinChanceSpeed);
});

}  // namespace tessarine
