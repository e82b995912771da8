/*
 * Steers a spin from the choice of bet to the end of free games, on top of what KitSlot does. Bet
 * presses change slotInfo(), and the popup's lock coins are then redrawn from the bet level found
 * there. A spin click closes the bet popup before the base class takes over. Clips report back
 * through AnimatorEvent, which hands each known name on to the reels, the popup or the sound
 * player. The shared flags IsStartSpin and isWin hold input back while the opening popup appears.
 */
#include "machines/S052/S052.h"

#include <algorithm>

#include "engine/Class.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "machines/S052/S052BonusSymbolManager.h"
#include "machines/S052/S052Popup.h"
#include "machines/S052/S052ReelMachine.h"
#include "shell/ApplicationManager.h"
#include "shell/Tween.h"
#include "slot/SlotInfo.h"
#include "slot/SymbolType.h"
#include "slot/UINumber.h"

namespace tessarine {
namespace {

using Board = S052Popup::BoardType;
using LockCoin = S052Popup::CoinType;

// Integer division drops the remainder, so betsInLevel neighbouring bets share a level, and index
// 0 is level 0.
int betLevel() {
  return slotInfo().BetIndex / S052ReelMachine::betsInLevel;
}

}  // namespace

// Built once, at the first call, which the constructor makes for its base class; later calls
// return the same object.
const RoundData& S052::data() {
  static const RoundData data = [] {
    RoundData round;
    round.code = "S052";
    round.pressLog = "S052 Slot";
    round.specialSymbols = {SymbolType::Wild, SymbolType::Jackpot, SymbolType::Bonus};
    round.spin = Ask::SpinEx;
    round.freeSpin = Ask::FreeSpinEx;
    round.meterDigits = {20};
    round.soundAlike("se_button");
    round.endsAutoPlayLate = true;
    round.creditsDelay = 0.1f;
    round.music = {};  // only free games have any
    round.freeGames.music = {"bgm_freespin.mp3", 1};
    round.freeGames.total = 4;
    round.freeGames.boostedTotal = 6;
    round.afterJackpot = round.afterNothing = {};
    round.afterFreeGames = {.showsWin = true};
    return round;
  }();
  return data;
}

// The bets show first, and no spin starts before.
void S052::Init() {
  KitSlot::Init();
  // The bet level is taken after the base Init and before the popup opens at 0.5 s.
  reels().BetLevel = betLevel();
  isWin = true;
  // Until the 0.6 s timer sets this again, turnsBets() refuses the up and down buttons. isWin is
  // true for the same time, so a spin click cannot close the popup that is about to open.
  slotInfo().IsStartSpin = false;
  after(object(), 0.5f, {this, &S052::openBets});
  after(object(), 0.6f, {this, [this] {
                           slotInfo().IsStartSpin = true;
                           isWin = false;
                         }});
}

void S052::initNumbers() {
  uiNumber->SetLenght(5, 6, 15);
  KitSlot::initNumbers();
}

// ---- bets ----

void S052::openBets() {
  reels().uiPopup->SetBet(slotInfo().Bet);
  reels().uiPopup->BettingPopup(true);
  after(object(), 0.1f, {this, [this] { reels().uiPopup->SetBettingLockCoin(); }});
}

void S052::OnClickBetButton() {
  if (slotInfo().IsCheckAutoPlay) return;
  Debug::Log("Slot.OnClickBetButton()::...");
  sound(Press::Bet);
  openBets();
}

void S052::ChangeBetting(int index) {
  // The base class goes first: the two lines below read the bet and its index back from
  // slotInfo().
  KitSlot::ChangeBetting(index);
  reels().uiPopup->SetBet(slotInfo().Bet);
  reels().BetLevel = betLevel();
}

// Below the lowest bet comes the highest one that the player's level allows, affordable or not.
void S052::ChangeBetIndex(bool plus) {
  const auto& limits = slotInfo().betLevelLimit;
  if (plus || slotInfo().BetIndex > 0) {
    KitSlot::ChangeBetIndex(plus);
  } else {
    // The shorter list sets the end, so the index fits both. With limits 1, 1, 5, 10 and a player
    // at level 6 the search starts at 3, passes over 10 and stops at 2. Index 0 is taken without a
    // check.
    int highest = static_cast<int>(std::min(limits.size(), slotInfo().betList.size())) - 1;
    while (highest > 0 && limits[highest] > myInfo().Level) --highest;
    // Empty lists make highest -1, which becomes 0 here.
    ChangeBetting(std::max(highest, 0));
  }
  // Sounds go by bet index, and index 9 and higher share se_bet9.
  playSound(fmt::format("se_bet{}", std::min(slotInfo().BetIndex, 9)));
}

// More than a test: an accepted press also hides the level popup and makes the sound, so call it
// once for a press.
bool S052::turnsBets() {
  if (slotInfo().IsCheckAutoPlay || !slotInfo().IsStartSpin) return false;
  HideLevelPopup();
  sound(Press::Bet);
  return true;
}

void S052::OnClickBetUpButton() {
  if (!turnsBets()) return;
  S052Popup& popup = *reels().uiPopup;
  // Both are read before ChangeBetIndex(), which changes the index they come from.
  const int before = slotInfo().BetIndex, oldLevel = betLevel();
  ChangeBetIndex(true);
  if (oldLevel < betLevel()) {
    // Coin n stands for bet level n + 1. Going from level 2 to 3 sets coin 1 to Base and coin 2 to
    // Change; going from 1 to 2 leaves coin 0 as it is.
    if (before >= 2 * S052ReelMachine::betsInLevel) popup.ShowBetCoin(oldLevel - 1, LockCoin::Base);
    playSound("se_coinbet");
    popup.ShowBetCoin(betLevel() - 1, LockCoin::Change);
  }
  popup.SetBettingLockCoin();
}

void S052::OnClickBetDownButton() {
  if (!turnsBets()) return;
  S052Popup& popup = *reels().uiPopup;
  const int oldLevel = betLevel();
  ChangeBetIndex(false);
  const int level = betLevel();
  // From level 3 to 2, coin 2 goes off and coin 1 changes. At level 0 the second call passes -1,
  // which ShowBetCoin() ignores.
  if (level < oldLevel) {
    popup.ShowBetCoin(level, LockCoin::Off);
    // A higher level after a press down means that the bet went round from the lowest to the
    // highest, so all coins up to the new level change at once.
    popup.ShowBetCoin(level - 1, LockCoin::Change);
  } else if (level > oldLevel) {
    playSound("se_coinbet");
    for (int coin = 0; coin < level; ++coin) popup.ShowBetCoin(coin, LockCoin::Change);
  }
}

// ---- a spin ----

void S052::OnSpinButtonDown() {
  // With the bets open only the click counts, and that closes them.
  if (!reels().uiPopup->isBetting()) KitSlot::OnSpinButtonDown();
}

void S052::OnClickSpinButton() {
  if (reels().isFeatureDue()) {
    Debug::Log("Slot.Spin Retrun");
    return;
  }
  if (!isWin) reels().uiPopup->BettingPopup(false);
  KitSlot::OnClickSpinButton();
}

void S052::spinStarts() {
  KitSlot::spinStarts();
  if (played().takesBet && !ApplicationManager::Instance().isOnLine) {
    Debug::Log("ApplicationManager.Instance.isOnLine : FALSE");
  }
}

// ---- celebrations ----

// Coins of the round that still have to fly do so now.
void S052::OnFinishFreeGames(bool isWin) {
  // Without coins waiting the base class finishes as usual. Otherwise it is not called: the
  // credits are updated after creditsDelay and the coins fly half a second later, at 0.1 and 0.6 s
  // with the delay set in data().
  if (!reels().coinProduction) {
    KitSlot::OnFinishFreeGames(isWin);
    return;
  }
  after(object(), round.creditsDelay, {this, [this] { uiNumber->UpdateWinCredits(round.creditsSound); }});
  after(object(), round.creditsDelay + 0.5f, {this, [this] { reels().flyCoins(true); }});
}

void S052::showTotal() {
  stopMusic();
  reels().endFreeGames();
  ChangeState(States::FreeGamesResult);
}

void S052::totalShown() {
  reels().uiPopup->Hide2XBooster();
  reels().uiPopup->ShowPopup(Board::FreeResult);
}

// ---- told by clips ----

void S052::AnimatorEvent(const std::string& name) {
  // Names come from S052AnimatorEvent, and one not listed here is ignored. CoinShot is also the
  // state that the coins' landing plays on the pig.
  if (name == "CoinShot") {
    reels().coinsArrived();
  } else if (name == "FreeStart") {
    playSound("me_freespinstart");
    reels().uiPopup->ShowPopup(Board::FreeGame);
  } else if (name == "CoinShow") {
    reels().bonusSymbolManager->RemoveCoinShowList();
  } else if (name == "CoinSound") {
    // A next coin of 199 still gets the first sound, 200 the second.
    playSound(reels().nextCoin() < 200 ? "se_bonuscoin0" : "se_bonuscoin1");
  }
}

static const engine::Class<S052, KitSlot> declared("S052");

}  // namespace tessarine
