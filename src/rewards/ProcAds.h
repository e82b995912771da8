#pragma once
#include <string>

#include "engine/Callback.h"

namespace tessarine {

// Rewarded videos.
class ProcAds {
 public:
  static bool IsPossibleAds(int) { return false; }             // of that kind (Def::Ad): there are none yet
  static bool IsPossibleAdsNoCondition(int) { return false; }  // whatever the player's count and time say
  static bool mayPlay(int) { return false; }                   // possible, and none runs
  static void ShowAd(int, int, engine::Callback<>, engine::Callback<>) {}
  static std::string GetAdsInfo() { return {}; }
};

}  // namespace tessarine
