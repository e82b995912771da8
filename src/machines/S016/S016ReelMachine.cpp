/*
 * Leads a round from the spin through its game to the pay. play() acts on the current state: it
 * waits out the time, moves on and starts the next step, while Ready parks it until a callback or
 * routine sets another state. spinInfo.BonusGameNo picks the branch; layWindow() first brings it
 * into range, and hasGame() then steers the methods that follow. openGame() holds the reels back,
 * presentLines() or presentNothing() takes up the result, and countGame() and gameCounted() lead
 * to the end of the game.
 */
#include "machines/S016/S016ReelMachine.h"

#include <algorithm>

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Random.h"

#include "foundation/SoundManager.h"
#include "machines/S016/S016.h"
#include "machines/S016/S016Animator.h"
#include "machines/S016/S016CharacterController.h"
#include "machines/S016/S016FreeGameInfo.h"
#include "machines/S016/S016FreeWild.h"
#include "machines/S016/S016UIInformation.h"
#include "shell/Tween.h"
#include "slot/PayTable.h"
#include "slot/Reel.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UIButton.h"
#include "slot/UINormalWin.h"
#include "slot/UINumber.h"
#include "slot/UIWin.h"

namespace tessarine {

using Game = S016FreeGameInfo::Game;
using Sign = NeonSign::State;

const ReelSetData& S016ReelMachine::setData() {
  // The lambda runs at the first call; later calls get the same data.
  static const ReelSetData data = [] {
    ReelSetData set;
    set.resultLog = "SxxxReelMachines.OnResponseSuccess():: ";
    set.states = ReelSetData::States::of<States>();
    set.fillers.opens = {0, 5, 20, 4, 1, 6, 21, 7, 21, 5, 2, 4, 20, 6, 3};
    set.landSound = "se_reelstop1";
    set.payLines.depth = 0;
    set.counter.place = {0, -315};
    set.counterWait = 1;
    set.buttonBack = 0.0f;
    set.bigWin = 1.5f;
    set.jackpotRests = true;
    set.jackpotSound = "se_congratulation";
    set.oneLine = set.allLines = 1.5f;
    set.allSound = true;
    set.allLit = Symbol::States::Win;
    set.featureOver = {.showsWin = true};
    return set;
  }();
  return data;
}

void S016ReelMachine::Init(Slot& slot, int index, int payLines) {
  KitReelMachine::Init(slot, index, payLines);
  freeWild->CreateWild();
  freeInfo->SetAllCharacterIndex(false);
  uiAnimator->Idle();
}

// Nothing has happened for so long that the father gets bored.
void S016ReelMachine::step() {
  KitReelMachine::step();
  // The time stands still during these, but is not set back; Spin() does that.
  if (machine().CheckWinEvent || isFreeSpin() || hasGame() || EqualsState(States::ReadyPopup)) return;
  checkTime += engine::Clock::delta();
  // Once 90 seconds are reached, each step that gets this far calls Wait() again, until Spin()
  // starts the time anew.
  if (checkTime >= 90) uiAnimator->Wait();
}

void S016ReelMachine::play() {
  // A case whose time is not up breaks without a change, and the next call tries again. Where the
  // time is up, the state changes before the work starts, so the work is done once.
  switch (GetState().as<States>()) {
    case States::WinFree:
      if (!WaitForSeconds(0.5f)) break;
      ChangeState(States::WinFreeEnd);
      uiAnimator->SetCountActive(true);
      uiAnimator->StartFreeGame();
      ChangeWinSymbol(Symbol::States::Win);
      break;
    case States::WinFreeEnd:
      if (!WaitForSeconds(1.5f)) break;
      ChangeState(States::FreeDrop);
      ReelLineEffectAllHide();
      machine().free.start(gamesWon());
      slotInfo().IsFreeGamesPlayBgm = false;  // each game has its own
      break;
    case States::FreeDrop:
      if (!WaitForSeconds(1.3f)) break;
      ChangeState(States::FreeStart);
      ChangeAllSymbolState(Symbol::States::Base);
      machine().ticker().CountFreeGames(gamesWon(), "se_freecount", false, 1, 0, true);
      break;
    case States::FreeStart:
      if (WaitForSeconds(1.5f)) ChangeState(States::FreePlay);
      break;
    case States::FreePlay:
      if (WaitForSeconds(1.5f)) nextFreeGame();
      break;
    case States::FreeResult:
      if (!WaitForSeconds(1)) break;
      // Ready keeps play() from counting again. The callback of the count, or the multiplier's own
      // path, goes on from here.
      ChangeState(States::Ready);
      // FreeEnd waits this long: a second after the last free game, not at all while more are
      // left.
      freeWaitTime = slotInfo().FreeGamesCount < 1 ? 1.0f : 0.0f;
      stopMusic();
      if (spinInfo.BonusGameNo == Game::MultiplierGame) {
        showMultiplier();
      } else {
        countGame(0, reelSetInfo->WinPayout, {this, &S016ReelMachine::gameCounted});
      }
      break;
    case States::FreeEnd:
      if (!WaitForSeconds(freeWaitTime)) break;
      // The wilds of this game have to be gone before the next one lays its own.
      freeWild->Clear();
      machine().autoPlayTime = 0;
      nextFreeGame();
      break;
    case States::FreeFinish:
      closeGame();
      break;
    case States::Bonus:
      if (!WaitForSeconds(2)) break;
      // The state rests in Ready while the attack runs as a routine; its end brings BonusResult.
      ChangeState(States::Ready);
      PaylineReset();
      ShowAllTargetSymbol();
      run(TargetAttackEvent());
      break;
    case States::BonusResult:
      if (WaitForSeconds(2)) addFreeGames();
      break;
    case States::NormalBonusEnd:
      if (!WaitForSeconds(1.5f)) break;
      ChangeState(States::Ready);
      uiAnimator->endFree = false;
      uiAnimator->EndFreeGame();
      // The stage has 3 seconds to close before the base game and its music return. Then a big win
      // goes to its popup, and a smaller one, or none, makes the machine ready.
      after(object(), 3, {this, [this] {
                            uiAnimator->NormalGame();
                            machine().startMusic();
                            if (slotInfo().IsGreaterThanWin) {
                              machine().ChangeState(S016::States::DirectBigWin);
                            } else {
                              SetReadyPopup(IsWin() ? Ready::FeatureOver : Ready::NothingWon);
                            }
                          }});
      break;
    default:
      KitReelMachine::play();
  }
}

// ---- a spin ----

void S016ReelMachine::Spin() {
  checkTime = 0;
  machine().CheckWinEvent = false;
  machine().autoPlayTime = machine().round.autoPlay;
  // From here until the next answer hasGame() is false, so the stop button works again and the old
  // game cannot steer the new spin.
  spinInfo.BonusGameNo = Game::None;
  if (uiAnimator->wait) uiAnimator->Idle();
  stopSound("se_reelwin");
  ReelLineEffectAllHide();
  freeWild->AllHideBigWild();
  freeWild->Clear();
  KitReelMachine::Spin();
}

void S016ReelMachine::SetUIWinPopupPosition(bool isHigh) const {
  machine().uiWinPopup->object().setPosition({0, isHigh ? 295.0f : -150.0f, 173});
}

void S016ReelMachine::SetSpinDuration(float seconds) {
  reels.front()->spinDuration = seconds;
}

// While the babies play nobody stops them.
void S016ReelMachine::OnClickStopButton() {
  if (!hasGame()) KitReelMachine::OnClickStopButton();
}

void S016ReelMachine::layWindow() {
  // A reference, so the correction below changes spinInfo itself and everyone who asks hasGame()
  // later sees it.
  int& game = spinInfo.BonusGameNo;
  // Free spins allow games up to DadAttack, the base game up to MultiplierGame. A 4 that comes in
  // the base game is therefore played as no game, and so is a negative number.
  if (game < 0 || game > (isFreeSpin() ? Game::DadAttack : Game::MultiplierGame)) game = Game::None;
  KitReelMachine::layWindow();
  freeWild->Clear();
  if (game != Game::BabyWilds && game != Game::LongWild) return;
  // Taken from window, where the wilds still stand, so each baby's wild knows beforehand whether
  // it will win.
  const Grid wins = PayTable::WinningCells(window, spinInfo.winLineList);
  for (int reel = 0; reel < reelCols; ++reel) {
    for (int row = 0; row < reelRows; ++row) {
      if (window(row, reel) != SymbolType::Wild) continue;
      if (game == Game::BabyWilds) freeWild->FreeSetting(cellNumber(reel, row), wins(row, reel) != 0);
      // Only the strip that is seen landing changes; window keeps the wild and with it the pay. A
      // wild on reel 2, row 1 becomes cell 7 of the layer, and a random symbol below 7 lands under
      // it.
      serverReelStrips(row, reel) = engine::Random::below(7);
    }
  }
}

void S016ReelMachine::OnResponseSuccess() {
  // The base goes first, so that openGame() has the last word on isReadyToStopReels.
  KitReelMachine::OnResponseSuccess();
  if (hasGame()) openGame();
}

// The reels wait for it.
void S016ReelMachine::openGame() {
  isReadyToStopReels = false;
  if (isFreeSpin()) {
    // Named after the game: long wilds, game 2, play bgm_bonus2.mp3.
    playMusic({fmt::format("bgm_bonus{}.mp3", spinInfo.BonusGameNo)});
  } else {
    slotInfo().FreeGamesTotalPayout = 0;
    uiAnimator->SetCountActive(false);
    uiAnimator->StartFreeGame();
    machine().uiButton->ChangeState(UIButton::State::FreeBonusStop, slotInfo().IsAutoPlay);
  }
  // In the base game the stage has to open first, which takes 6.5 seconds; in free spins it is
  // open already.
  after(object(), isFreeSpin() ? 2 : 6.5f, {this, &S016ReelMachine::startGame});
}

// ---- the result ----

bool S016ReelMachine::takesOver() const {
  return hasGame() || KitReelMachine::takesOver();
}

void S016ReelMachine::present() {
  endRainbow();
  KitReelMachine::present();
}

void S016ReelMachine::presentFreeGames() {
  playSound("se_congratulation");
  machine().neonsignEffect->Show(Sign::FreeSymbolWin);
  KitReelMachine::ShowWinSymbol(data.free.symbol);
  // The father's counter starts at 0 and follows the ticker when the free games are counted in
  // FreeDrop.
  uiAnimator->SetDadFreeCountText(0);
  machine().ticker().DadAttack();
  enter(States::WinFree);
}

void S016ReelMachine::lightWin(bool) {
  if (!isFreeSpin()) uiAnimator->Win();
}

void S016ReelMachine::presentLines() {
  if (!hasGame()) {
    // Stops the clock of boredom in step() until the next Spin().
    machine().CheckWinEvent = true;
    KitReelMachine::presentLines();
    return;
  }
  machine().showSign(isFreeSpin() ? RoundData::Moment::FreeWin : RoundData::Moment::Win);
  lightLines();
  if (spinInfo.BonusGameNo == Game::BabyWilds) {
    // Babies' wilds show their win in the layer above the reels, long wilds through the symbols
    // below them.
    freeWild->SymbolResultAnimation();
    freeInfo->AllHideCharacterWild();
    uiAnimator->FreeSpinEnd(Game::BabyWilds);
  } else if (spinInfo.BonusGameNo == Game::LongWild) {
    ChangeBigWildResultSymbol();
  }
  enter(States::FreeResult);
}

void S016ReelMachine::presentNothing() {
  machine().autoPlayTime = 1.5f;
  if (!isFreeSpin()) machine().HideNeonsign();
  if (!hasGame()) {
    KitReelMachine::presentNothing();
  } else if (spinInfo.BonusGameNo == Game::MultiplierGame) {
    // The multiplier takes this way even with nothing won, since showMultiplier() is called from
    // FreeResult.
    enter(States::FreeResult);
  } else {
    if (spinInfo.BonusGameNo == Game::BabyWilds) freeInfo->AllHideCharacterWild();
    // These games skip FreeResult, where the wait is set otherwise, so it is set here.
    freeWaitTime = 1.5f;
    freeInfo->FreeGameEndChangeState(spinInfo.BonusGameNo);
  }
}

void S016ReelMachine::countGame(std::uint64_t from, std::uint64_t to, engine::Callback<> done) {
  // Nothing to count: the callback still comes, after 1.5 seconds, so the round cannot get stuck.
  if (to == 0) {
    after(object(), 1.5f, std::move(done));
    return;
  }
  const SlotInfo& info = slotInfo();
  // The balance waits for the popup of a big win, and for the multiplier.
  const bool waits = info.IsGreaterThanWin || (spinInfo.BonusGameNo == Game::MultiplierGame && !multiEvent &&
                                               spinInfo.Multiplier != 1);
  // Free spins count the total of all free games so far, the base game just this win. There, a
  // multiplier of 5 holds the balance back in the first count and frees it in the second, when
  // multiEvent is set; a multiplier of 1 adds nothing and holds nothing back.
  if (isFreeSpin()) {
    machine().ticker().FreeWin(info.FreeGamesTotalPayout, "se_wincount");
  } else {
    machine().ticker().SpinWin(to, false, {});
    if (!waits) machine().uiNumber->UpdateWinCredits("se_wincount");
  }
  normalWin->ShowWin(from, to, std::move(done), {this, &S016ReelMachine::skipCount}, {}, 1.6f, 15);
}

// Ends at once what countGame() started, along the same branches; after a big win the balance was
// not counting, so it is left alone. With the multiplier a skip goes straight on to
// MultiGameResult(), which the end of the count can reach too and which therefore must act once.
void S016ReelMachine::skipCount() {
  if (isFreeSpin()) {
    machine().ticker().SkipFreeWin();
  } else if (!slotInfo().IsGreaterThanWin) {
    machine().uiNumber->UpdateWinCreditsSkip();
  }
  if (spinInfo.BonusGameNo == Game::MultiplierGame) MultiGameResult();
}

void S016ReelMachine::gameCounted() {
  if (isFreeSpin()) {
    freeInfo->FreeGameEndChangeState(spinInfo.BonusGameNo);
  } else {
    ChangeState(States::NormalBonusEnd);
  }
}

// What the father has hit is played as well.
void S016ReelMachine::addFreeGames() {
  ChangeState(States::Ready);
  ChangeAllSymbolState(Symbol::States::Base);
  // Nothing was hit, so the next free game follows without a count.
  if (spinInfo.FreeGameCount < 1) {
    ChangeState(States::FreeEnd);
    return;
  }
  // Added before the ticker counts, because it counts up to the new FreeGamesCount.
  machine().free.add(spinInfo.FreeGameCount);
  machine().ticker().CountFreeGames(slotInfo().FreeGamesCount, "se_freecount", false, 0.8f, 0, true);
  after(object(), 0.9f, {this, [] { SoundManager::Instance().Play("se_bonuswin", true); }});
  // The sound runs from 0.9 to 2.4 seconds and must be stopped before the next game begins.
  after(object(), 2.4f, {this, [this] {
                           stopSound("se_bonuswin");
                           ChangeState(States::FreeEnd);
                         }});
}

// The stage is as it was, and the total comes.
void S016ReelMachine::closeGame() {
  // Keeps play() from closing the game a second time while the machine shows the total.
  ChangeState(States::Ready);
  machine().ticker().FreeSpinResult(slotInfo().FreeGamesTotalPayout);
  stopMusic();
  freeWild->AllHideBigWild();
  freeWild->Clear();
  uiAnimator->NormalGame();
  spinInfo.BonusGameNo = Game::None;
  machine().ChangeState(S016::States::FreeGamesResult);
}

// ---- lines: what lies over a cell shows its win in place of it ----

void S016ReelMachine::ChangeWinSymbol(Symbol::States state) {
  // The babies' wilds lie in a layer that the base does not reach, so they are changed here and
  // the cells after them.
  if (spinInfo.BonusGameNo == Game::BabyWilds) {
    for (const auto& wild : freeWild->winWildList) {
      Symbol& symbol = *wild->get<Symbol>();
      if (symbol.IsWinSymbol()) symbol.ChangeState(state);
    }
  }
  KitReelMachine::ChangeWinSymbol(state);
}

void S016ReelMachine::ShowWinSymbol(const WinLine& winLine, Symbol::States state) {
  // A line of three symbols covers reels 0 to 2; the limit keeps a larger count on the reels.
  for (int reel = 0; reel < std::min(winLine.SameCount, reelCols); ++reel) {
    const int row = (*PayTable::payLines)(winLine.Line, reel);
    // With babies the question itself sets the wild's state. A long wild covers its whole reel, so
    // no row is asked for and its cells stay as they are.
    const bool isCovered = spinInfo.BonusGameNo == Game::BabyWilds
                               ? freeWild->ContainsWinListIndex(cellNumber(reel, row), state)
                           : spinInfo.BonusGameNo == Game::LongWild ? freeWild->ContainsWildSymbol(reel)
                                                                    : false;
    if (!isCovered) cellAt(row, reel)->ChangeState(state);
  }
}

static const engine::Class<S016ReelMachine, KitReelMachine> declared("S016ReelMachine", [](auto& c) {
  c.field("uiAnimator", &S016ReelMachine::uiAnimator);
  c.field("freeInfo", &S016ReelMachine::freeInfo);
  c.field("freeWild", &S016ReelMachine::freeWild);
  c.field("Shooter", &S016ReelMachine::Shooter);
  c.field("lights", &S016ReelMachine::lights);
});

}  // namespace tessarine
