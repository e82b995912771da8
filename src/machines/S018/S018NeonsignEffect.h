#pragma once
#include "slot/kit/Look.h"

namespace tessarine {

// The sign above the stall. A symbol that may come adds to what it says, and so does the light on the board.
class S018NeonsignEffect : public Look {
 public:
  enum class States {
    None,
    FreeSymbol,
    FreeSymbolWin,
    Win,
    BonusGame,
    BonusSpin,
    BonusWin,
    FreeSpin,
    JackpotSymbol,
    BigWin
  };
  S018NeonsignEffect();
  void Show(StateValue state) override;

  std::vector<engine::Ref<engine::Animator>> wolves;  // whose mood is that of the sign
};

}  // namespace tessarine
