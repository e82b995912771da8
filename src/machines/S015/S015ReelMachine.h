#pragma once
#include <vector>

#include "slot/kit/KitReelMachine.h"

namespace tessarine {

class S015;
class S015Animator;
class S015FreeWild;
class S015PickGame;

// Its reels bring monsters, which stay from spin to spin. In free games these spray wilds over the reels.
class S015ReelMachine : public ReelsOf<S015> {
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
    WinJackpot,
    SpecialSymbolWin,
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
  S015ReelMachine() : ReelsOf(setData()) {}
  static const ReelSetData& setData();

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
  std::vector<engine::Ref<engine::Object>> lights;  // the light round each reel
  int seats = 0;                                    // of monsters; once all are taken, gifts come
  std::vector<int> activeMoster;                    // who has come: 1 to 6, as often as they have landed

 protected:
  void play() override;
  void fillStrips() override;
  void decide() override;
  bool takesOver() const override;
  void presentBonus() override;
  void presentNothing() override;
  void lightWin(bool isBig) override;
  void seen(Ready next) override;

 private:
  void jackpotLands(int reel);
  void endTeaser(int reel);
  void darken();
  void SpecialSymbolEffect(int reel, Symbol::States state);
  void changeMonsters(Symbol::States state);  // those in the window

  void spray();
  void showWilds();
  void welcomeMonster();
  void openGifts();
  void letPick();
  void turnGifts();
  void closeGifts();

  bool isWinSpecialSymbol = false;      // a monster has landed
  bool reelSpecialSymbolSound = false;  // every reel so far has brought a jackpot symbol
  bool areGiftsKnown_ = false;
  int showWild = 0;  // of the monsters that spray, the next one
  Grid winIndexs;    // the cells that win in a free game
};

}  // namespace tessarine
