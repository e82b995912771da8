#pragma once
#include "slot/kit/KitSlot.h"

namespace tessarine {

class S008Interface;
class S008ReelMachine;

// An auction by the lake. In free games paddles fill the rows of a board, each of which pays as it is
// stamped; and every number of jackpot symbols wins a jackpot of its own.
class S008 : public SlotWith<S008ReelMachine> {
 public:
  enum class States {
    None,
    Init,
    DelayAuto,
    AutoPlay,
    Spin,
    BigWin,
    Jackpot,
    BonusGamesResult,
    BonusGamesBigWin,
    ReadyPopup = 1000
  };
  S008() : SlotWith(data()) {}
  static const RoundData& data();

  void ChangeBetting(int index) override;
  void OnClickStopButton() override;
  void OnJackpotPopupButton() override;
  WinType GetJackpotType(int count) const override;
  void restartMeter(int index) override;
  void OnClickReelStopButton(int reel);  // its reels have none

  engine::Ref<S008Interface> uiInterface;

 protected:
  void initMeters() override;
  int wonMeter() const override;
  void showTotal() override;

 private:
  engine::Routine CloseBoard();
};

}  // namespace tessarine
