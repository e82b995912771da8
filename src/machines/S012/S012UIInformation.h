#pragma once
#include "slot/UIInformation.h"

namespace tessarine {

class S012UIInformation : public UIInformation {
 public:
  void IceCreamWin(std::uint64_t win);                                   // of one guest
  void IceFreeWin(std::uint64_t win, const std::string& countingSound);  // the free games' total with it
};

}  // namespace tessarine
