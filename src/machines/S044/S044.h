#pragma once
#include "slot/kit/ClassicSlot.h"

namespace tessarine {

class S044ReelMachine;
class S044UIInformation;

// Wheel of Hearts: three hearts turn the wheel over the reels. It adds more of them, and nine are the
// jackpot; or it wins free games.
class S044 : public SlotWith<S044ReelMachine, S044UIInformation, ClassicSlot> {
 public:
  S044() : SlotWith(data()) {}
  static const RoundData& data();
  void destroyed() override;
  WinType GetJackpotType(int hearts) const override;
  void OnFreeWinPopupButton() override;
  void OnFinishFreeGames(bool isWin) override;
  bool isRunOver() const override;
  void startMusic() override;

 protected:
  int wonMeter() const override;
  void celebrateBigWin() override;
  void showTotal() override;
};

}  // namespace tessarine
