/*
 * Turns game events into animator flags, texts and counted numbers for the pig, the result boards
 * and the bet popup. ShowPopup() switches boards, while the result methods fill in their numbers.
 * Lock coins are drawn from the shared bet index and the player's level, by one method for the bet
 * popup and another for the bonus board. Clips call back at the end of the chain, to open the
 * gathering coin or to move the reel machine into free games.
 */
#include "machines/S052/S052Popup.h"

#include <utility>

#include "engine/Class.h"

#include "foundation/Debug.h"
#include "foundation/MyInfo.h"
#include "foundation/Util.h"
#include "machines/S052/S052BoardCoin.h"
#include "machines/S052/S052ReelMachine.h"
#include "shell/Tween.h"
#include "slot/Pieces.h"
#include "slot/ProcInGame2xBooster.h"
#include "slot/SlotInfo.h"
#include "slot/kit/LevelNote.h"

namespace tessarine {

namespace {

constexpr float countTime = 0.7f;

// The player's level that opens the bet level of a lock coin; 0 when it is open.
int lockedUntil(int coin) {
  const auto& limits = slotInfo().betLevelLimit;
  // Coin n stands for bet level n + 1, so this is the first bet of that level. If a level had four
  // bets, coin 1 would look at limits[8]. A bet beyond the list counts as open.
  const auto bet = static_cast<std::size_t>(S052ReelMachine::betsInLevel * (coin + 1));
  return bet < limits.size() && myInfo().Level < limits[bet] ? limits[bet] : 0;
}

bool isAboveBet(int coin) {
  // At bet level 2 coins 0 and 1 are reached, and coin 2 is the first one above.
  return slotInfo().BetIndex / S052ReelMachine::betsInLevel < coin + 1;
}

bool isDoubled() {
  // The booster does not count while free games remain, so neither badge nor doubling shows during
  // them.
  return myInfo().UseItemBooster() && !slotInfo().IsRemainFreeGames();
}

void clear(engine::Animator& coin, const char* flag) {
  if (coin.getBool(flag)) coin.setBool(flag, false);
}

}  // namespace

void S052Popup::created() {
  ani = get<engine::Animator>();
  Hide2XBooster();
}

void S052Popup::ShowPopup(BoardType type) {
  switch (type) {
    case BoardType::None:
      HideAll();
      break;
    case BoardType::FreeGame:
      ani->setTrigger("IsFreeGame");
      break;
    case BoardType::FreeResult:
      // The pig goes back to its first box as the total comes up.
      SetBox(0);
      ani->setTrigger("IsFreeResult");
      break;
    case BoardType::BonusGame:
      // Locks and shades are set before the board is triggered, so it opens with the current bet.
      SetBonusLockCoin();
      ani->setTrigger("IsBonusGame");
      break;
    case BoardType::BonusWin:
      // A flag, unlike the triggers of the other boards: it stays up until ShowPopup(None) clears
      // it.
      ani->setBool("IsBonusWin", true);
      break;
    case BoardType::BonusResult:
      ani->setTrigger("IsBonusResult");
      break;
  }
}

void S052Popup::HideAll() {
  clear(*ani, "IsBonusWin");
}

// ---- the pig ----

void S052Popup::SetBox(int index) {
  // An index without a box leaves the present one standing.
  if (index < 0 || index >= static_cast<int>(arrBox_Animator.size())) return;
  // Off comes before on, so that choosing the same box again leaves it visible.
  arrBox_Animator[this->index]->setActive(false);
  this->index = index;
  arrBox_Animator[index]->setActive(true);
}

void S052Popup::BoxAnimator(const std::string& state) {
  Debug::LogFormat("S052Popup.BoxAnimator():: {}", index);
  arrBox_Animator[index]->play(state);
}

// ---- what features bring ----

void S052Popup::InitFreeGame() {
  SetFreeCount(reelMachine->spinInfo.FreeGameCount);
  for (const auto& text : Win_Text) text->set("0");
  // Goes back to zero together with the texts, because the next count starts from this value.
  shownFreeWin_ = 0;
  Hide2XBooster();
}

void S052Popup::SetFreeCount(int count) {
  for (const auto& text : freeCount_text) text->set(std::to_string(count));
}

void S052Popup::SetAniFreeGame(bool isFreeGame) {
  ani->setBool("IsRemainFreeGame", isFreeGame);
}

void S052Popup::SetMultiBet(std::uint64_t multi) {
  BonusWin_text->set("LINE BET x " + std::to_string(multi));
}

void S052Popup::UpdateFreeSpinResult(std::uint64_t winChip) {
  // winChip is the total so far, not one spin's win. Totals of 500 and then 800 count from 0 to
  // 500 and from 500 to 800. The new total is stored at once, even if the count is still running.
  freeWin_.start(Win_Text.at(0), {.from = std::exchange(shownFreeWin_, winChip),
                                  .to = winChip,
                                  .seconds = countTime,
                                  .digits = 16,
                                  .sound = ""});
}

// The total stands there at once; only the double is counted.
void S052Popup::FreeGameResult(std::uint64_t credit) {
  // A count still running would write over the total set below.
  freeWin_.stop();
  Win_Text.at(0)->set(Util::ShortFormatNumber(credit, 16));
  if (!isDoubled()) return;
  // Both ends are the same, which leaves only the doubling to be seen.
  freeWin_.start(Win_Text.at(0), {.from = credit,
                                  .to = credit,
                                  .seconds = countTime,
                                  .digits = 16,
                                  .doubles = true,
                                  .badge = ani_multiplyFreeGame});
}

void S052Popup::BonusGameResult(std::uint64_t credit) {
  // Asked once, so that the board's animation and the count agree. The bonus uses the second win
  // text; free games use the first.
  const bool doubles = isDoubled();
  ani->setBool("IsDoubled", doubles);
  bonusWin_.start(Win_Text.at(1), {.to = credit,
                                   .seconds = countTime,
                                   .digits = 10,
                                   .wait = 2,
                                   .doubles = doubles,
                                   .badge = ani_multiplyBonusWin});
}

void S052Popup::Hide2XBooster() {
  ani_multiplyBonusWin->setActive(false);
  ani_multiplyFreeGame->setActive(false);
}

// ---- bets ----

void S052Popup::SetBet(std::uint64_t bet) {
  Bet_Text->set(Util::Long_ShortFormatNumber(bet, 11));
}

// It covers the badge of boosted spins.
void S052Popup::BettingPopup(bool Active) {
  betting_ani->setBool("IsOn", Active);
  // Opening ends here. Closing also hides the level popup and brings the badge back if the booster
  // still counts. A spin click closes the popup whether or not it is open, so closing must bear
  // repeating.
  if (Active) {
    ProcInGame2xBooster::Hide2xBooster();
    return;
  }
  LevelPopup->Hide();
  if (isDoubled()) ProcInGame2xBooster::Show2xBooster();
}

void S052Popup::ShowBetCoin(int index, CoinType type) {
  // Callers rely on this check: a bet that drops to level 0 asks for coin -1.
  if (index < 0 || index >= static_cast<int>(arrBetLockCoin.size())) return;
  engine::Animator& coin = *arrBetLockCoin[index];
  switch (type) {
    case CoinType::None:
      // IsBase is left alone here; only Change takes it down.
      clear(coin, "IsOff");
      clear(coin, "IsLock");
      break;
    case CoinType::Base:
      coin.setBool("IsBase", true);
      break;
    case CoinType::Lock:
      // Lock and Off exclude each other, so each clears the other's flag before it raises its own.
      clear(coin, "IsOff");
      coin.setBool("IsLock", true);
      break;
    case CoinType::Off:
      clear(coin, "IsLock");
      coin.setBool("IsOff", true);
      break;
    case CoinType::Change:
      // Everything is cleared before the trigger, so no earlier flag holds the coin in its old
      // look.
      coin.clearBools();
      coin.setTrigger("IsChange");
      break;
  }
}

void S052Popup::SetBettingLockCoin() {
  for (int coin = 0; coin < static_cast<int>(arrBetLockCoin.size()); ++coin) {
    // The bet decides first, then the lock overrules it. At bet level 1 coin 0 is plain and coin 1
    // off; a locked coin 2 is first set off, then Lock clears that again.
    ShowBetCoin(coin, isAboveBet(coin) ? CoinType::Off : CoinType::None);
    const int level = lockedUntil(coin);
    if (!level) continue;
    // The number written is the player level needed, not a bet.
    write(arrBetLockCoin[coin]->object(), "Lock/Bet_Text", std::to_string(level));
    ShowBetCoin(coin, CoinType::Lock);
  }
}

void S052Popup::SetBonusLockCoin() {
  for (int index = 0; index < static_cast<int>(arrLockCoin.size()); ++index) {
    const engine::Object& coin = *arrLockCoin[index];
    const bool isAbove = isAboveBet(index);
    // Coins above the bet are dimmed to about half brightness and get the dark number. This is
    // separate from the lock, so a coin can show both.
    const float light = isAbove ? 0.51f : 1;
    coin.find("Coin/Base")->get<engine::Image>()->color = {light, light, light, 1};
    coin.find("Number/Bet_Text/Bet_TextDark")->setActive(isAbove);
    const int level = lockedUntil(index);
    if (level) write(coin, "Lock/Bet_Text", std::to_string(level));
    // Set for open coins too, since a lock shown earlier has to go once the player's level is high
    // enough.
    coin.find("Lock")->setActive(level > 0);
  }
}

// ---- told by clips ----

void S052Popup::BonusGameStart() {
  // Opening also sets the coin's sum back to zero, so values must be added after this call.
  reelMachine->uiCoin->ShowCoinEffect(S052BoardCoin::CoinEffect::Open);
}

void S052Popup::FreeGameStart() {
  // Free games wait for this call from the clip; triggering the board alone does not change the
  // reel machine's state.
  reelMachine->ChangeState(S052ReelMachine::States::FreeStart);
}

static const engine::Class<S052Popup> declared("S052Popup", [](auto& c) {
  c.field("reelMachine", &S052Popup::reelMachine);
  c.field("arrBox_Animator", &S052Popup::arrBox_Animator);
  c.field("freeCount_text", &S052Popup::freeCount_text);
  c.field("Win_Text", &S052Popup::Win_Text);
  c.field("BonusWin_text", &S052Popup::BonusWin_text);
  c.field("Bet_Text", &S052Popup::Bet_Text);
  c.field("betting_ani", &S052Popup::betting_ani);
  c.field("arrLockCoin", &S052Popup::arrLockCoin);
  c.field("arrBetLockCoin", &S052Popup::arrBetLockCoin);
  c.field("LevelPopup", &S052Popup::LevelPopup);
  c.field("ani_multiplyBonusWin", &S052Popup::ani_multiplyBonusWin);
  c.field("ani_multiplyFreeGame", &S052Popup::ani_multiplyFreeGame);
  // Clips reach these three methods by the names given here, so a new name has to be changed in
  // the clips too.
  c.method("HideBettingPopup", &S052Popup::HideBettingPopup);
  c.method("BonusGameStart", &S052Popup::BonusGameStart);
  c.method("FreeGameStart", &S052Popup::FreeGameStart);
});

}  // namespace tessarine
