#include "shell/SideCurtain.h"

#include <cmath>

#include "engine/Class.h"
#include "engine/DrawList.h"

#include "foundation/info_obj.h"

namespace tessarine {

// A wide machine does, and over it whatever is written that way. The words all around a wheel say nothing.
bool SideCurtain::liesOnSide() {
  if (!info_obj::IsWideSlot()) return false;
  for (auto* panel : {&info_obj::pn_modal, &info_obj::pn_loading, &info_obj::pn_popup}) {
    if (!(**panel)->activeInScene()) continue;
    const auto texts = (**panel)->all<engine::Text>(false);
    engine::Vec2 top;
    for (const auto& text : texts)
      top = top + engine::Affine::of({}, text->object().worldAngle(), {1, 1}).direction({0, 1});
    if (!texts.empty()) return top.x > std::abs(top.y);
  }
  return true;
}

void SideCurtain::draw(engine::DrawList& list) {
  if (!info_obj::IsWideSlot() || liesOnSide()) return;
  list.quad(object().world(), object().rect(), nullptr, {0, 0, 1, 1}, color, color);
}

static const engine::Class<SideCurtain, engine::Drawable> declared("SideCurtain");

}  // namespace tessarine
