#pragma once
#include <cstdint>

namespace tessarine {

enum class WinType;

// What may follow a celebration before the machine goes on. Each says whether it comes; the last one always
// does:  AfterWin::offerBooster(win, coins) || AfterWin::offerReview(win) || AfterWin::goOn();
class AfterWin {
 public:
  static bool offerBooster(WinType win, std::uint64_t coins);  // to multiply the win
  static bool showLevelUp();                                   // the machine goes on meanwhile
  static bool offerReview(WinType win);
  static bool goOn();  // once: whoever comes later finds nothing to do, and says so
};

}  // namespace tessarine
