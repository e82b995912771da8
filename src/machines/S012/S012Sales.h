#pragma once
#include <cstdint>
#include <deque>
#include <vector>

#include "engine/Animation.h"
#include "engine/Draw.h"

#include "machines/S012/S012Order.h"

namespace tessarine {

class S012;
class S012Animator;

// The counter. Ice creams are served to the guest whose turn it is; once he has as many as he ordered, he
// pays and the next one comes. What the guests of a spin pay, and who comes after them, is in its answer.
class S012Sales : public engine::Component {
 public:
  std::vector<engine::Picture> IceCreamSprite;       // of the four flavours
  std::vector<engine::Ref<engine::Image>> IceCream;  // the five places on the counter
  engine::Ref<S012Animator> uiAnimator;
};

}  // namespace tessarine
