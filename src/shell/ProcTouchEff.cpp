/*
 * Moves ready-made scene objects to where a finger is and hides them again by timer. A tap claims
 * a free entry of a fixed pool, a resting finger keeps one looping object alight, and Process ages
 * both once a frame. Init has to run first, since it looks up the objects that the rest move and
 * show.
 */
#include "shell/ProcTouchEff.h"

#include "engine/Clock.h"
#include "engine/Device.h"
#include "engine/Draw.h"

#include "foundation/MyInfo.h"
#include "foundation/info_obj.h"

namespace tessarine {

void ProcTouchEff::Init() {
  go_hold = info_obj::pn_infos->find("touch/loop");
  go_hold->setActive(false);
  time_hold = 1;
  for (int i = 0; i < NUM_TOUCH_EFF; ++i) {
    (*eff_touch)[i] = {false, info_obj::pn_infos->find("touch/once/item_" + std::to_string(i + 1)), 0};
  }
}

engine::Vec2 ProcTouchEff::canvasPosition(float x, float y) {
  const engine::Vec2 screen = engine::Device::facts().screen;
  const float factor = engine::Scene::find("Canvas2D")->get<engine::Canvas>()->scaleFactor();
  // The origin moves to the screen's centre before the canvas scale is divided out: on a screen
  // 1000 pixels wide with factor 2, x = 750 gives 125.
  return {(x - screen.x * 0.5f) / factor, (y - screen.y * 0.5f) / factor};
}

void ProcTouchEff::Touch(float x, float y) {
  const auto free =
      std::find_if(eff_touch->begin(), eff_touch->end(), [](const auto& eff) { return !eff.is_process; });
  // While all ten entries still run, a further tap shows nothing.
  if (free == eff_touch->end()) return;
  free->is_process = true;
  free->time = 0;
  free->go->setPosition(canvasPosition(x, y));
  free->go->setActive(true);
}

void ProcTouchEff::Hold(float x, float y) {
  go_hold->setActive(true);
  go_hold->setPosition(canvasPosition(x, y));
  time_hold = 0;
}

void ProcTouchEff::Process() {
  if (!go_hold || !myInfo().localData.IsTouch) return;
  for (auto& eff : *eff_touch) {
    if (!eff.is_process || (eff.time += engine::Clock::delta()) < 1) continue;
    eff.is_process = false;
    eff.go->setActive(false);
  }
  if (!go_hold->active()) return;
  time_hold += engine::Clock::delta();
  // Hold sets the timer back to 0 at each call, so the object goes out about 0.2 s after the last
  // one.
  if (*time_hold >= 0.2f) go_hold->setActive(false);
}

}  // namespace tessarine
