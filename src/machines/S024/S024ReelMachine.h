#pragma once
#include <cstdint>
#include <vector>

#include "engine/Animation.h"

#include "slot/kit/KitReelMachine.h"

namespace tessarine {

class S024;
class S024Animator;

// A landed column is shown by still cells in front of its reel, where what wins may leave the window.
class S024ReelMachine : public ReelsOf<S024> {
 public:
  enum class States {
    Ready,
    Start,
    Spin,
    ReadyResult,
    Result,
    FreePlay,  // the next free game, or their total
    WinJackpot,
    Win,
    WinLine,
    WinLineEnd,
    ReadyPopup = 1000
  };
  S024ReelMachine();

  void Spin() override;
  void StartSpin() override;
  void SetForcedStopReels() override;
  void CheckReelLineEffect(int reel) override;
  engine::Ref<Symbol> cellAt(int row, int reel) const override;
  using KitReelMachine::ShowWinSymbol;
  void ShowWinSymbol(const WinLine& win, Symbol::States state) override;
  std::string spinSound() const override;
  float nextWait(int reel) override;
  void reelFalls(KitReel& reel) override;
  bool IsWin() const override;

  void startFreeGames(int games, int multiplier);  // won by the choice; may be none
  std::uint64_t coinPay() const;                   // what the coins in the window pay
  std::uint64_t GetWinChip() const;                // of the lines, in the free games' total
  int GetJackpotIndex() const;                     // the meter of so many coins

  std::vector<engine::Ref<engine::Object>> T_reels;  // the still cells of each column
  engine::Ref<S024Animator> uiAnimator;
  engine::Ref<engine::Animator> coinBoard;  // counts the coins that have landed
  int JackpotSymbolCount = 0;               // coins in the window

 protected:
  void play() override;
  void decide() override;
  void findLines() override;
  void winLines() override;
  void winJackpot() override;
  void present() override;
  void presentFreeGames() override;
  void presentLines() override;
  void presentNothing() override;
  void lightWin(bool isBig) override;
  void lightJackpot() override;
  void soundWin() const override;
  std::uint64_t counted() const override;
  void showLine() override;

 private:
  int coinsOn(int reel) const;
  int coinsUpTo(int last) const;
  bool hasPurse(int reel) const;
  bool hasCoinLine() const;
  float pause() const;
  void SwapReel(int reel);
  void lightCoins(Symbol::States state);
  void raiseHopes();
  void coinsLand(int reel, int coins);
  void purseLands(int reel, bool isNearJackpot);
  void otherLands(int reel, bool isNearJackpot);
  void openChoice();

  bool firstLineEffect = false;  // coins have raised hopes in this spin
};

}  // namespace tessarine
