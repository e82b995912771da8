#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/Curve.h"
#include "engine/Scene.h"

namespace tessarine {

class S018Animator;
class S018NeonsignEffect;

// The jackpot wheel: a strip of twelve slices, each named after its prize, that runs past a pointer.
class S018LastBonus : public engine::Component {
 public:
  void Init();
  void StartSpin();  // to the prize that the server has answered

  engine::Ref<engine::Object> reel;                       // its children are the slices
  std::vector<engine::Ref<engine::Object>> text_Divided;  // those that pay line bets
  engine::Ref<S018Animator> animator;
  engine::Ref<S018NeonsignEffect> neonsignEffect;
  engine::Curve aniFrontCurve;  // speed, by the part of the way that is left

 private:
  void SetDivided();
  void SymbolSet(float way = 0);  // the slices, after the strip has run so far
  float SetTarget() const;
  engine::Routine Spin();
};

}  // namespace tessarine
