/*
 * Holds what the bonus games share, from the change of game to the payment. The machine's first
 * object keeps the current game and passes frames on to it. A game starts, asks for its spins at
 * once, and uses them one by one through takeSpin() and Spin(); showWin() pays into GameTotalPay,
 * handBack() returns control to the reels, and end() settles the total when the game is changed.
 * If the request fails, isGivenUp_ makes the next frame hand back instead of play.
 */
#include "machines/S004/bonus/S004BonusGame.h"

#include <algorithm>
#include <stdexcept>

#include "engine/Class.h"

#include "foundation/DataManager.h"
#include "foundation/SoundManager.h"
#include "machines/S004/S004.h"
#include "machines/S004/S004NeonsignEffect.h"
#include "machines/S004/S004ReelMachine.h"
#include "machines/S004/S004UIInformation.h"
#include "machines/S004/S004UiWin.h"
#include "protocol/IWebResponse.h"
#include "shell/Tween.h"
#include "slot/PayLinesPool.h"
#include "slot/SlotInfo.h"
#include "slot/UINormalWin.h"
#include "slot/UINumber.h"
#include "slot/WinRange.h"

namespace tessarine {

S004ReelMachine& S004BonusGame::reels() const {
  return slot().reels();
}

void S004BonusGame::Init(S004& machine) {
  slot_ = &machine;
  object().setActive(false);
}

// ---- the one that plays ----

void S004BonusGame::ChangeGame(S004BonusGame& next) {
  if (currentGame_) currentGame_->end();
  currentGame_ = &next == this ? nullptr : &next;
  if (currentGame_) currentGame_->start();
}

S004BonusGame& S004BonusGame::GetGame() {
  // A game that was given up is passed over, so calls meant for it meet the empty defaults of this
  // object.
  return currentGame_ && !currentGame_->isGivenUp_ ? *currentGame_ : *this;
}

S004BonusGame::GameType S004BonusGame::GetGameType() const {
  return currentGame_ ? currentGame_->data.type : GameType::Normal;
}

// Needs a current game; ask GetGameType() first, which gives Normal when there is none.
void S004BonusGame::GameUpdateCall() {
  if (currentGame_->isGivenUp_) {
    currentGame_->handBack();
  } else {
    currentGame_->GameUpdate();
  }
}

// ---- its life ----

void S004BonusGame::start() {
  GameTotalPay = 0;
  spinsLeft_ = 0;
  isGivenUp_ = false;
  ResetTimer();
  playMusic({data.music, 0.4f});
  slot().OnSlotSpinStop();  // what the spin before has won goes out
  reels().ChangeAllSymbolState(Symbol::States::Base);
  slot().sign().SetColor(static_cast<int>(data.type));
  object().setActive(true);
  ChangeState(data.ready);
  OnStart();
  // Comes last, so that the answer finds a game that OnStart() has already reset.
  if (data.least > 0) ask();
}

void S004BonusGame::ask() {
  DataManager& all = DataManager::Instance();
  all.bonusGame = static_cast<int>(data.type);
  // Cleared so that take() doesn't count the spins of an earlier answer.
  all.pickCount = record_ = 0;
  isTaken_ = false;
  reels().isReadyToStopReels = false;
  askPick(slot(), Ask::PickEx2, {this, &S004BonusGame::take}, {this, &S004BonusGame::giveUp});
}

void S004BonusGame::take(IWebResponse&) {
  DataManager& all = DataManager::Instance();
  const int spins = all.pickCount;
  // The whole answer is checked before anything is changed, so a bad one throws with no spin taken
  // and the reels not yet released.
  if (spins < data.least || spins > data.most) throw std::runtime_error("a bonus game has other spins");
  for (int i = 0; i < spins; ++i) {
    if (all.GetSpinInfo(i).symbolList.size() < 9) throw std::runtime_error("a window doesn't fill the reels");
  }
  spinsLeft_ = std::min(spins, data.plays);
  // Puts record 0 into the reels at once, because some games read it in OnServerRespon() or before
  // they spin.
  takeSpin();
  slotInfo().IsPressedStopButton = false;
  reels().SetReadyToStopReels();
}

// The curtain waits for the reels. Behind it nothing plays, and the next frame hands back.
void S004BonusGame::giveUp() {
  showPickError();
  isGivenUp_ = true;
  reels().SetReadyToStopReels();
}

void S004BonusGame::handBack() {
  // Ready keeps GameUpdate() from running its last step again while the reels take over. The total
  // is settled later, when ChangeGame() calls end().
  ChangeState(data.ready);
  reels().PaylineReset();
  reels().ChangeAllSymbolState(Symbol::States::Base);
  reels().ChangeState(S004ReelMachine::States::BonusGamesResult);
}

void S004BonusGame::end() {
  if (data.least > 0) UpdateCredit();
  OnGameEnd();
  object().setActive(false);
}

// The server has booked the total with its answer.
void S004BonusGame::UpdateCredit() {
  const SlotInfo& info = slotInfo();
  if (!isGivenUp_) {
    // The total goes over as a multiple of the bet: 15000 at a bet of 500 is 30. Nothing is lost
    // in the division as long as the bet stays the same, since the payouts are multiples of it.
    slot().total().ShowFreeGamesResult(WinType::BonusWin, info.Bet, GameTotalPay / info.Bet, {}, 10);
  }
  slot().bonusWinChip = GameTotalPay;
  if (info.IsRemainFreeGames()) {
    slot().ticker().FreeWin(info.FreeGamesTotalPayout, {});
  } else if (!isGivenUp_ && WinRange::CheckWin(0) >= WinType::BonusWin) {
    reels().isBonusGameBigWin = true;
  } else {
    slot().uiNumber->UpdateWinCredits({});
  }
}

// ---- a spin ----

void S004BonusGame::takeSpin() {
  // Takes a record once for each spin: the first call takes record 0, a repeated one does nothing,
  // and after Spin() has cleared isTaken_ the next takes record 1.
  if (!std::exchange(isTaken_, true)) reels().takeSpin(record_++);
}

void S004BonusGame::Spin(const std::vector<int>& order, engine::Callback<> words) {
  takeSpin();
  isTaken_ = false;
  // Lowered as the spin begins, so during the last spin spinsLeft() is already 0.
  --spinsLeft_;
  reels().BonusSpin(order);
  after(object(), 0.5f, std::move(words));
}

bool S004BonusGame::SetEndResult() {
  if (!data.result) return false;
  slot().OnSlotSpinStop();
  ChangeState(data.result);
  return true;
}

// ---- what it wins ----

std::uint64_t S004BonusGame::Payout(const SpinInfo& spin) const {
  return spin.Dividend * slotInfo().Bet;
}

std::uint64_t S004BonusGame::MultiPayout(const SpinInfo& spin) const {
  // A negative multiplier counts as 0; cast directly, -1 would become a huge unsigned number.
  return static_cast<std::uint64_t>(std::max(0, spin.Multiplier)) * Payout(spin);
}

void S004BonusGame::showWin(std::uint64_t coins, StateValue next) {
  // The game rests in Ready while the win is counted. The coins enter the totals only when `paid`
  // runs, and that also sets the next state.
  ChangeState(data.ready);
  reels().ShowWinLineAndSymbol(true);
  S004UIInformation& bar = slot().ticker();
  bar.BonusSpinWin(coins, "se_wincount");
  // Runs after showWin() has returned, so coins and next are copied into it.
  const auto paid = [this, coins, next] {
    ComputePay(coins);
    ChangeState(next);
  };
  reels().normalWin->ShowWin(coins, {this, paid}, {&bar, &S004UIInformation::BonusSpinWinSkip}, {}, 1.6f, 15);
}

void S004BonusGame::ComputePay(std::uint64_t coins, bool isTotalCount) {
  GameTotalPay += coins;
  if (slotInfo().IsRemainFreeGames()) slotInfo().FreeGamesTotalPayout += coins;
  slot().ticker().BonusSpinTotalWin(GameTotalPay, isTotalCount);
}

static const engine::Class<S004BonusGame> declared("S004BonusGame", [](auto& c) {
  c.method("EndGame", &S004BonusGame::EndGame);
});

}  // namespace tessarine
