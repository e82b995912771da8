#pragma once
#include "slot/kit/KitSlot.h"

namespace tessarine {

// The rounds of a classic machine: `code` is "S037". Its states, symbols and meters are its own.
RoundData classicRound(const std::string& code);

// The root of a classic machine: bets are chosen beside the numbers.
class ClassicSlot : public KitSlot {
 public:
  using KitSlot::KitSlot;

 protected:
  void initNumbers() override;
  void checkLevelUp() override;
};

}  // namespace tessarine
