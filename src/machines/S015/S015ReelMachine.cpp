/*
 * Drives the reels, the coming of monsters, the gifts and the wilds of free games as a chain of
 * timed states. In a paid spin decide notes the monsters that landed, presentBonus shows them and
 * welcomeMonster seats them or, at a full table, leads on to the gifts. From there openGifts,
 * letPick, turnGifts and closeGifts follow one another, and closeGifts hands over to free games or
 * ordinary play. In free games OnResponseSuccess starts a loop of spray and showWilds before the
 * reels land. Whatever isn't special to this machine goes to KitReelMachine.
 */
#include "machines/S015/S015ReelMachine.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Random.h"

#include "foundation/DataManager.h"
#include "foundation/SoundManager.h"
#include "machines/S015/S015.h"
#include "machines/S015/S015Animator.h"
#include "machines/S015/S015FreeWild.h"
#include "machines/S015/S015NeonsignEffect.h"
#include "machines/S015/S015PickGame.h"
#include "machines/S015/S015UIInformation.h"
#include "protocol/IWebResponse.h"
#include "slot/PayTable.h"
#include "slot/PickInfo.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/kit/KitReel.h"

namespace tessarine {

using Monster = S015Animator::MonsterState;
using Sign = S015NeonsignEffect::State;

namespace {

constexpr int host = 0;        // of the monsters; the others bear the numbers of their symbols
// Subtracting this from a symbol gives the monster's number: 43 is monster 3, and zero or less is
// no monster.
constexpr int noMonster = 40;  // the symbol below the first one

// One of the symbols 0 to 7, which can't be a monster.
int normalSymbol() {
  return engine::Random::below(8);
}

}  // namespace

const ReelSetData& S015ReelMachine::setData() {
  static const ReelSetData data = [] {
    ReelSetData set;
    set.resultLog = "SxxxReelMachines.OnResponseSuccess():: ";
    set.states = ReelSetData::States::of<States>();
    for (const int symbol : {23, 41, 42, 43, 44, 45, 46})
      set.fillers.plants.push_back({.symbol = symbol, .percent = 7, .inFreeGames = false});
    set.teaser.rule = ReelSetData::Teaser::Rule::Scatter;
    set.stop.sound = "se_reelstop1.mp3";
    set.jackpot.inFreeGames = false;
    set.jackpotSound = "se_congratulation.mp3";
    set.jackpotWin = 2.3f;
    set.jackpotRests = true;
    set.counter.place = {0, -330};
    set.oneLine = 1.5f;
    set.allLines = 1.4f;
    set.allSound = true;
    set.allLit = Symbol::States::Win;
    return set;
  }();
  return data;
}

void S015ReelMachine::Init(Slot& slot, int index, int payLines) {
  KitReelMachine::Init(slot, index, payLines);
  // The wilds are built once here, and later spins just show and clear them.
  freeWild->CreateFreeWild();
}

// Each state here waits out its time, then acts and moves on. States that aren't named fall
// through to the base class, so a new state of this machine needs its case here.
void S015ReelMachine::play() {
  switch (GetState().as<States>()) {
    case States::FreeStart:
      if (!WaitForSeconds(1.5f)) break;
      animator->FreeGameStart();
      ChangeState(States::FreePlay);
      break;
    case States::FreePlay:
      if (!WaitForSeconds(1.5f)) break;
      pickGame->MaskOff();
      nextFreeGame();
      break;
    case States::FreeAction:
      if (WaitForSeconds(0.7f)) spray();
      break;
    case States::FreeSymbolActive:
      if (WaitForSeconds(1)) showWilds();
      break;
    case States::SpecialSymbolWin:
      if (WaitForSeconds(0.5f)) welcomeMonster();
      break;
    case States::WinBonus:
      if (WaitForSeconds(1.5f)) openGifts();
      break;
    case States::BonusStart:
      // The gifts stay locked until the request has come back, since letPick unlocks them and a
      // pick takes its prize from the answer.
      if (areGiftsKnown_ && WaitForSeconds(1.5f)) letPick();
      break;
    case States::BonusNeonsign:
      if (!WaitForSeconds(1.5f)) break;
      machine().neonsignEffect->Show(Sign::Pickgame);
      ChangeState(States::Ready);
      break;
    case States::BonusEnd:
      if (WaitForSeconds(1.5f)) turnGifts();
      break;
    case States::BonusResult:
      if (WaitForSeconds(2)) closeGifts();
      break;
    default:
      KitReelMachine::play();
  }
}

// ---- a spin ----

void S015ReelMachine::Spin() {
  // The flag is read and cleared in one step: the host reacts if the last spin seated a monster,
  // and decide starts afresh.
  if (std::exchange(isWinSpecialSymbol, false)) animator->Play(host, Monster::IsSpin);
  if (isFreeSpin()) freeWild->Hide();
  reelSpecialSymbolSound = false;
  KitReelMachine::Spin();
}

// Who sits at the table doesn't scroll past.
void S015ReelMachine::fillStrips() {
  KitReelMachine::fillStrips();
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int place = 0; place < reelStripsLength; ++place) {
      int& symbol = reelStrips(reel, place);
      // With monster 3 seated, symbol 43 is replaced. Normal symbols give a negative number here,
      // which the list doesn't hold.
      if (std::count(activeMoster.begin(), activeMoster.end(), symbol - noMonster)) symbol = normalSymbol();
    }
  }
}

