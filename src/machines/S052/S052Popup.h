#pragma once
#include <cstdint>

#include "slot/kit/CountUp.h"

namespace tessarine {

class LevelNote;
class S052ReelMachine;

// The board over the reels: the pig that swallows coins, free games and what they have brought, the coin
// bonus and its result. And the bets, with a coin for each level of them that the player may still unlock.
class S052Popup : public engine::Component {
 public:
  enum class BoardType { None, FreeGame, FreeResult, BonusGame, BonusWin, BonusResult };
  enum class CoinType { None, Base, Lock, Off, Change };

  void created() override;
  void ShowPopup(BoardType type);
  void HideAll();

  // ---- the pig, a bigger one for each level of the box ----
  void SetBox(int index);                      // one that doesn't exist changes nothing
  void BoxAnimator(const std::string& state);  // "CoinShot", "BeforeBang"

  // ---- what features bring ----
  void InitFreeGame();
  void SetFreeCount(int count);
  void SetAniFreeGame(bool isFreeGame);
  void SetMultiBet(std::uint64_t multi);
  void UpdateFreeSpinResult(std::uint64_t winChip);  // the total so far
  void FreeGameResult(std::uint64_t credit);
  void BonusGameResult(std::uint64_t credit);
  void Hide2XBooster();

  // ---- bets ----
  void SetBet(std::uint64_t bet);
  void BettingPopup(bool Active);
  void HideBettingPopup() { BettingPopup(false); }
  bool isBetting() const { return betting_ani->getBool("IsOn"); }
  void ShowBetCoin(int index, CoinType type);
  void SetBettingLockCoin();
  void SetBonusLockCoin();

  // ---- told by clips ----
  void BonusGameStart();
  void FreeGameStart();

  engine::Ref<S052ReelMachine> reelMachine;
  std::vector<engine::Ref<engine::Animator>> arrBox_Animator;  // by level
  std::vector<engine::Ref<engine::Text>> freeCount_text;
  std::vector<engine::Ref<engine::Text>> Win_Text;  // of free games, of the coin bonus
  engine::Ref<engine::Text> BonusWin_text, Bet_Text;
  engine::Ref<engine::Animator> betting_ani;
  std::vector<engine::Ref<engine::Object>> arrLockCoin;       // of the coin bonus, for bet levels from 1 on
  std::vector<engine::Ref<engine::Animator>> arrBetLockCoin;  // the same beside the bets
  engine::Ref<LevelNote> LevelPopup;
  engine::Ref<engine::Animator> ani_multiplyBonusWin, ani_multiplyFreeGame;
  int index = 0;  // of the pig that shows

 private:
  engine::Ref<engine::Animator> ani;
  CountUp freeWin_{*this}, bonusWin_{*this};
  std::uint64_t shownFreeWin_ = 0;
};

}  // namespace tessarine
