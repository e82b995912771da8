/*
 * Declares reels that lead into a shooting bonus and tease while special symbols may come. The kit
 * calls the overrides as a round proceeds; the bonus game in turn switches the cells with
 * acceptShots and moves the states on. The block for the template is reached by name through the
 * registration in the source file.
 */
#pragma once
#include <vector>

#include "slot/kit/KitReelMachine.h"

namespace tessarine {

class S009;

class S009ReelMachine : public ReelsOf<S009> {
 public:
  enum class States {
    Ready,
    Start,
    Spin,
    Result,
    WinBonus,
    WinBonusEffect,
    BonusGameUpdate,
    BonusGameEnd,
    FreeGamesResult,
    FreeGamesEnd,
    WinJackpot,
    WinJackpotEffect,
    Win,
    WinLine,
    WinLineEffect,
    ReadyPopup = 1000
  };
  S009ReelMachine() : ReelsOf(setData()) {}
  static const ReelSetData& setData();

  void Init(Slot& slot, int index, int payLines) override;
  void Spin() override;
  void reelLands(KitReel& reel) override;
  void SetForcedStopReels() override;
  void CheckReelLineEffect(int reel) override;
  void acceptShots(bool accept);  // taps on the cells

  // ---- for clips and buttons of the template ----
  void OnStartFreeGame();
  void OnEndBonusOrFreeGame();
  void OnClickReelStopButton(int reel);
  void SetForcedStopReel(int reel) override;
  void ShowBonusSymbolAnimation(int state);
  void ChangeAllSymbolOff();

  // Indexed by reel with at(), so there must be one for each reel.
  std::vector<engine::Ref<engine::Object>> lights;  // the light round each reel
  // Set by startTeaser and cleared by endTeaser; reelLands plays its sound only in between.
  bool SpecialCheck = false;                        // something may come

 protected:
  void play() override;
  void winBonus() override;
  void presentBonus() override;
  void presentNothing() override;
  void lightWin(bool isBig) override;

 private:
  void openBonus();
  void closeBonus();
  void bonusLands(int reel);
  void jackpotLands(int reel);
  void otherLands(int reel);
  void startTeaser(int reel);
  void tease(int reel, int symbol);
  void awaitNext(int reel);
  void endTeaser();
};

}  // namespace tessarine
