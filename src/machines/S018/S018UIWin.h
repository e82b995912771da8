#pragma once
#include "slot/UIWin.h"
#include "slot/kit/CountUp.h"

namespace tessarine {

// The board that tells what the free games have won. It stays until it is hidden.
class S018UIWin : public UIWin {
 public:
  void step() override;
  void ShowFreeSpinResult(std::uint64_t total);

 private:
  CountUp total_;
};

}  // namespace tessarine
