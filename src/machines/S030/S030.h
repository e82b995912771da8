#pragma once
#include "slot/kit/KitSlot.h"

namespace tessarine {

class S030ReelMachine;
class S030UIInformation;

// The desert. A sun on the reels raises a board of eight prizes out of the sand.
class S030 : public SlotWith<S030ReelMachine, S030UIInformation> {
 public:
  S030() : SlotWith(data()) {}
  static const RoundData& data();

  void Init() override;
  void OnJackpotPopupButton() override;
  void showTotal() override;  // of the board

 protected:
  Turn turn() const override;
  void spinStarts() override;
  void totalShown() override;

 private:
  void SetMoney();
};

}  // namespace tessarine
