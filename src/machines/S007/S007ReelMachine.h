/*
 * Declares the reels of S007 as a set of overrides on the shared reel machine. The base calls them
 * during a spin, and they keep the states below moving through play(). Apart from the name of the
 * spin sound, the class holds no data of its own.
 */
#pragma once
#include <string>

#include "slot/kit/KitReelMachine.h"

namespace tessarine {

class S007;

class S007ReelMachine : public ReelsOf<S007> {
 public:
  // The states with a step of their own in play() are the free game wins, the multiplier and the
  // jackpot; the others go to the base.
  enum class States {
    Ready,
    Start,
    Spin,
    Result,
    WinWait,
    WinFreeGames,
    WinFreeGamesEffect,
    FreeGamesResult,
    FreeGamesBonus,  // a free game has been shown
    MultiplierResult,
    MultiplierBonus,
    WinJackpot,
    WinJackpotEffect,
    Win,
    WinEffect,
    ReadyPopup = 1000
  };
  S007ReelMachine() : ReelsOf(setData()) {}
  static const ReelSetData& setData();

  void Spin() override;
  std::string spinSound() const override { return spinSound_; }
  void reelLands(KitReel& reel) override;
  void CheckReelLineEffect(int reel) override;
  void SetForcedStopReels() override;
  void ShowAllWinLineAndSymbol() override { ShowWinSymbol(Symbol::States::Win); }
  void showWinAgain(bool allFirst) override;
  int CheckAllSpecialSymbol();
  using KitReelMachine::ShowWinSymbol;
  // This overload would hide those of the base without the using line above it.
  void ShowWinSymbol(Symbol::States state);  // the middle row

  // ---- for clips and buttons of the template ----
  void HideUIWinPopup();
  void UpdateWinCreditsAndHideWinpopup();

 protected:
  void play() override;
  void decide() override;
  void presentFreeGames() override;
  void presentJackpot() override;
  void presentNothing() override;
  void lightWin(bool isBig) override;
  void freeGameRested() override;

 private:
  void specialLands(int reel);
  void hopeEnds();
  void stopRainbow();
  void clearFrames() override;

  // Set by each Spin() and empty before the first.
  std::string spinSound_;
};

}  // namespace tessarine
