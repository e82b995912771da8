#pragma once

namespace tessarine {

// Rewarded videos.
class ProcAds {
 public:
  static bool IsPossibleAds(int) { return false; }  // of that kind (Def::Ad): there are none yet
};

}  // namespace tessarine
