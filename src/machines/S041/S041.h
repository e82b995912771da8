#pragma once
#include "machines/block/BlockSlot.h"

namespace tessarine {

class S041ReelMachine;

// Vault Keepers: keepers stay in their boxes while the others spin again, and five of them open a jackpot.
class S041 : public SlotWith<S041ReelMachine, UIInformation, BlockSlot> {
 public:
  S041() : SlotWith(data()) {}
  static const RoundData& data();

  void OnJackpotPopupButton() override;
  void OnFinishFreeGames(bool isWin) override;
  int wonMeter() const override;
  void restartMeter(int index) override;

 protected:
  void initNumbers() override;
  void roundGoesOn() override;
  void showTotal() override;
  void celebrateTotal() override;
};

}  // namespace tessarine
