/*
 * Fades a screen out within a quarter of a second by scaling the alpha of its drawables, and gives
 * them their old state back once the component is hidden.
 */
#include "shell/Dissolve.h"

#include "engine/Class.h"
#include "engine/Clock.h"

namespace tessarine {

constexpr float seconds = 0.25f;

void Dissolve::away(engine::Object& screen) {
  if (!screen.activeInScene()) return screen.setActive(false);
  // A second call would take half-faded alphas for the full ones.
  if (screen.get<Dissolve>()) return;
  const auto dissolve = screen.add<Dissolve>();
  for (const auto& drawable : screen.all<engine::Drawable>(false)) {
    const auto image = dynamic_cast<engine::Image*>(drawable.get());
    dissolve->shapes.push_back({drawable, drawable->alpha(), image && image->takesTaps});
    if (image) image->takesTaps = false;
  }
}

void Dissolve::step() {
  left -= engine::Clock::delta() / seconds;
  if (left <= 0) return setActive(false);
  // Each alpha counts from its value at the start: 0.8 stands at 0.4 when half the time is left.
  for (const Shape& shape : shapes)
    if (shape.drawable) shape.drawable->setAlpha(shape.alpha * left);
}

void Dissolve::hidden() {
  for (const Shape& shape : shapes) {
    if (!shape.drawable) continue;
    shape.drawable->setAlpha(shape.alpha);
    if (const auto image = dynamic_cast<engine::Image*>(shape.drawable.get()))
      image->takesTaps = shape.takesTaps;
  }
  shapes.clear();
  destroy();
}

static const engine::Class<Dissolve> declared("Dissolve");

}  // namespace tessarine
