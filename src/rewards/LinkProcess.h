#pragma once
#include <string>

#include "engine/Static.h"

#include "protocol/BonusMessages.h"
#include "rewards/WaitingCoins.h"

namespace tessarine {

// Tells the player what a reward link has brought, or why it brings nothing.
class LinkProcess {
 public:
  static void OnLinkUrlResponse(const WebLinkReward::Response& answer);
  static void LinkConversion(const std::string& type);  // DataManager::Linktype
  static void OkCallback();
  static void Drop() { bonusChip = WaitingCoins(); }  // a soft restart: the new balance has them

 private:
  static inline engine::Static<WaitingCoins> bonusChip;
};

}  // namespace tessarine
