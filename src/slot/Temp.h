#pragma once
#include "slot/Slot.h"

namespace tessarine {

class TempReelMachine;

// The smallest machine: its reels turn and stop, and nothing else happens. No bet, no request.
class Temp : public Slot {
 public:
  enum class States {
    None,
    Init,
    DelayAuto,
    AutoPlay,
    Spin,
    BigWin,
    Bonus,
    Jackpot,
    FreeGamesResult,
    FreeGamesBigWin,
    ReadyPopup = 1000
  };

  void created() override;
  void step() override;
  void Init() override;
  void CheckAutoPlay() override;
  void OnClickSpinButton() override;
  void OnSpinButtonDown() override;
  void OnClickAutoButton() override;
  void OnClickStopButton() override;

  engine::Ref<TempReelMachine> reelMachine;
  float autoPlayTime = 0.3f;

 private:
  void playOn();
};

}  // namespace tessarine
