#pragma once
#include "engine/Static.h"

#include "shell/DialogContent.h"

namespace tessarine {

// The rankings: two short boards in front, a page for each kind behind them.
class DCLeader : public DialogContent {
 public:
  static inline engine::Static<int> LeaderboardPosition{
      0};  // the kind shown, also when it opens anew; 0 = the front
};

}  // namespace tessarine
