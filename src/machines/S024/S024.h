#pragma once
#include "slot/kit/KitSlot.h"

namespace tessarine {

class S024ReelMachine;

// Clover Purse: coins in the window pay by their number, up to one of five jackpots, and three purses let the
// player choose his free games.
class S024 : public SlotWith<S024ReelMachine> {
 public:
  S024() : SlotWith(data()) {}
  static const RoundData& data();

  void Init() override;
  WinType GetJackpotType(int coins) const override;
  void OnClickPickSelect();  // the choice stands in `DataManager::bonusGame`
  void OnJackpotPopupButton() override;
  void OnFreeWinPopupButton() override;
  void OnFinishFreeGames(bool isWin) override;

 protected:
  int wonMeter() const override;
  std::uint64_t jackpotCoins() const override;
  void spinStarts() override;
  void showTotal() override;
  void totalShown() override;

 private:
  void OnBonusResponseSuccess(IWebResponse& answer);
};

}  // namespace tessarine
