#pragma once
#include <vector>

#include "slot/kit/Look.h"

namespace tessarine {

// ---- the lights of the show ----

// Round a reel.
class S005ReelLineEffect : public Look {
 public:
  enum class EffectType { FreeSymbolWin, BonusSymbolWin, JackpotSymbolWin, Win, FreeWin };
  S005ReelLineEffect();
};

// Behind the reels: by itself in free games, and on the reel that may bring the third special symbol.
class S005JewelLineEffect : public Look {
 public:
  enum class State { Base, FreeGame, FreeGameWin };
  S005JewelLineEffect();
  void ShowSpecialSymbol(int reel);
};

// Along the frame, while the reels turn.
class S005ReelEffect : public Look {
 public:
  enum class State { Base, Spin, FreeSpin };
  S005ReelEffect();
};

// The pay table beside the reels, with a light for each of its rows.
class S005PayTableEffect : public Look {
 public:
  enum class State { Base, Spin, Win };
  S005PayTableEffect();
  void Show(StateValue state) override;
  void ShowCursor(int row);  // of a win that has none: nothing
  void HideAllCursor();

  std::vector<engine::Ref<engine::Object>> arrPayTableCursor;
};

}  // namespace tessarine
