#pragma once
#include "machines/gate/GateData.h"

namespace tessarine {

class GateSlot;

// The big reel of the free games. Its rows are as high as the side sets, and each shows the symbol in
// the middle of its set's window.
class GateBigReelMachine : public ReelsOf<GateSlot> {
 public:
  enum class States { Ready, Start, Spin, End = 4, Result };  // End: the root waits for the side sets
  GateBigReelMachine();

  void Init(Slot& slot, int index, int payLines) override;
  void RandomReelSymbols(int mode) override;  // normal symbols alone
  void readWindow() override;
  void OnResponseSuccess() override;
  void reelLands(KitReel& reel) override;
  void ResetFreeSpin();
  virtual bool plays() const { return true; }  // else the side sets play alone

 protected:
  void fillStrips() override { RandomReelSymbols(0); }
  void present() override;
  virtual float stopTime() const { return spinDuration; }  // seconds that it goes on once the answer is in
};

}  // namespace tessarine
