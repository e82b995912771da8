#pragma once
#include <vector>

#include "engine/Animation.h"
#include "engine/Draw.h"

#include "rewards/WaitingCoins.h"
#include "shell/CustomPopup.h"

namespace tessarine {

// Coins on each of a new player's first three days.
class StarterBonus : public CustomPopup {
 public:
  void Init(const engine::Arguments& val) override;  // [day]
  void OnClickButton();

  std::vector<engine::Ref<engine::Text>> chipText;  // a day's coins
  engine::Ref<engine::Object> btn;

 private:
  engine::Routine BonusStart();

  int index = 0;
  WaitingCoins coins;
};

}  // namespace tessarine
