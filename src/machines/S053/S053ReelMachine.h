#pragma once
#include <cstdint>

#include "machines/block/BlockReelMachine.h"

namespace tessarine {

class S053Popup;

class S053ReelMachine : public BlockReelMachine {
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
    ReSpin,
    ReSpinEnd,
    Win,
    ReadyPopup = 1000
  };
  S053ReelMachine();

  void Spin() override;
  void fail() override;
  void OnResponseSuccess() override;
  std::string spinSound() const override;
  void reelSpins(KitReel& reel) override;
  void reelFalls(KitReel& reel) override;
  void reelLands(KitReel& reel) override;
  bool CheckAllWin() const;  // no cell is empty

  using BlockReelMachine::ShowWinSymbol;
  void ShowWinSymbol(Symbol::States state);          // of what pays and isn't held
  void FreeGameShowWinSymbol(Symbol::States state);  // of all that isn't empty
  void ShowAllWinLineAndSymbol() override;
  void showWinAgain(bool) override {}  // it has been seen

  engine::Ref<S053Popup> uiPopup;
  bool isShowRespinPopup = false;  // with the next respin
  float nextFreeSpinDelay = 0;     // the board still counts its games

 protected:
  int filler(int reel) const override;
  void play() override;
  void decide() override;
  void present() override;
  void presentFreeGames() override;
  void presentRespin() override;
  void winCounted() override;

 private:
  void startFreeGames();
  void RespinWin();  // holds what has landed
  void paySeries();
  void endSeries();

  std::uint64_t seriesWin_ = 0;  // since something was held; paid when the series ends
  bool isUnsure_ = false;        // a respin couldn't be read: what lies there may have been counted
};

}  // namespace tessarine