// In free games the wilds are still to be sprayed as the reels land.
void S015ReelMachine::layWindow() {
  KitReelMachine::layWindow();
  if (!isFreeSpin()) return;
  // Kept for showWilds, which tells each sprayed wild whether its cell wins.
  winIndexs = PayTable::WinningCells(window, spinInfo.winLineList);
  for (int row = 0; row < reelRows; ++row) {
    for (int reel = 0; reel < reelCols; ++reel) {
      int& symbol = serverReelStrips(row, reel);
      // A wild that landed with the reels would give away what the monsters are about to spray.
      if (symbol == SymbolType::Wild) symbol = normalSymbol();
    }
  }
}

void S015ReelMachine::OnResponseSuccess() {
  KitReelMachine::OnResponseSuccess();
  if (!isFreeSpin() || spinInfo.itemList.empty()) return;
  if (EqualsState(States::Start)) StartSpin();  // off line the answer comes before they turn
  // The first reel has to turn until the last monster has sprayed. Each takes 0.7 and 1 second in
  // its two states, so three need 5.1, and the duration is set to 6.3.
  reels.front()->spinDuration = 2.1f * static_cast<float>(spinInfo.itemList.size());
  showWild = 0;
  enter(States::FreeAction);
}

void S015ReelMachine::decide() {
  KitReelMachine::decide();
  // Free games seat nobody; there the monsters come in the item list and spray.
  if (isFreeSpin()) return;
  for (int row = 0; row < payRows; ++row) {
    for (int reel = 0; reel < reelCols; ++reel) {
      const int monster = window(row, reel) - noMonster;
      if (monster <= 0) continue;
      // A monster that lands twice is entered twice and takes two seats. With six seats and five
      // taken, one more makes 6 >= 6 and wins the gifts.
      activeMoster.push_back(monster);
      isWinSpecialSymbol = true;
    }
  }
  if (!isWinSpecialSymbol) return;
  slotInfo().IsWinBonusGames = static_cast<int>(activeMoster.size()) >= seats;
  won(Outcome::Bonus);
}

// ---- wilds of free games ----

void S015ReelMachine::spray() {
  animator->Play(spinInfo.itemList[showWild], Monster::IsWine);
  playSound("se_winespray.mp3");
  ChangeState(States::FreeSymbolActive);
}

void S015ReelMachine::showWilds() {
  // Monsters count from 1 and patterns from 0, hence the -1. The number already shown sets the
  // depth, so later wilds lie above earlier ones.
  freeWild->Active(spinInfo.itemList[showWild] - 1, showWild, winIndexs);
  playSound("se_winewild.mp3");
  const bool isLast = ++showWild == static_cast<int>(spinInfo.itemList.size());
  // The loop ends by going back to Spin, from where the base class lets the reels land.
  ChangeState(isLast ? States::Spin : States::FreeAction);
}

// ---- the result ----

