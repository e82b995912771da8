#include "foundation/Launch.h"

#include "engine/Log.h"
#include "engine/Template.h"
#include "engine/Web.h"

#include "foundation/Debug.h"
#include "foundation/Deployment.h"

namespace tessarine {

void launch(const std::string& settingsFile) {
  if (!settingsFile.empty()) Deployment::load(settingsFile);
  if (Deployment::text("log") == "on") Debug::ToggleShowDebugMessages(true);
  const std::string authority = Deployment::text("authority");
  if (!authority.empty()) engine::WebRequest::setAuthority(authority);
  if (const auto scene = engine::Resources::prototype("shell/main")) {
    scene->copy();
  } else {
    engine::Log::error("the built-in resources hold no main scene: pack the content first");
  }
}

}  // namespace tessarine
