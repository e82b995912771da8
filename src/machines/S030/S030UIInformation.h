#pragma once
#include "slot/UIInformation.h"

namespace tessarine {

// The ticker: it also counts what the board brings.
class S030UIInformation : public UIInformation {
 public:
  S030UIInformation() { totalLength = 9; }

  void BonusTime();
  void Multiple(std::uint64_t multiple);
  void TotalWin(std::uint64_t win);
};

}  // namespace tessarine
