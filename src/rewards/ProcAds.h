#pragma once
#include <string>

#include "engine/Callback.h"

namespace tessarine {

// Rewarded videos of two networks, which take turns: the video network (0) and the social network's (1). A
// video of the first kind of bonus is claimed here, others by whoever showed them.
class ProcAds {
 public:
  static constexpr int NUM_TYPE_AD = 2, TYPE_AD_FACEBOOK = 1;

  static void Init();
  static void Setting(const std::string& json_arr);     // "ads_aos" of the balance file
  static bool IsPossibleAds(int placement);             // Def::Ad
  static bool IsPossibleAdsNoCondition(int placement);  // whatever the player's count and time say
  static bool mayPlay(int placement);                   // possible, and none runs
  // `success` after the claim, or in its place. A finished video of network 0 is followed by `failed` too.
  static void ShowAd(int placement, int bonus, engine::Callback<> success = {},
                     engine::Callback<> failed = {});
  static std::string GetAdsInfo();  // of the last finished video, for its claim
  static void Drop();               // a soft restart: what still runs counts no more
};

}  // namespace tessarine
