#pragma once
#include "slot/UINumber.h"

namespace tessarine {

// The poker table's numbers: the bet is a hand's, and how many hands are played stands beside it.
class S900UINumber : public UINumber {
 public:
  void SetHandsValue(int hands);

  engine::Ref<engine::Text> m_oTextHands;
};

}  // namespace tessarine
