#pragma once
#include "slot/UIInformation.h"

namespace tessarine {

// The ticker: it also tells what a gift holds, and a second later what all gifts come to.
class S015UIInformation : public UIInformation {
 public:
  S015UIInformation() { totalLength = 9; }

  void InitPickGame();
  void PickAGift();
  void PickCredits(std::uint64_t credits);
  void PickFreeGame(int count);

 private:
  void tell(const std::string& gift, std::uint64_t credits, int games);
  engine::Routine addUp(std::uint64_t credits, int games);

  std::uint64_t credits_ = 0;  // of all gifts
  int games_ = 0;
  engine::RoutineHandle telling_;
};

}  // namespace tessarine
