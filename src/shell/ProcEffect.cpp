/*
 * Scales the panels of Canvas2D evenly up to a peak and back to 1. Bounce collects the panels and
 * starts the pulse, and each call of Process moves it on until the time is up.
 */
#include "shell/ProcEffect.h"

#include "engine/Clock.h"

namespace tessarine {

void ProcEffect::Bounce(float peak, float seconds) {
  if (*bounce) return;
  Running running{peak, seconds, 0, {}};
  for (const auto& panel : engine::Scene::find("Canvas2D")->children()) running.panels.push_back(panel.get());
  *bounce = std::move(running);
}

void ProcEffect::Process() {
  if (!*bounce) return;
  Running& running = **bounce;
  running.elapsed += engine::Clock::delta();
  const float way = running.elapsed / running.total;  // up to half of it, then down again
  const bool over = way >= 1;
  // With a peak of 1.2 over 1 second the scale is 1.1 after 0.25 seconds, 1.2 after 0.5 and 1.1
  // again after 0.75.
  const float scale = over ? 1 : 1 + (running.peak - 1) * (way < 0.5f ? way * 2 : 2 - way * 2);
  for (const auto& panel : running.panels) {
    // A panel may have gone since the pulse began.
    if (panel) panel->setScale(scale);
  }
  if (over) *bounce = std::nullopt;
}

}  // namespace tessarine
