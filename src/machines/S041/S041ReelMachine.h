/*
 * Interface of a reel machine that takes over steps of a BlockReelMachine round: the spin, the
 * landing of the reels, the finding of wins, and the showing of lines, free games, respins and the
 * jackpot. The overrides are reached through the base class's virtual calls, while the other
 * private helpers serve this class alone. Effects, symbol counts and the delay are public members,
 * so they last from one call to the next and can be changed from outside.
 */
#pragma once
#include <vector>

#include "machines/block/BlockReelMachine.h"

namespace tessarine {

// Names are enough for the references and Ref members below; code that reaches into these types
// needs their full headers.
class S041BoardEffect;
class S041Popup;
class S041ReelLineEffect;

class S041ReelMachine : public BlockReelMachine {
 public:
  enum class States {
    Ready,
    Start,
    Spin,
    ReadyResult,
    Result,
    FreeStart,
    FreePlay,
    FreeEnd,
    WinJackpot,
    WinWait,
    Win,
    WinLine,
    WinLineEnd,
    ReSpin,
    ReSpinEnd,
    // Has a number of its own, so a state put in after ReSpinEnd, which is 14, doesn't move it.
    ReadyPopup = 1000
  };
  S041ReelMachine();

  void Spin() override;
  void StartSpin() override;
  void CheckReelLineEffect(int reel) override;
  void reelSpins(KitReel& reel) override;
  float nextWait(int reel) override;
  void reelFalls(KitReel& reel) override;
  void reelLands(KitReel& reel) override;
  void allReelsRest() override;
  void ShowWinSymbol(int symbol, Symbol::States state);  // and dims all that don't win
  void ShowAllWinLineAndSymbol() override;
  void showWinAgain(bool allFirst) override;
  void changeLines() override;
  void seen(Ready next) override;

  std::vector<engine::Ref<S041ReelLineEffect>> arrBaseReelLineEffect, arrFreeReelLineEffect;
  engine::Ref<S041Popup> uiPopup;
  engine::Ref<S041BoardEffect> uiBoardEffect;
  int JackpotSymbolCount = 0;  // keepers in the window
  int freeSymbolCount = 0;     // of free games, that have landed or are held
  float ShowUpdelay = 0;       // the last keepers still show themselves

 protected:
  int filler(int reel) const override;
  void play() override;
  void decide() override;
  void findLines() override;
  bool takesOver() const override;
  void present() override;
  void presentFreeGames() override;
  void presentRespin() override;
  void presentJackpot() override;
  void lightWin(bool isBig) override;
  void countWin() override;
  void winCounted() override;
  void showLine() override;

 private:
  S041ReelLineEffect& frame(int reel) const;
  void clearFrames() override;
  bool wins(int reel, int symbol) const;

  void tease(int reel);
  bool teasesNext(int reel) const;
  bool isLastTeased(int reel) const;
  void ShowUpJackpotSymbol(int reel);
  void SetShowUpDelay(int reel);

  void startFreeGames();
  void endFreeGame();
  void startSeries();
  void endSeries();
};

}  // namespace tessarine
