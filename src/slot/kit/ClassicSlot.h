#pragma once
#include "slot/kit/KitSlot.h"

namespace tessarine {

class ClassicInformation;

// The rounds of a classic machine: `code` is "S037". Its states, symbols and meters are its own.
RoundData classicRound(const std::string& code);

// The root of a classic machine: bets are chosen beside the numbers.
class ClassicSlot : public KitSlot {
 public:
  using KitSlot::KitSlot;

  void ShowLevelPopup() override;  // what the next bet asks for
  void HideLevelPopup() override;

 protected:
  ClassicInformation& bar() const;
  void initNumbers() override;
  void checkLevelUp() override;
};

}  // namespace tessarine
