#pragma once
#include "rewards/WaitingCoins.h"
#include "shell/CustomPopup.h"

namespace tessarine {

// "Time_Bonus": what the time bonus brings, and what it can bring.
class ChipBonus : public CustomPopup {
 public:
  void Init(const engine::Arguments& val) override;  // coins, how many of them are the VIP level's
  void started() override;
  void OnClickButton();

 private:
  WaitingCoins coins;
  bool is_click = false;
};

}  // namespace tessarine
