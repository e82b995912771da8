#pragma once
#include <cstdint>

#include "engine/Value.h"

#include "shell/ProcPopup.h"

namespace tessarine {

enum class WinType;

// The celebration of a big win or a jackpot. What the machine has left in
// GUIManager::ActionWinPopupClose runs once when all that follows is over.
class PopupWins {
 public:
  static ProcPopup::Done Init(WinType win, std::uint64_t uMoneyValue, float duration,
                              const engine::Value& snd_count);
  static void Clear();  // gives the popup panel the looks that a celebration takes from it
};

}  // namespace tessarine
