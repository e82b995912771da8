/*
 * Moves a loading bar by elapsed time, not by real progress; link() must come before restart() and
 * step().
 */
#include "shell/LoadingBar.h"

#include "engine/Clock.h"

namespace tessarine {

void LoadingBar::link(const engine::Ref<engine::Object>& screen) {
  slider = screen->find("Slider_Loading")->get<engine::Slider>();
  go_particle = screen->find("Slider_Loading/Handle_Icon/Light_1");
  go_particle2 = screen->find("Slider_Loading/Handle_Icon/Light_2");
}

void LoadingBar::restart() {
  time = 0;
  slider->set(0);
  go_particle->setActive(true);
  go_particle2->setActive(true);
}

void LoadingBar::step(bool isReady) {
  time += engine::Clock::delta();
  float value = time / TIME_LOADING;
  // Time runs on behind the held bar: ready after 3 seconds, it jumps from 0.99 to the end and
  // full() already holds.
  if (!isReady && value >= 1) value = 0.99f;
  slider->set(value);
  go_particle->setActive(value < 0.98f);
  go_particle2->setActive(value < 0.98f);
}

}  // namespace tessarine
