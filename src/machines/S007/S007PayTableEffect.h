#pragma once
#include "engine/Animation.h"

namespace tessarine {

// The board beside the reels: while they turn its rows flash here and there, then the one that pays stays
// lit.
class S007PayTableEffect : public engine::Component {
 public:
  void Spin();
  void Stop();
  void Show(int dividend);  // the row that pays

  // ---- for clips of the board ----
  void OnStart();  // the next light
  void OnEffectEnd() {}

  engine::Ref<engine::Animator> animator;
  bool isSpinning = false, isWin = false;
  int dividend = 0;

 private:
  void light(const char* how, int row);
};

}  // namespace tessarine
