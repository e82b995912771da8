#pragma once
#include "machines/S001/S001NeonsignEffect.h"
#include "machines/S001/S001ReelLineEffect.h"
#include "slot/kit/KitReelMachine.h"

namespace tessarine {

class S001;
class S001UIFreeSpin;

class S001ReelMachine : public KitReelMachine {
 public:
  enum class States {
    Ready,
    DelayAuto,
    AutoPlay,
    Start,
    Spin,
    Result,
    WinWait,
    WinFree,
    WinFreeEnd,
    WinBonus,
    WinBonusEnd,
    FreeResult,
    FreeResultEnd,
    Win,
    WinLine,
    WinLineEnd,
    ReadyPopup = 1000
  };
  S001ReelMachine();

  void Spin() override;
  void OnResponseSuccess() override;
  void SetForcedStopReels() override;
  void CheckReelLineEffect(int reelIndex) override;
  float nextWait(int reel) override;

  bool GetSymbolExistence(int symbolIndex, int reelIndex) const;
  void ShowWheelMachine(bool visible);  // with its pointer and the meters
  void HideWheelBonusAndReelEffect();   // before the wheel pays
  void Activate();                      // the wheel is over
  void clearFrames();
  void endFreeSpins();

  engine::Ref<engine::Object> wheelBonusAnimator;
  engine::Ref<S001NeonsignEffect> neonsignEffect;
  engine::Ref<S001UIFreeSpin> uiFreeSpin;
  std::vector<engine::Ref<S001ReelLineEffect>> arrReelLineEffect;
  int freeSymbolCount = 0, bonusSymbolCount = 0;  // reels that have landed with one
  bool isShowBonusWin = false;                    // the free spins are over, their end is to be shown

 protected:
  S001& root() const;
  void play() override;
  void winBonus() override;
  void presentFreeGames() override;
  void presentBonus() override;
  void presentLines() override;

 private:
  using Frame = S001ReelLineEffect::EffectType;
  using Sign = S001NeonsignEffect::States;

  void closeFreeSpins();
  void showTotal();
  void startWheel();

  // ---- while something may come ----
  struct Special;
  void specialLands(int reel, const Special& special, int count);
  void otherLands(int reel);
  void teaseNext(int reel);
  void light(int reel, Frame frame);
  void lightHolders(int reels, int symbol, Frame frame);
};

}  // namespace tessarine
