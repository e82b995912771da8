#pragma once
#include "engine/Static.h"

#include "slot/kit/KitReelMachine.h"

namespace tessarine {

class S054;
class S054Animator;
class S054HoldWild;
class S054ReelLineEffect;
class S054ReelSpinSound;
class S054UIInformation;

class S054ReelMachine : public ReelsOf<S054> {
 public:
  enum class States {
    Ready,
    Start,
    Intro,
    IntroResult,
    IntroEnd,
    IntroEnd2,
    Spin,
    Result,
    FreeGameWinFree,
    WinFree,
    WinFreeEnd,
    FreeDrop,
    FreeStart,
    FreePlay,
    FreeResult,
    FreeEnd,
    FreeFinish,
    Win,
    WinLine,
    WinLineEnd,
    ReSpinWait,
    ReSpin,
    ReSpinEnd,
    ReadyPopup = 1000
  };
  S054ReelMachine();

  void Init(Slot& slot, int index, int payLines) override;
  int GetJsonReelStripsSymbolIndex(int jsonData) const override;
  void PayLinePoolActive(bool active);  // with no line shown
  void IntroSpin();
  void Intro();  // it lands on genies alone

  void Spin() override;
  void layWindow() override;
  void OnResponseSuccess() override;
  void fail() override;
  void ShowWinSymbol(int symbolNum) override;
  float nextWait(int reel) override;
  void releaseNext(KitReel& reel) override;
  void reelFalls(KitReel& reel) override;
  void reelLands(KitReel&) override {}
  void CheckReelLineEffect(int reel) override;
  void allReelsRest() override;
  void SetForcedStopReels() override;
  void finishFreeGames();

  // ---- extra spins, over which a genie holds what has landed ----
  bool CheckReSpin() const;                 // the first reel is all genies
  bool CheckAllHoldSymbol(int reel) const;  // nothing can land there any more
  bool isExtraSpinDue() const { return isReSpin && isReSpinCount >= 0; }
  void loseExtraSpin();  // its answer can't be shown

  static inline engine::Static<engine::Ref<S054>> slots;
  engine::Ref<S054UIInformation> uiInformation;
  std::vector<engine::Ref<S054ReelLineEffect>> glows;  // of the reels
  engine::Ref<S054Animator> uiAnimator;
  engine::Ref<S054HoldWild> holdWild;
  engine::Ref<S054ReelSpinSound> reelSpinSound;
  bool isReSpin = false;       // from the answer that begins it until the first spin after it
  int isReSpinCount = 0;       // 2 as it begins, then the extra spins still to come; -1: over
  bool isCheckReSpin = false;  // of the last answer
  bool isReSpinStart = false;  // from the genie's entrance to the end

 protected:
  void play() override;
  void hurryReels() override;
  void calmCells() override;
  void winLines() override;
  void findLines() override;
  bool takesOver() const override;
  void presentFreeGames() override;
  void presentRespin() override;
  void lightWin(bool isBig) override;
  void countWin() override;
  void winCounted() override;
  void tellLine(const WinLine& line) override;

 private:
  void stopAtOnce(int reel);
  void holdSymbols();
  void CheckHoldLength();
  void RespinStart();
  void ShowHoldSymbol(int reel);
  void lightNext(int reel);
  void awaitFree(int reel);
  void hideGlows();
  bool hopesForFree() const;
  void startFreeGames();
};

}  // namespace tessarine
