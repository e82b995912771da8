#pragma once
#include "machines/gate/GateData.h"

namespace tessarine {

class GateBigReelMachine;
class GateFreeGames;
class GateReelMachine;

// Root of the machines whose free games lie behind a gate: three side sets, each with a result of its
// own, and a big reel that shows a symbol of each.
class GateSlot : public SlotWith<GateReelMachine> {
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
  explicit GateSlot(const GateData& gate) : SlotWith(gate.round), gate(gate) {}

  void OnFreeWinPopupButton() override;
  std::vector<KitReelMachine*> sets() const override;
  bool IsWin(int index) const;  // of a side set
  void OnFreeGamesStart();      // told by the gate's clips
  void OnFreeGamesEnd();

  virtual void freeGamesWon() {}  // the result is being shown

  const GateData& gate;
  std::vector<engine::Ref<GateReelMachine>> arrReelMachines;  // three
  engine::Ref<GateBigReelMachine> reelMachineBig;
  engine::Ref<GateFreeGames> freeGames;
  bool isGreaterThanWin = false;  // the last free games' total was a big win

 protected:
  void play() override;
  void initReelSets() override;
  void showTotal() override;
  void celebrateTotal() override;
  virtual void baseGameOpens() {}  // after free games

 private:
  void closeGate();
};

}  // namespace tessarine
