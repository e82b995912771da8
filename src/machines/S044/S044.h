#pragma once
#include "slot/kit/ClassicSlot.h"

namespace tessarine {

class S044ReelMachine;

// Wheel of Hearts: three hearts turn the wheel over the reels. It adds more of them, and nine are the
// jackpot; or it wins free games.
class S044 : public ClassicSlot {
 public:
  S044() : ClassicSlot(data()) {}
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

 private:
  S044ReelMachine& reels() const;
};

}  // namespace tessarine
