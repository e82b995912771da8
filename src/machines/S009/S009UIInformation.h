#pragma once
#include "slot/UIInformation.h"
#include "slot/kit/CountUp.h"

namespace tessarine {

// The ticker, and the numbers on the backdrop.
class S009UIInformation : public UIInformation {
 public:
  S009UIInformation() { totalLength = 8; }

  void PressSymbol();
  void SetFreeWin(std::uint64_t win);         // at once
  void SetBonusWinCredit(std::uint64_t win);  // counts up, and doubles with a booster

  engine::Ref<engine::Text> BonusWin, FreeGameCountMesh;
  engine::Ref<engine::Animator> ani_multiply;

 protected:
  void showFreeCount(int count) override;

 private:
  CountUp reward_{*this};
};

}  // namespace tessarine
