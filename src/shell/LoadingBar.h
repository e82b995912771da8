#pragma once
#include "engine/Ui.h"

namespace tessarine {

// The bar of both loading screens. It takes its time even when everything is there, and waits just
// before the end when it isn't.
class LoadingBar {
 public:
  static constexpr float TIME_LOADING = 2;  // seconds at least

  void link(const engine::Ref<engine::Object>& screen);  // "Slider_Loading" with its two lights
  void restart();
  void step(bool isReady);
  bool full() const { return time >= TIME_LOADING; }

  float time = 0;

 private:
  engine::Ref<engine::Slider> slider;
  engine::Ref<engine::Object> go_particle, go_particle2;
};

}  // namespace tessarine
