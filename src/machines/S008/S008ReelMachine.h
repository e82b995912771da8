/*
 * Declares the reels of one machine as overrides of the shared kit, whose base is built from the
 * data that setData returns. The public overrides follow a spin from its start to the landing and
 * stopping of the reels; the protected ones decide and present what was won. The private helpers
 * serve the wait for more free or jackpot symbols and the routines of the board.
 */
#pragma once
#include "slot/kit/KitReelMachine.h"

namespace tessarine {

class S008;

class S008ReelMachine : public ReelsOf<S008> {
 public:
  enum class States {
    Ready,
    Start,
    Spin,
    Result,
    WinBonusGames,
    WinBonusGamesEffect,
    BonusGamesResult,
    BonusGamesEnd,
    WinJackpot,
    WinJackpotEffect,
    Win,
    WinLine,
    WinLineEffect,
    WinPaddle,
    WinPaddleEffect,
    ReadyPopup = 1000
  };
  // setData is static, so it can run here before the base and the members exist.
  S008ReelMachine() : ReelsOf(setData()) {}
  static const ReelSetData& setData();

  void Spin() override;
  void OnResponseSuccess() override;
  float nextWait(int reel) override;
  void reelFalls(KitReel& reel) override;
  void reelLands(KitReel& reel) override;
  void OnClickStopButton() override;
  void SetForcedStopReels() override;
  void CheckReelLineEffect(int reel) override;

  int jackpotCount = 0;              // symbols in the window
  bool isAllReelBounceDown = false;  // the last reel falls

 protected:
  void decide() override;
  void winJackpot() override;
  void present() override;
  void lightJackpot() override;
  void presentFreeGames() override;
  void presentBonus() override;

 private:
  int specialReels(int reel) const;  // with free or jackpot symbols, up to this one
  bool mayCome(int reel) const;
  void tease(int reel);
  void endTeaser();
  void glow(int symbol, int reel);
  void hideGlows();
  void CheckReelLineJackpotEffect(int reel);
  engine::Routine OpenBoard();
  engine::Routine Paddle();
  engine::Routine SpecialSymbolWinEffect(int symbol);
  void stampRow();
};

}  // namespace tessarine
