/*
 * Passes darkness between a popup's backdrop and one shared picture, so that the next popup starts
 * from the dark already there. darken() takes the picture's alpha over, uncover() leaves the
 * backdrop's alpha on it, and step() wears it down.
 */
#include "shell/Dusk.h"

#include "engine/Class.h"
#include "engine/Clock.h"

#include "foundation/info_obj.h"
#include "shell/ProcPopup.h"
#include "shell/Tween.h"

namespace tessarine {

engine::Ref<Dusk> Dusk::left() {
  return info_obj::pn_popup->find("Dusk")->get<Dusk>();
}

void Dusk::darken(engine::Object& backdrop, float alpha) {
  backdrop.setActive(true);
  const auto dusk = left();
  engine::Color& color = backdrop.get<engine::Image>()->color;
  if (dusk->object().active()) color = {0, 0, 0, std::max(color.a, dusk->image().alpha())};
  dusk->setActive(false);
  AddTween(backdrop, TweenUIColor({0, 0, 0, alpha}, FADE));
}

void Dusk::uncover(engine::Object& backdrop) {
  if (!backdrop.active()) return;
  KillTween(backdrop);
  const auto dusk = left();
  const float alpha = std::exchange(backdrop.get<engine::Image>()->color, {0, 0, 0, 0}).a;
  // The darker of the two stays, and the wait begins anew just when the backdrop was the darker
  // one.
  if (!dusk->object().active() || dusk->image().alpha() < alpha) {
    dusk->image().color = {0, 0, 0, alpha};
    dusk->time = 0;
  }
  dusk->setActive(true);
  backdrop.setActive(false);
}

void Dusk::step() {
  time += engine::Clock::delta();
  if (time < STAY && ProcPopup::IsHavePopup()) return;
  // Alpha falls by 5 a second, so 0.8 is gone in 0.16 seconds.
  image().color.a -= engine::Clock::delta() / FADE;
  if (image().alpha() <= 0) setActive(false);
}

static const engine::Class<Dusk> declared("Dusk");

}  // namespace tessarine
