#pragma once
#include <cstdint>
#include <vector>

#include "slot/kit/KitReelMachine.h"

namespace tessarine {

class S015;
class S015Animator;
class S015FreeWild;
class S015PickGame;

// Its reels bring monsters, which stay from spin to spin. In free games the monsters spray wilds onto them.
class S015ReelMachine : public KitReelMachine {
 public:
  enum class States {
    Ready,
    Start,
    Spin,
    Result,
    FreeStart,
    FreePlay,
    FreeAction,
    FreeSymbolActive,
    FreeEnd,
    WinJackpot,
    SpecialSymbolWin,
    BigWinCheck,
    Win,
    WinLine,
    WinLineEnd,
    WinBonus,
    BonusStart,
    BonusEnd,
    BonusNeonsign,
    BonusResult,
    ReadyPopup = 1000
  };
  S015ReelMachine() : KitReelMachine(setData()) {}
  static const ReelSetData& setData();
  S015& root() const;

  void Init(Slot& slot, int index, int payLines) override;
  void Spin() override;
  void layWindow() override;
  void OnResponseSuccess() override;
  void CheckReelLineEffect(int reel) override;
  void reelLands(KitReel& reel) override;
  void SetForcedStopReels() override;
  void BonusNeonsignTimerStart();  // a gift has been opened

  engine::Ref<S015Animator> animator;
  engine::Ref<S015PickGame> pickGame;
  engine::Ref<S015FreeWild> freeWild;
  std::vector<engine::Ref<engine::Object>> arrReelLineEffect;  // the light round each reel
  std::vector<int> activeMoster;                               // who has come, one entry for each landing

 protected:
  void play() override;
  void fillStrips() override;
  void decide() override;
  bool takesOver() const override;
  void presentBonus() override;
  void presentNothing() override;
  void countWin() override;
  void winCounted() override;
  void lightWin(bool isBig) override;
  void shown(Ready next) override;
};

}  // namespace tessarine
