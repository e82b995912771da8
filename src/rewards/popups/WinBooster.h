#pragma once
#include <vector>

#include "engine/Animation.h"
#include "engine/Curve.h"
#include "engine/Ui.h"

#include "rewards/WaitingCoins.h"
#include "shell/CustomPopup.h"
#include "store/BuyGate.h"

namespace tessarine {

class WinbooterIndicator;

// A wheel that multiplies a big win. The machine sells a turn of it; one that was bought and not taken
// waits in the lobby.
class WinBooster : public CustomPopup {
 public:
  void Init(const engine::Arguments& val) override;
  void step() override;
  void destroyed() override;
  void BackButton() override;
  void EffectOn() override { middle_Spin->setActive(true); }
  void EffectOff() override { middle_Spin->setActive(false); }
  bool settle() override { return state == Closed; }  // the machine waits for its end

  void OnClickPurchaseButton();
  void OnClickSpinButton();
  void OnClickOkButton();
  void OnClickCloseButton();
  void OnclickSpinDown() { spin_glow->setActive(false); }
  void OnclickSpinUp() { spin_glow->setActive(state == Bought); }

  engine::Ref<engine::Object> wheel, wheelPoint;  // its slices are named by their multipliers
  engine::Ref<engine::Object> effect, spin_glow, middle_Spin;
  std::vector<engine::Ref<engine::Object>> Money_Tag;  // the second tells the product's coins
  engine::Ref<engine::Animator> ani;
  engine::Ref<engine::Text> text_Coin;
  engine::Ref<WinbooterIndicator> pointer;
  engine::Curve aniFrontCurve;  // the wheel's speed, by the part of its way that is left

 private:
  enum State { Offered, Bought, Turning, Counting, Won, Leaving, Closed };
  void openInLobby();
  void offer();
  void showTags(std::uint64_t coins);
  void showCoins(std::uint64_t coins);
  void leave();
  void followWheel();
  std::uint64_t times(const std::string& slice) const;  // what it makes of the win
  engine::Routine Spin();
  void EndPopup();
  void Close();

  State state = Offered;
  std::uint64_t winChip = 0;  // to be multiplied
  ItemPtr item;
  BuyGate gate;
  float timer = 0;         // since the offer
  std::string multiplier;  // empty until the answer is there
  WaitingCoins prize;
};

}  // namespace tessarine
