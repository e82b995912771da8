#pragma once
#include "slot/kit/TitleInformation.h"

namespace tessarine {

// The poker table's ticker: a welcome, then the title. Clips and buttons may make it tell more.
class S900UIInformation : public TitleInformation {
 public:
  void FreeSpinInfo() { singleLine("RESPIN UNTIL YOU LOSE", 1); }
  void CountWin(std::uint64_t win) { SpinWin(win, true, "se_wincount"); }
  void CountFreeWin(std::uint64_t win) { FreeWin(win, {}); }
  void CountTotal(std::uint64_t win);
};

}  // namespace tessarine
