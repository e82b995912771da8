#pragma once
#include "rewards/WaitingCoins.h"
#include "shell/CustomPopup.h"

namespace tessarine {

// Coins for something the player did outside the machines. Also "FacebookBonus", whose coins stay with
// MyInfo until he takes them: when it goes before, the queue shows it again.
class BonusResult : public CustomPopup {
 public:
  void Init(const engine::Arguments& val) override;  // [coins, icon, text]
  bool settle() override { return isSignIn(); }
  void OnClose();

 private:
  bool isSignIn() const { return runPath == RunPath::Tutorial; }
  void Hide();

  WaitingCoins add_chip;
  bool isClicked = false;
};

}  // namespace tessarine
