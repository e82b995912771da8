#pragma once
#include <string>

#include "protocol/BonusMessages.h"
#include "protocol/NetManager.h"

namespace tessarine {

class WaitingCoins;

// Asks the server for free coins of any kind (Def::Bonus). Times and counts of the answer are taken over
// whatever has become of the popup that asked. Its coins go to `granted`, which may keep them until the
// player takes them (`mine = std::move(coins)`); what nobody keeps is in the balance at once.
class BonusClaim {
 public:
  using Answer = WebBonus::Response;
  using Granted = engine::Callback<const Answer&, WaitingCoins&>;

  // Who asks again before the answer has come gets it in place of the first: there is only one to be had.
  static void ask(int kind, Granted granted, ResponseCallback response = {});
  // For a video that has been watched.
  static void askWith(const std::string& video, int kind, int multiple, Granted granted,
                      ResponseCallback response = {});
};

}  // namespace tessarine
