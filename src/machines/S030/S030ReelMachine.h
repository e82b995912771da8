#pragma once
#include <vector>

#include "slot/kit/KitReelMachine.h"

namespace tessarine {

class S030;
class S030BonusGame;
class S030SideReelLineEffect;

// Three gates of a temple. One sun opens the board, three jackpot symbols win the jackpot, and two of the
// best symbols side by side hold the last reel.
class S030ReelMachine : public ReelsOf<S030> {
 public:
  enum class States {
    Ready,
    Start,
    Spin,
    Result,
    WinJackpot,
    Win,
    WinLine,
    WinLineEnd,
    WinBonus,
    Bonus,
    BonusEnd,
    ReadyPopup = 1000
  };
  S030ReelMachine() : ReelsOf(setData()) {}
  static const ReelSetData& setData();

  void Spin() override;
  void fail() override;
  void SetForcedStopReels() override;
  float nextWait(int reel) override;
  void reelFalls(KitReel& reel) override;
  void CheckReelLineEffect(int reel) override;

  void SetParticle(bool visible);  // while the board's total is shown

  engine::Ref<S030SideReelLineEffect> SideReelLineEffect;
  engine::Ref<S030BonusGame> bonusgame;
  engine::Ref<engine::Object> jackpot_FX;
  std::vector<engine::Ref<engine::Object>> uiWin_Part;
  std::vector<std::uint64_t> Paytable_Dividend;  // of each symbol, of unlike low ones, of unlike high ones
  bool BonusOnResponseSuccess = false;           // the board's prizes are in

 protected:
  void play() override;
  void decide() override;
  void findLines() override;
  void present() override;
  void presentBonus() override;
  void presentNothing() override;
  void lightWin(bool isBig) override;
  void jackpotSeen() override { darken(); }

 private:
  bool mayWinJackpot(int reel) const;
  void CheckLineEffect();
  void awaitJackpot(int reel);
  void awaitLine();
  void endTeaser();
  int GetPayLinesDividend(int line) const;
  void openBoard();
  void darken();

  bool reelSpecialSymbolSound = false;  // once a jackpot has come near
  std::vector<int> hopeful_;            // rows whose first two symbols may bring a high win
};

}  // namespace tessarine
