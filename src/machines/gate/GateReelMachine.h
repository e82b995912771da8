#pragma once
#include <vector>

#include "machines/S002/S002ReelLineEffect.h"
#include "machines/gate/GateData.h"
#include "slot/SlotInfo.h"
#include "slot/kit/NeonSign.h"

namespace tessarine {

class GateSlot;

// The main set of the base game, and each of the three side sets of the free games. Of a side set only
// the outer reels spin; the big reel stands before the others.
class GateReelMachine : public ReelsOf<GateSlot> {
 public:
  enum class States {
    Ready,
    AutoPlay,
    Start,
    Spin,
    End,
    Waiting,  // for the root
    Result,
    WinJackpot,
    WinJackpotEnd,
    WinFree,
    WinFreeEnd,
    FreeResult,
    Win,
    WinLine,
    WinLineEnd,
    ReadyPopup = 1000
  };
  explicit GateReelMachine(const GateData& gate) : ReelsOf(gate.set), gate(gate) {}

  void Init(Slot& slot, int index, int payLines) override;
  void Spin() override;
  void OnResponseSuccess() override;
  void SetForcedStopReels() override;
  void CheckReelLineEffect(int reelIndex) override;
  std::vector<KitReel*> stopOrder() const override;
  void reelSpins(KitReel& reel) override;
  float nextWait(int reel) override;
  void reelLands(KitReel& reel) override;

  void ResetSpin();
  void ResetFreeSpin();
  void CreatePayLines();  // of a side set, once

  const GateData& gate;
  std::vector<engine::Ref<engine::Object>> arrGoLineBack;  // behind the outer reels of a side set
  int FreeGameReelMachineIndex = 0;                        // place in the order of landing

 protected:
  void play() override;
  void drawLines() override;
  void winFreeGames() override;
  void winJackpot() override;
  void presentFreeGames() override;
  void presentJackpot() override;
  void presentLines() override;
  void presentNothing() override;
  std::uint64_t counted() const override { return slotInfo().WinTotalPayout; }  // of all side sets
  void winCounted() override;
  // Seconds that the first reel of a free spin goes on once the answer is in.
  virtual float firstStop() const = 0;

 private:
  using Frame = S002ReelLineEffect::EffectType;
  using Sign = NeonSign::State;

  void announceFreeGames();
  void ShowReelBackground(int reelIndex);

  // ---- while something may come ----
  void freeSymbolLands(int reel);
  void jackpotSymbolLands(int reel);
  void otherSymbolLands(int reel);
  void startTeasing(Sign sign);
  void teaseNext(int reel);
  void endTeasing();
  void playLineSound(int reel);
};

}  // namespace tessarine
