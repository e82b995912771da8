#pragma once
#include "machines/trio/TrioData.h"
#include "slot/kit/KitReelMachine.h"

namespace tessarine {

class S003FreeGameEffect;
class S003MultiplierEffect;
class S003ReelFireEffect;
class TrioSlot;
class UIImageNumber;
class UISpriteNumber;

// One of three reel sets, which pays its lines times its own multiplier.
class TrioReelMachine : public ReelsOf<TrioSlot> {
 public:
  enum class States {
    Ready,
    Start,
    Spin,
    Waiting,  // for the others
    Result,
    WinJackpot,
    WinFreeSymbol,
    WinShown,  // where nothing counts it over the reels
    Win,
    WinLine,
    WinLineEnd,
    ReadyPopup = 1000
  };
  explicit TrioReelMachine(const TrioData& data) : ReelsOf(data.set), trio(data) {}

  void Init(Slot& slot, int index, int payLines) override;
  void Spin() override;
  void OnResponseSuccess() override;
  void SetForcedStopReels() override;
  void releaseNext(KitReel& reel) override;
  void reelLands(KitReel& reel) override;
  std::string spinSound() const override;
  WinType winType() const override;  // of all three
  void showWinAgain(bool allFirst) override;

  bool hasSign() const;   // three of them win free games; in a free game each brings one more
  void showFreeSymbol();  // that sign, and then the result
  void ShowSuperFire(bool visible);
  void ResetFreeGame();

  const TrioData& trio;
  engine::Ref<S003ReelFireEffect> reelFireEffect;
  engine::Ref<S003MultiplierEffect> multiplierEffect;
  engine::Ref<S003FreeGameEffect> freeGameEffect;
  engine::Ref<engine::Object> goFreeGamePlus, goFreeGameAward;
  engine::Ref<UISpriteNumber> uiAwardNumber;
  engine::Ref<UIImageNumber> uiImageNumber;  // the multiplier

 protected:
  int multiplier() const override;
  void winJackpot() override;
  void presentLines() override;
  void presentNothing() override;
  void lightJackpot() override;
  void soundWin() const override;
  void countWin() override;
  void goOn(Ready next) override;

 private:
  void showLines(bool shows);  // one by one; else it waits
  void CheckWinFreeGame(int reel);
  void ShowMultiplier();
  void award();
};

}  // namespace tessarine
