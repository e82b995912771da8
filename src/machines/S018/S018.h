#pragma once
#include "slot/kit/KitSlot.h"

namespace tessarine {

class S018ReelMachine;
class S018UIInformation;

// A wolf's stall at the fair. Five free symbols open his prize board, which says what every further one pays
// in the free games; a wheel ends them.
class S018 : public SlotWith<S018ReelMachine, S018UIInformation> {
 public:
  S018() : SlotWith(data()) {}
  static const RoundData& data();

  bool isRunOver() const override;
  int wonMeter() const override;
  WinType GetJackpotType(int) const override;
  void OnJackpotPopupButton() override;

 protected:
  Turn turn() const override;
  void spinStarts() override;
  void showTotal() override;
};

}  // namespace tessarine
