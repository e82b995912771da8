#pragma once
#include "machines/block/BlockSlot.h"

namespace tessarine {

class S041ReelMachine;

// Vault Keepers: keepers stay in their boxes while the others spin again, and five of them open a jackpot.
class S041 : public BlockSlot {
 public:
  S041() : BlockSlot(data()) {}
  static const RoundData& data();

  void OnJackpotPopupButton() override;
  void OnFinishFreeGames(bool isWin) override;
  int wonMeter() const override;
  void restartMeter(int index) override;

 protected:
  S041ReelMachine& set() const;
  void initNumbers() override;
  void roundGoesOn() override;
  void showTotal() override;
  void celebrateTotal() override;
};

}  // namespace tessarine
