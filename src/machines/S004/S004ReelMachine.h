#pragma once
#include <array>
#include <vector>

#include "slot/kit/KitReelMachine.h"
#include "slot/kit/Look.h"

namespace tessarine {

class S004;
class S004BonusGame;
class S004Symbol;
class S004UIInformation;
class S004UIInterface;

// The frame round a reel, while candies or jackpot symbols may come.
class S004ReelLineEffect : public Look {
 public:
  enum class EffectType { None, Candy, Jackpot, RainbowStop };
  S004ReelLineEffect();
  void Show(StateValue effect) override;
};

// Three reels on which sweets and gaps take turns, with candies on some of the sweets. The main set plays the
// base game, the free games and most bonus games; further ones are the boxes of the girl's game.
class S004ReelMachine : public ReelsOf<S004> {
 public:
  enum class States {
    Ready,
    Start,
    Spin,
    Result,
    WinBonus,         // the candies that have won it are seen
    WinBonusEffect,   // and then the character
    BonusGameUpdate,  // its game plays
    BonusGamesResult,
    FreeGamesResult,
    FreeGamesEnd,
    WinJackpot,
    WinJackpotEffect,
    Win,
    WinLine,
    WinLineEffect,
    WinCounted,  // and its lines still lit
    ReadyPopup = 1000
  };
  using StopOrder = std::vector<int>;  // reels as they stop, one after the other
  static const StopOrder arr123, arr132, arr213, arr231, arr312, arr321;

  S004ReelMachine() : ReelsOf(setData()) {}
  static const ReelSetData& setData();

  void Init(Slot& slot, int index, int payLines) override;
  void RandomReelSymbols(int mode) override;
  void Spin() override;
  std::vector<KitReel*> stopOrder() const override;
  void OnClickStopButton() override;
  void fail() override;
  void layWindow() override;
  void dress(int row, int reel, S004Symbol& cell);  // that has landed
  void reelFalls(KitReel& reel) override;
  void CheckReelLineEffect(int reel) override;
  void reelLands(KitReel& reel) override;
  void SetForcedStopReels() override;
  void allReelsRest() override;
  void ShowWinCandySymbol(int reel);

  void OnStartFreeGame();
  void OnEndBonusOrFreeGame();
  void OnClickReelStopButton(int reel);

  // ---- for bonus games; their spins ask nobody, and the game that plays takes their result ----
  void takeSpin(int record);               // of the answer that holds them all
  void BonusSpin(const StopOrder& order);  // onto it
  void GirlSpin();                         // the same, until somebody stops it
  void ShowWinLineAndSymbol(bool isHeard);
  void reelTurns(KitReel& reel) override;
  float nextWait(int reel) override;
  std::string spinSound() const override;

  StopOrder arrNextIndex = arr123;            // of the next spin; reels that it doesn't name stand still
  engine::Ref<engine::Object> YellowLineEff;  // round a box whose turn it is to stop
  bool isBonusGameBigWin = false;             // as the last bonus game ended

 protected:
  void play() override;
  void drawLines() override;
  void decide() override;
  void winJackpot() override;
  void present() override;
  void presentBonus() override;
  void presentLines() override;
  void lightJackpot() override;
  void winCounted() override;
  void presentNothing() override;
  void seen(Ready next) override;
  void goOn(Ready next) override;

 private:
  S004UIInterface& stage() const;
  S004BonusGame& game() const;  // that plays
  bool isBonusSpin() const;
  void hideWilds();
  void SetForcedStopGirlReels();
  void bonusReelsRest();

  int CheckCandySymbol();
  bool hasCandy(int row, int reel) const;  // that counts
  bool hasCandy(int reel) const;
  bool namesGame() const;
  void collectCandies();
  void lightCandy(int reel);
  void giveUp();
  void hideFrames();

  engine::Routine RandomBonusGame();
  void endBonusGame();

  bool isGirlSpin_ = false;
  Grid arrCandyServerData;                // [row, reel]: 1 = a candy lies there
  int candyCount = 0;                     // in the last result
  std::array<bool, 3> isCandyAniPlays{};  // the reel's candy has been lit in this spin
};

}  // namespace tessarine
