#pragma once
#include "slot/kit/WildLayer.h"

namespace tessarine {

// The claw marks that free games leave on the reels. They are numbered reel by reel, from the top.
class S013FreeWild : public WildLayer {
 public:
  enum class States { Base, Reslut, FadeIn, FadeOut };
  S013FreeWild() : WildLayer({.first = {-262, 131}, .pitch = {131, 131}, .scale = 1.1f}) {}

  void CreatefreeWild(int reels, int rows);
  void Active();           // all of this spin
  void Active(int count);  // the first ones, up to this
  void ChangeState(States state);
};

}  // namespace tessarine
