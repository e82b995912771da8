#include "foundation/Launch.h"

#include "engine/Draw.h"
#include "engine/Log.h"
#include "engine/Template.h"
#include "engine/Web.h"
#include "engine/Window.h"

#include "foundation/Debug.h"
#include "foundation/Deployment.h"
#include "foundation/info_obj.h"

namespace tessarine {
namespace {

// A wide machine does, and over it whatever is written that way. The words all around a wheel say nothing.
bool liesOnSide() {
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

}  // namespace

void launch(const std::string& settingsFile) {
  if (!settingsFile.empty()) Deployment::load(settingsFile);
  if (Deployment::text("log") == "on") Debug::ToggleShowDebugMessages(true);
  const std::string authority = Deployment::text("authority");
  if (!authority.empty()) engine::WebRequest::setAuthority(authority);
  engine::Window::turnWhen(liesOnSide);
  engine::Resources::enter("shell/main");
}

}  // namespace tessarine
