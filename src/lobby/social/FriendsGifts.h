#pragma once
#include "shell/CustomPopup.h"

namespace tessarine {

// How many coins went to how many friends.
class FriendsGifts : public CustomPopup {
 public:
  void Init(const engine::Arguments& val) override;  // [all coins, friends, coins for each]
  void OnOkButton();
};

}  // namespace tessarine