bool S015ReelMachine::takesOver() const {
  // A monster has to be presented even when no line has won.
  return isWinSpecialSymbol || KitReelMachine::takesOver();
}

void S015ReelMachine::lightWin(bool) {
  darken();
  changeMonsters(Symbol::States::Base);  // they are still to come
  if (!isFreeSpin()) return;
  playSound("se_applause.mp3");
  animator->AllPlay(Monster::IsCheer);
  freeWild->Result();
}

void S015ReelMachine::presentNothing() {
  if (isFreeSpin()) {
    playSound("se_freefail.mp3");
    animator->AllPlay(Monster::IsBell);
  } else {
    machine().HideNeonsign();
  }
  KitReelMachine::presentNothing();
}

// A free game is seen for a moment before the next one, or the total.
void S015ReelMachine::seen(Ready next) {
  if (isFreeSpin()) {
    ChangeState(States::Ready);
    // The callback runs a second later, so it holds its own copy of next.
    after(object(), 1, {this, [this, next] { KitReelMachine::seen(next); }});
  } else {
    KitReelMachine::seen(next);
  }
}

// ---- a monster comes ----

void S015ReelMachine::presentBonus() {
  machine().HideNeonsign();
  PaylineReset();
  ChangeAllSymbolState(Symbol::States::Base);
  playSound("se_monster1.mp3");
  changeMonsters(Symbol::States::Win);
  enter(States::SpecialSymbolWin);
}

void S015ReelMachine::changeMonsters(Symbol::States state) {
  for (const auto& reel : reels) {
    for (const int shown : reel->stopSymbolIndexes) {
      if (reel->GetSymbol(shown)->Index > noMonster) reel->GetSymbol(shown)->ChangeState(state);
    }
  }
}

// Reached only after decide has entered a monster, so the list isn't empty; the last one entered
// is greeted. While seats are free, play goes on with the line win, if there is one, or as after a
// feature.
void S015ReelMachine::welcomeMonster() {
  ChangeState(States::Ready);
  playSound("se_monster2.mp3");
  animator->Play(activeMoster.back(), Monster::IsIn);
  if (!slotInfo().IsWinBonusGames) {
    animator->Play(host, Monster::IsIn);
    if (IsWin()) {  // its lines are shown once more
      machine().showSign(RoundData::Moment::Win);
      ChangeAllSymbolState(Symbol::States::Off);
    }
    seen(IsWin() ? Ready::WinCounted : Ready::FeatureOver);
    return;
  }
  isWinSpecialSymbol = false;
  // The seats are free again for the next feast, and fillStrips lets all monsters scroll past once
  // more.
  activeMoster.clear();
  playSound("se_congratulation.mp3");
  playMusic({"bgm_pickbasic.mp3", 0.6f});
  animator->Play(host, Monster::IsBonusGame);
  ChangeState(States::WinBonus);
}

// ---- gifts ----

void S015ReelMachine::openGifts() {
  SlotInfo& info = slotInfo();
  machine().ticker().InitPickGame();
  machine().ticker().InitFreeGames();
  machine().ticker().HideAll();
  machine().neonsignEffect->Show(Sign::BonusWin);
  animator->BonusGameStart();
  pickGame->Init();
  playSound("se_giftdown.mp3");
  info.InitSpin();
  info.IsRemainBonusGames(true);
  info.WinTotalPayout = 0;
  // Set before the request goes out, as the callbacks turn it on again.
  areGiftsKnown_ = false;
  ChangeState(States::BonusStart);
  *DataManager::Instance().pickInfo = {};  // gifts without a prize hold a candle
  // Both callbacks do the same, so the game goes on even without an answer. The emptied pick info
  // then makes every pick a candle, and the third ends the game.
  const auto open = [this](auto&&...) { areGiftsKnown_ = true; };
  askPick(machine(), Ask::PickEx, {this, open}, {this, open});
}

void S015ReelMachine::letPick() {
  machine().ticker().PickAGift();
  machine().neonsignEffect->Show(Sign::Pickgame);
  pickGame->ButtonUnlock();
  ChangeState(States::Ready);
}

void S015ReelMachine::BonusNeonsignTimerStart() {
  enter(States::BonusNeonsign);
}

