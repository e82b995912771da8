#pragma once
#include "slot/kit/KitReelMachine.h"

namespace tessarine {

class S013Animator;
class S013FreeWild;
class S013Symbol;

// Its reels hang in a box that sinks and rises. In free games wilds lie over them, as marks of the werewolf.
class S013ReelMachine : public KitReelMachine {
 public:
  enum class States {
    Ready,
    Start,
    Spin,
    FreeCheck,
    Result,
    WinFree,
    Bonus,
    FreeEnd,
    WinJackpot,
    Win,
    WinLine,
    WinLineEnd,
    ReadyPopup = 1000
  };
  enum class ReelState { Up, Down, Restitution, AnimatorRestitution };
  S013ReelMachine() : KitReelMachine(setData()) {}
  static const ReelSetData& setData();

  void Init(Slot& slot, int index, int payLines) override;
  void Spin() override;
  void layWindow() override;
  float nextWait(int reel) override;
  void reelLands(KitReel& reel) override;
  void CheckReelLineEffect(int reel) override;
  void SetForcedStopReels() override;
  void ShowAllWinLineAndSymbol() override;

  void ReelBoxMove(ReelState move);  // the box, and the wolf on it
  void endFreeGames();               // all is as it was, but for the wolf
  void showSign(StateValue state) const;

  engine::Ref<S013Animator> uiAnimator;
  engine::Ref<S013FreeWild> freeWild;
  engine::Ref<engine::Object> reelBoxScreen;  // over the reels, while the wolf rages

 protected:
  void play() override;
  void present() override;
  void presentFreeGames() override;
  void lightWin(bool isBig) override;
  void winCounted() override;
  void jackpotSeen() override;

 private:
  struct Sinks {
    engine::Ref<engine::Object> part;
    engine::Vec3 top;  // where it rests
    void sink(int steps, float seconds) const;
  };
  engine::Routine openFreeGames();
  engine::Routine BonusSymbolEvent();
  void ChangeWolf();
  void ChangeHuman();
  void eachCell(void (S013Symbol::*change)());
  void attack();
  void freeLands(int reel);
  void jackpotLands(int reel);
  void otherLands(int reel);
  static void soundHope(int reel);
  void startTeaser(StateValue sign);
  void endTeaser();

  Sinks box_, wolf_;
  int steps_ = 0;  // that they have sunk
  bool reelSpecialSymbolSound = false;
};

}  // namespace tessarine
