#pragma once
#include "slot/kit/AskAhead.h"
#include "slot/kit/CountUp.h"
#include "slot/kit/KitSlot.h"

namespace tessarine {

class S012ReelMachine;
class S012UIInformation;
class S012UINumber;

// An ice-cream shop: what the reels bring is served to the guest at the counter. In free games two guests
// wait.
class S012 : public SlotWith<S012ReelMachine, S012UIInformation> {
 public:
  S012() : SlotWith(data()) {}
  static const RoundData& data();

  void Init() override;
  void OnFreeWinPopupButton() override;
  void ShowBonusWin();  // called by the banner of the free games' total

  S012UINumber& number() const;

  engine::Ref<engine::Text> sumText;           // the free games' total
  engine::Ref<engine::Animator> ani_multiply;  // its double; may be none

 protected:
  void landAnswer() override;
  void showTotal() override;

 private:
  AskAhead nextSpin_{*this};
  CountUp sum_{*this};
};

}  // namespace tessarine