void S015ReelMachine::turnGifts() {
  machine().HideNeonsign();
  playSound("me_pickend.mp3");
  animator->BonusGameEnd();
  for (const auto& reel : reels) {
    for (const auto& cell : reel->symbolList) {
      // The table has been cleared, so the monsters leave the reels as well, on the whole strip
      // and not just in the window.
      if (cell->Index > noMonster) cell->SetSymbol(normalSymbol(), cell->stopIndex);
      cell->ChangeState(Symbol::States::Base);
    }
  }
  pickGame->NotPickSymbolActive();
  ChangeState(States::BonusResult);
}

void S015ReelMachine::closeGifts() {
  SlotInfo& info = slotInfo();
  pickGame->ReelBoxRestore();
  info.IsRemainBonusGames(false);
  info.IsStartSpin = true;
  machine().winOffLine(pickGame->totalCredit);
  // Called with zero free games too; the count then decides between the opening of free games and
  // going straight on.
  machine().free.start(pickGame->freeGameCount, pickGame->totalCredit);
  if (pickGame->freeGameCount > 0) {
    machine().startFreeMusic();
    ChangeState(States::FreeStart);
  } else {
    nextFreeGame();
  }
}

// ---- while a jackpot may come ----

void S015ReelMachine::CheckReelLineEffect(int reel) {
  if (wasStopped() || isFreeSpin()) return;
  // The count equals the reel's number only if every reel before brought a jackpot symbol: at reel
  // 2 it must be 2. After a miss on reel 1 it is 1, and nothing is lit.
  if (!reelSetInfo->HasJackpotSymbol || !reelSetInfo->arrSpecialSymbol.at(reel)) {
    endTeaser(reel);
  } else if (reelSetInfo->SpecialSymbolCount++ == reel) {
    jackpotLands(reel);
  }
}

// Every reel so far has brought one.
void S015ReelMachine::jackpotLands(int reel) {
  startRainbow();
  reelSpecialSymbolSound = true;
  machine().neonsignEffect->Show(Sign::JackpotSymbol);
  darken();
  // The light moves ahead to the reel still turning; on the last reel it stays there.
  lights.at(std::min(reel + 1, lastReelIndex))->setActive(true);
  if (IsLastReel(reel)) {
    endRainbow();
  } else {
    SpecialSymbolEffect(reel, Symbol::States::PreWin);
  }
}

void S015ReelMachine::endTeaser(int reel) {
  // Without a running rainbow there is nothing to undo, so this may be called for any reel.
  if (!endRainbow()) return;
  darken();
  SpecialSymbolEffect(reel, Symbol::States::Base);
  reelSpecialSymbolSound = false;
  machine().HideNeonsign();
}

void S015ReelMachine::darken() {
  for (const auto& light : lights) light->setActive(false);
}

void S015ReelMachine::SpecialSymbolEffect(int reel, Symbol::States state) {
  for (int i = 0; i <= reel; ++i) {
    reels[i]->SetChangeSymbol(SymbolType::Jackpot, state);
  }
}

void S015ReelMachine::reelLands(KitReel& reel) {
  if (isLast(reel)) stopSound(spinSound());
  // After a forced stop the ordinary stop sounds are left out, but the special one isn't.
  if (reelSpecialSymbolSound) {
    playSound("se_specialstop.mp3");
  } else if (!wasStopped()) {
    playSound(fmt::format("se_reelstop{}.mp3", reel.index + 1));
  }
}

void S015ReelMachine::SetForcedStopReels() {
  KitReelMachine::SetForcedStopReels();
  endTeaser(lastReelIndex);
}

static const engine::Class<S015ReelMachine, KitReelMachine> declared("S015ReelMachine", [](auto& c) {
  c.field("animator", &S015ReelMachine::animator);
  c.field("pickGame", &S015ReelMachine::pickGame);
  c.field("freeWild", &S015ReelMachine::freeWild);
  c.field("lights", &S015ReelMachine::lights);
  // With the default of 0 the first monster would fill the table, so the scene has to give the
  // number of seats.
  c.field("seats", &S015ReelMachine::seats);
});

}  // namespace tessarine
