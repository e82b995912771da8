/*
 * Answers static questions about the app's version from the scene component that registers itself
 * in started(), with "0.0.0" and 0 as fallbacks until then.
 */
#include "foundation/VersionSetter.h"

#include "engine/Class.h"

#include "foundation/Deployment.h"

namespace tessarine {

const std::string& VersionSetter::current() {
  // Static, because the function returns a reference and the fallback must outlive the call.
  static const std::string none = "0.0.0";
  return instance ? instance->version : none;
}

int VersionSetter::build() {
  return instance ? instance->build_code : 0;
}

std::string VersionSetter::FACEBOOK_APPID_LIVE() {
  return Deployment::text("social.app");
}

void VersionSetter::started() {
  instance = engine::Ref<VersionSetter>(this);
}

static const engine::Class<VersionSetter> declared("VersionSetter", [](auto& c) {
  c.field("version", &VersionSetter::version);
  c.field("build_code", &VersionSetter::build_code);
  c.field("fb_app_id", &VersionSetter::fb_app_id);
  c.field("is_live", &VersionSetter::is_live);
  c.field("is_debug", &VersionSetter::is_debug);
});

}  // namespace tessarine
