#pragma once

namespace tessarine {

// Rewarded videos.
class ProcAds {
 public:
  static bool IsPossibleAds(int) { return false; }             // of that kind (Def::Ad): there are none yet
  static bool IsPossibleAdsNoCondition(int) { return false; }  // whatever the player's count and time say
};

}  // namespace tessarine
