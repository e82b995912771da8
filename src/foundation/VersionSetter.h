#pragma once
#include <string>

#include "engine/Scene.h"
#include "engine/Static.h"

namespace tessarine {

// The app's version and build number, set in the main scene.
class VersionSetter : public engine::Component {
 public:
  static const std::string& current();  // three numbers; "0.0.0" before the scene has started
  static int build();
  static std::string FACEBOOK_APPID_LIVE();  // the game's id at the social network, for players

  void started() override;

  std::string version = "1.0.0";
  int build_code = 1;
  std::string fb_app_id;
  bool is_live = false, is_debug = false;

  static inline engine::Static<engine::Ref<VersionSetter>> instance;
};

}  // namespace tessarine
