#pragma once
#include "slot/kit/KitReelMachine.h"

namespace tessarine {

class S031;
class S031Symbol;

// Its reels have six rows. The lower three pay; the others open for the eggs.
class S031ReelMachine : public ReelsOf<S031> {
 public:
  enum class States {
    Ready,
    Start,
    Spin,
    Result,
    WinBonus,
    Win,
    WinLine,
    WinLineEffect,
    WinSound,
    ReadyPopup = 1000
  };
  S031ReelMachine() : ReelsOf(setData()) {}
  static const ReelSetData& setData();

  void Init(Slot& slot, int index, int payLines) override;
  void InitReelSymbol(bool isFirstReelStopReady) override;
  void Spin() override;
  void layWindow() override;
  void releaseNext(KitReel& reel) override;
  float nextWait(int reel) override;
  void reelFalls(KitReel& reel) override;
  void reelLands(KitReel& reel) override;
  void allReelsRest() override;
  void CheckReelLineEffect(int reel) override;

  // ---- for the eggs, which play on these reels ----
  // Starts a spin. They land on serverReelStrips, six rows of it, once SetReadyToStopReels() has been called;
  // each tells the eggs as it falls, the last one as all rest.
  void BaseSpin();
  void OnEndBonusOrFreeGame();  // what the eggs have won has been shown and booked: the round goes on
  void showAllRows(bool all);   // else those that pay
  void SetSymbolMode(bool isBonus);
  void ChangeAllSymbolStates(Symbol::States state);               // in all rows
  engine::Ref<S031Symbol> Get031Symbol(int row, int reel) const;  // of all rows

 protected:
  void play() override;
  void decide() override;
  void presentFreeGames() override;
  void presentBonus() override;
  void presentNothing() override;
  void lightWin(bool isBig) override;

 private:
  static bool isEgg(int symbol) { return symbol < 0; }
  int eggsOn(int reel) const;
  void freeSymbolsLand(int reel);
  void eggsLand(int reel);
  void awaitNext(int reel);
  void startTeaser();
  void endTeaser();  // what may come came, or didn't
  void showWinner();
  void openFreeGames();
  void darken();
  // Cells of a kind: an id, or all eggs.
  void ShowSymbolWin(int symbol);
  void SetSymbolStateToReel(int reel, int symbol, Symbol::States state);
};

}  // namespace tessarine
