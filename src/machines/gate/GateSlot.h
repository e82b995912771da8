#pragma once
#include "machines/gate/GateData.h"

namespace tessarine {

class GateBigReelMachine;
class GateFreeGames;
class GateReelMachine;
class S002NeonsignEffect;

// Root of the machines whose free games lie behind a gate: three side sets, each with a result of its
// own, and a big reel that shows a symbol of each.
class GateSlot : public KitSlot {
 public:
  enum class States {
    None,
    Init,
    DelayAuto,
    AutoPlay,
    Spin,
    BigWin,
    Jackpot,
    FreeGames,          // won: the gate closes
    FreeGamesStart,     // it is open: the first free spin
    FreeGamesEndReady,  // over
    FreeGamesEnd,       // the total is being shown
    FreeGamesBigWin,    // celebrated, if it is big
    FreeGamesFinish,    // the gate opens on the base game
    ReadyPopup = 1000
  };
  explicit GateSlot(const GateData& gate) : KitSlot(gate.round), gate(gate) {}

  void HideNeonsign() override;
  void OnJackpotPopupButton() override;
  void OnFinishFreeGames(bool isWin) override;

  bool IsAllStopReelSet() const;  // of the side sets
  bool IsDoneSpin() const;
  bool IsWin() const;
  bool IsWin(int index) const;
  void OnFreeGamesStart();  // told by the gate's clips
  void OnFreeGamesEnd();
  void OnFreeWinPopupButton();

  virtual void freeGamesWon() {}  // the result is being shown

  const GateData& gate;
  std::vector<engine::Ref<GateReelMachine>> arrReelMachines;  // three
  engine::Ref<GateBigReelMachine> reelMachineBig;
  engine::Ref<S002NeonsignEffect> neonsignEffect;
  engine::Ref<GateFreeGames> freeGames;
  int WinLastReelSetIndex = 0;       // the side set that last added a win shows the sum of all
  std::uint64_t WinTotalPayout = 0;  // of this free spin
  bool isGreaterThanWin = false;     // the last free games' total was a big win

 protected:
  void play() override;
  void initReelSets() override;
  void spinReels() override;
  void spinFreeReels() override;
  void endFreeGames() override;
  void takeAnswer(IWebResponse& answer) override;
  void showCelebration() override;
  void roundGoesOn() override;
  void failReels() override;
  virtual void baseGameOpens() {}  // after free games

 private:
  void closeGate();
  void followFreeSpin();
  void celebrateTotal();
  void openBaseGame();
};

}  // namespace tessarine
