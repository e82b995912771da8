#pragma once
#include <vector>

#include "slot/kit/KitReelMachine.h"

namespace tessarine {

class S052BoardCoin;
class S052BonusSymbolManager;
class S052Popup;
class S052Symbol;

class S052ReelMachine : public KitReelMachine {
 public:
  enum class States {
    Ready,
    Start,
    Spin,
    Result,
    FreeStart,
    FreePlay,
    FreeEnd,
    WinJackpot,
    Win,
    BonusGameStart,
    BonusGame,
    BonusGameEnd,
    BonusReslut,
    CoinProductionEnd,
    WinLine,
    WinLineEnd,
    ReadyPopup = 1000
  };
  S052ReelMachine();

  void Init(Slot& slot, int index, int payLines) override;
  void Spin() override;
  void readWindow() override;
  void OnResponseSuccess() override;
  void SetForcedStopReels() override;
  int GetJsonReelStripsSymbolIndex(int jsonData) const override;
  void ShowWinSymbol(int symbol) override;
  void ShowAllWinLineAndSymbol() override;
  void seen(Ready next) override;
  void showWinAgain(bool allFirst) override;

  // ---- reels ----
  std::vector<KitReel*> stopOrder() const override;
  void reelSpins(KitReel& reel) override;
  void reelFalls(KitReel& reel) override;
  float nextWait(int reel) override;
  void CheckReelLineEffect(int reel) override;

  // ---- coins ----
  int GetBonusSymbolDivied() const;  // what one that scrolls past shows
  int coinValue(int row, int reel) const { return coinValues_(row, reel); }  // that landed; 0 for none
  bool CheckCoinRainbow(int reel) const;  // each reel up to this one holds a coin
  int nextCoin() const;                   // what the one that the bonus counts now is worth
  void flyCoins(bool roundWaits, engine::Callback<> landed = {});  // into the box
  void coinsArrived();                                             // told by the box

  void endFreeGames();
  bool isFeatureDue() const;  // or is being shown: no other round may begin

  engine::Ref<S052Popup> uiPopup;
  engine::Ref<S052BonusSymbolManager> bonusSymbolManager;
  engine::Ref<S052BoardCoin> uiCoin;
  std::vector<engine::Ref<engine::Object>> arrFreeGameSprite;  // several games are left; the last one
  std::vector<engine::Ref<engine::Object>> arrFreeReels;       // what the reels wear in free games
  std::vector<int> bonusSymbolDivided;                         // what a coin may be worth, in line bets
  float MaxChanceSpeed = 0, MinChanceSpeed = 0;                // of a teaser spin

  std::vector<int> bonusSymbolIndexList;    // cells (reel x 3 + row) of the coins that the bonus counts
  std::vector<int> bonusSymbolDividedList;  // values of all coins, those of the bonus first
  int showBonusSymbolCount = 0;             // of the bonus, that have been counted
  bool coinProduction = false;              // coins of this round fly into the box
  bool BigWinSpinChance = false;  // a teaser spin: the reels land from both sides, the middle one last
  int BoxLevelIndex = 0;          // from 1; 0 once it has burst
  static constexpr int betsInLevel = 5;
  int BetLevel = 0;
  Grid jsonFreeBigReelStrips;  // of teaser spins

 protected:
  void play() override;
  void fillStrips() override;
  void decide() override;
  void winJackpot() override;
  void winBonus() override;
  bool takesOver() const override;
  void present() override;
  void presentLines() override;
  void presentNothing() override;
  void presentBonus() override;
  void lightJackpot() override { ShowWinSymbol(data.jackpot.symbol); }
  void countWin() override;
  void winCounted() override;

 private:
  S052Symbol& cell(int row, int reel) const;
  template <class F>
  void eachCoin(F&& visit) const;
  void readCoinChances();
  void CheckBoxLevel();
  void clearWindow();
  void burstBox();
  void startFreeGames();
  void showFreeCount();

  S052Symbol& bonusCoin(int place) const;
  void goOnWithBonus();
  void collectCoin();
  void endBonus();
  void leaveBonus();

  Grid coinValues_;             // [row, reel]
  Grid coinChances_;            // [bet level, value]: thousandths
  bool firstFreeSpin_ = false;  // comes next
  bool coinsAreIn_ = true;      // none fly
  bool waitsForCoins_ = false;  // the round goes on once they are in: see coinsArrived()
};

}  // namespace tessarine
