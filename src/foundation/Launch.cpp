/*
 * Starts the game in a fixed order: the settings come first, because the log switch and the
 * certificate authority are read from them, and the main scene is entered last, when both are in
 * force.
 */
#include "foundation/Launch.h"

#include "engine/Log.h"
#include "engine/Template.h"
#include "engine/Web.h"
#include "engine/Window.h"

#include "foundation/Debug.h"
#include "foundation/Deployment.h"
#include "shell/SideCurtain.h"

namespace tessarine {

void launch(const std::string& settingsFile) {
  if (!settingsFile.empty()) Deployment::load(settingsFile);
  if (Deployment::text("log") == "on") Debug::ToggleShowDebugMessages(true);
  const std::string authority = Deployment::text("authority");
  if (!authority.empty()) engine::WebRequest::setAuthority(authority);
  engine::Window::turnWhen(SideCurtain::liesOnSide);
  engine::Resources::enter("shell/main");
}

}  // namespace tessarine
