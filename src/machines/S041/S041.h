#pragma once
#include "slot/kit/KitSlot.h"

namespace tessarine {

class S041ReelMachine;

// Vault Keepers: keepers stay in their boxes while the others spin again, and five of them open a jackpot.
class S041 : public KitSlot {
 public:
  S041() : KitSlot(data()) {}
  static const RoundData& data();

  void OnSpinResponseError(ResponseType type) override;
  void OnJackpotPopupButton() override;
  bool isRunOver() const override;
  int wonMeter() const override;
  void restartMeter(int index) override;

 protected:
  S041ReelMachine& set() const;
  void startMusic() override;
  void initNumbers() override;
  Turn turn() const override;
  void spinStarts() override;
  void roundGoesOn() override;
  void showTotal() override;
  void celebrateTotal() override;
};

}  // namespace tessarine
