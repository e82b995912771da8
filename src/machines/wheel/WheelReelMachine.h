#pragma once
#include "machines/wheel/WheelData.h"
#include "machines/wheel/WheelNeonsignEffect.h"
#include "machines/wheel/WheelReelLineEffect.h"
#include "slot/kit/KitReelMachine.h"

namespace tessarine {

class WheelSlot;
class WheelUIFreeSpin;

class WheelReelMachine : public ReelsOf<WheelSlot> {
 public:
  enum class States {
    Ready,
    DelayAuto,
    AutoPlay,
    Start,
    Spin,
    Result,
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
  explicit WheelReelMachine(const WheelData& wheel) : ReelsOf(wheel.set) {}

  void Spin() override;
  void OnResponseSuccess() override;
  void SetForcedStopReels() override;
  void CheckReelLineEffect(int reelIndex) override;
  float nextWait(int reel) override;

  bool GetSymbolExistence(int symbolIndex, int reelIndex) const;
  void ShowWheelMachine(bool visible);  // with its pointer and the meters
  void HideWheelBonusAndReelEffect();   // before the wheel pays
  void Activate();                      // the wheel is over
  void endFreeSpins();

  engine::Ref<engine::Object> wheelBonusAnimator;
  engine::Ref<Look> neonsignEffect;
  engine::Ref<WheelUIFreeSpin> uiFreeSpin;
  int freeSymbolCount = 0, bonusSymbolCount = 0;  // reels that have landed with one
  bool isShowBonusWin = false;                    // the free spins are over, their end is to be shown

 protected:
  void play() override;
  void winBonus() override;
  void presentFreeGames() override;
  void presentBonus() override;
  void presentLines() override;

 private:
  using Frame = WheelReelLineEffect::EffectType;
  using Sign = WheelNeonsignEffect::States;

  void closeFreeSpins();
  void countTotal();
  void showTotal();
  void startWheel();
  void showWheelBonus(bool isPlayed);

  // ---- while something may come ----
  struct Special;
  bool promises(int symbol, int reel) const;            // the reel shows what may win it
  bool mayCome(int symbol, int reel, int count) const;  // more of it, after `count` up to this reel
  void specialLands(int reel, const Special& special, int count);
  void otherLands(int reel);
  void teaseNext(int reel);
  void lightHolders(int reels, int symbol, Frame frame);
};

}  // namespace tessarine
