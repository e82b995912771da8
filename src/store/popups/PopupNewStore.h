#pragma once
#include <cstdint>

#include "engine/Scene.h"

#include "shell/ProcPopup.h"

namespace tessarine {

// The shop window: coins and boosters on a tab each, what a choice would do for the VIP level, and a gift
// now and then. A running sale dresses it up.
class PopupNewStore {
 public:
  static ProcPopup::Done Init(int close_popup, bool is_coin_tab);  // 1: back to the all-in offer afterwards

  // Writes a row that sells coins: `was_coin` for a dollar, `extra` percent of them as a bonus.
  static void SetItem(engine::Object& row, bool is_tag, bool is_select, float price, std::uint64_t get_coin,
                      std::uint64_t was_coin, int extra);
  static std::uint64_t perDollar(std::uint64_t coins, float price);
};

}  // namespace tessarine
