#pragma once
#include "engine/Scene.h"

namespace tessarine {

// The glow over a reel that is about to stop; the template begins with it hidden.
class S054ReelLineEffect : public engine::Component {
 public:
  void Show() { setActive(true); }
  void Hide() { setActive(false); }
};

}  // namespace tessarine
