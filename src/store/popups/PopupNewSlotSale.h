#pragma once
#include "engine/Static.h"

#include "shell/ProcPopup.h"

namespace tessarine {

// One offer in honour of a new machine, about as dear as what the player has bought so far.
class PopupNewSlotSale {
 public:
  static ProcPopup::Done Init();
  static int GetExtra(int idx);  // percent on any coins that are bought now
  static std::uint64_t GetCoin(int idx);

  static inline engine::Static<int> high_idx{6};  // no dearer one is offered in this run
};

}  // namespace tessarine
