#pragma once
#include "slot/UINumber.h"

namespace tessarine {

class S012UINumber : public UINumber {
 public:
  // Counts the shown balance up by what a guest has paid, and never beyond the true one.
  void UpdateIceWinCredits(std::uint64_t winchip);

 private:
  engine::Routine UpdateIceCredits(std::uint64_t end);
};

}  // namespace tessarine
