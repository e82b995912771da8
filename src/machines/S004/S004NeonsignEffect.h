#pragma once
#include <vector>

#include "engine/Draw.h"

#include "slot/kit/Look.h"

namespace tessarine {

// The sign above the reels. Its beams have the colour of the game that is played.
class S004NeonsignEffect : public Look {
 public:
  enum class State {
    None,
    Normal,
    FreeSpin,
    BonusSpin,
    Win,
    BonusSymbol,
    FreeSymbol,
    BonusWin,
    FreeWin,
    JackpotSymbol,
    BigWinOrJackpotWin,
    Down
  };
  S004NeonsignEffect();
  void started() override;
  void step() override;
  void HideAll() override;
  void SetColor(int Number);  // of a bonus game: 0 is the base game

  std::vector<engine::Color> color;
  bool isTestMode = false;  // SelectColor holds, so that it can be changed while one looks
  int SelectColor = 0;

 private:
  std::vector<engine::Ref<engine::Image>> randererList;
};

}  // namespace tessarine
