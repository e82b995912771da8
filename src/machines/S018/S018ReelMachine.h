#pragma once
#include <cstdint>
#include <vector>

#include "slot/kit/KitReelMachine.h"

namespace tessarine {

class S018;
class S018Animator;
class S018FreeGame;
class S018SideReelLineEffect;

class S018ReelMachine : public ReelsOf<S018> {
 public:
  enum class States {
    Ready,
    Start,
    Spin,
    Result,
    FreeStart,
    FreePlay,
    FreeEnd,
    JackpotBonus,
    JackpotBonusResult,
    JackpotBonusEnd,
    FreeFinish,
    Win,
    WinLine,
    WinLineEnd,
    Bonus,
    ReadyPopup = 1000
  };
  S018ReelMachine() : ReelsOf(setData()) {}
  static const ReelSetData& setData();

  void Spin() override;
  void reelFalls(KitReel& reel) override;
  float nextWait(int reel) override;
  void CheckReelLineEffect(int reel) override;
  void SetForcedStopReels() override;
  void fail() override;
  using KitReelMachine::ShowWinSymbol;
  void ShowWinSymbol(int symbolNum) override;

  // ---- the features ----
  void openWheel();             // the free games have been played
  void closeStall();            // and the wheel has paid
  std::uint64_t prize() const;  // of the wheel: line bets, or a jackpot's coins
  void InformationFreeWin();    // what they have won, without the lines that are still to be counted

  // ---- for clips ----
  void ReelMachineShowWinSymbol(int symbolNum) { ShowWinSymbol(symbolNum); }
  void ReelMachineChangeAllSymbolState(int state) {
    ChangeAllSymbolState(static_cast<Symbol::States>(state));
  }
  void ReelLineEffectAllHide();

  engine::Ref<S018SideReelLineEffect> sideReelLineEffect;
  engine::Ref<S018Animator> uiAnimator;
  engine::Ref<S018FreeGame> freeGame;
  std::vector<std::uint64_t> Paytable_Dividend;  // by symbol, then of runs that mix the low or the high ones
  bool BonusGameResponseSuccess = false;         // the prizes are known

 protected:
  void play() override;
  void decide() override;
  void findLines() override;
  void present() override;
  void presentFreeGames() override;
  void presentBonus() override;
  void goOn(Ready next) override;

 private:
  int CheckReelSpecialSymbolCount(int reel) const;  // free symbols
  int countUpTo(int reel) const;
  bool mayMatter(int reel) const;  // those that have landed with it
  void awaitNext(int reel);
  void endTeaser();
  void follow(WinLine& line) const;
  void SwapBonusSymbol(bool freeGame);
  void addPrize(std::uint64_t coins);
  void openBoard();
  void openFreeGames();
  void showWheel();
  void takePrize();
  void winPrize(std::uint64_t coins);
};

}  // namespace tessarine
