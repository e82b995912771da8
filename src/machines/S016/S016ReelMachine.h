#pragma once
#include <vector>

#include "slot/kit/KitReelMachine.h"

namespace tessarine {

class S016;
class S016Animator;
class S016FreeGameInfo;
class S016FreeWild;
class S016Symbol;

// The answer of a spin may name a game (`spinInfo.BonusGameNo`), which is played before the reels may land:
// 1 wilds that the babies throw, 2 wilds as long as a reel, 3 a multiplier, 4 a hunt for free games. `window`
// is what pays, with its wilds; where a game lays these over the reels, other symbols land below.
//
// From answer to pay:
//   openGame()      opens the stage; startGame() follows, and the game lets the reels land
//   FreeResult      counts what they have won; of 3 MultiGameResult() counts on to the multiple
//   Bonus           of 4: the father shoots, which brings addFreeGames()
//   FreeEnd         leads to the next free game, or their total
//   NormalBonusEnd  leads back to the base game; 1 and 2 that have won nothing there take FreeEnd's way
class S016ReelMachine : public ReelsOf<S016> {
 public:
  enum class States {
    Ready,
    Start,
    Spin,
    Result,
    WinFree,
    WinFreeEnd,
    FreeDrop,
    FreeStart,
    FreePlay,
    FreeResult,
    FreeEnd,
    FreeFinish,
    WinJackpot,
    Win,
    WinLine,
    WinLineEnd,
    Bonus,
    NormalBonusEnd,
    BonusResult,
    ReadyPopup = 1000
  };
  S016ReelMachine() : ReelsOf(setData()) {}
  static const ReelSetData& setData();

  void step() override;
  void Init(Slot& slot, int index, int payLines) override;
  void Spin() override;
  void layWindow() override;
  void OnResponseSuccess() override;
  void OnClickStopButton() override;
  void SetForcedStopReels() override;
  void CheckReelLineEffect(int reel) override;
  float nextWait(int reel) override;
  void ChangeWinSymbol(Symbol::States state) override;
  void ShowWinSymbol(const WinLine& winLine, Symbol::States state) override;
  using KitReelMachine::ShowWinSymbol;

  void SetSpinDuration(float seconds);  // that the first reel spins on, from now
  void ReelLineEffectAllHide();
  void OnSpinResponseSuccess() { OnResponseSuccess(); }
  void SetUIWinPopupPosition(bool isHigh) const;
  bool hasGame() const { return spinInfo.BonusGameNo > 0; }
  int cellNumber(int reel, int row) const { return reel * reelRows + row; }  // of the layer above the reels
  // Counts what a game has won up to `to`, in the ticker and over the reels, and into the balance.
  void countGame(std::uint64_t from, std::uint64_t to, engine::Callback<> done);
  void gameCounted();  // the round goes on

  // ---- the four games ----
  void startGame();                     // once the stage is set
  void ChangeBigWildResultSymbol();     // below a long wild
  void CheckTargetSymbol();             // the cells that can be hit, mixed
  void ShowAllTargetSymbol();           // marked
  engine::Routine TargetAttackEvent();  // leads to BonusResult
  bool isBigChance() const;             // nobody carries the multiplier: the player picks a plate
  void showMultiplier();                // the win as the reels have it, then MultiGameResult()
  void MultiGameResult();               // once: the win as it is paid

  engine::Ref<S016Animator> uiAnimator;
  engine::Ref<S016FreeGameInfo> freeInfo;
  engine::Ref<S016FreeWild> freeWild;
  engine::Ref<engine::Object> Shooter;
  std::vector<engine::Ref<engine::Object>> lights;  // round the reels
  std::vector<int> targetSymbolIndexList;
  bool multiEvent = false;  // MultiGameResult() has begun
  float freeWaitTime = 0;   // in FreeEnd
  float checkTime = 0;      // since something happened

 protected:
  void play() override;
  bool takesOver() const override;
  void present() override;
  void presentFreeGames() override;
  void presentLines() override;
  void presentNothing() override;
  void lightWin(bool isBig) override;
  void jackpotSeen() override { ReelLineEffectAllHide(); }

 private:
  void openGame();
  void closeGame();
  void skipCount();
  void addFreeGames();
  void payMultiplier();
  void endMultiplier();
  S016Symbol& targetCell(int target) const;
  void freeSymbolLands(int reel);
  void jackpotSymbolLands(int reel);
  void otherSymbolLands(int reel);
  void hold(int lastReel, Symbol::States state);
};

}  // namespace tessarine
