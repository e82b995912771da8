#pragma once
#include "slot/kit/Look.h"

namespace tessarine {

// The light round all boxes, and those of the meters.
class S041BoardEffect : public Look {
 public:
  enum class BoardEffect { None, Spin, Win, Jackpot, GrandJackpot };
  S041BoardEffect();
  void ShowBoardEffect(BoardEffect effect) { Show(effect); }
  void ShowJakcpotEffect(int index);
  void Show4PiggyWinEffect(bool show);

  std::vector<engine::Ref<engine::Animator>> arrJackpot_Ani;  // by meter
};

}  // namespace tessarine
