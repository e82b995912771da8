/*
 * Builds the one settings object at its first use and derives the server addresses from it. The
 * built-in JSON is read first, then a deployment text may replace the server type. likelyServer()
 * turns that type into an address, and API_URL() also stores it in apiUrl.
 */
#include "foundation/Config.h"

#include "foundation/Debug.h"
#include "foundation/Deployment.h"

namespace tessarine {

Config& Config::a() {
  if (!*instance) {
    *instance = std::make_shared<Config>();
    // The object is already in place, so a failed read is logged once and not tried again.
    try {
      if (Deployment::builtIn().isNull()) {
        Debug::Log("Create SettingData");
      } else {
        engine::readJson(Deployment::builtIn(), **instance);
      }
    } catch (const engine::JsonError& failure) {
      Debug::LogError(std::string("SettingData: ") + failure.what());
    }
    // Takes a single digit from 0 to 4: "3" gives AWS_BETA, while "7", "12" or an empty text leave
    // the type as it was.
    if (const std::string type = Deployment::text("urlType");
        type.size() == 1 && type[0] >= '0' && type[0] <= '4') {
      (*instance)->urlType = static_cast<UrlType>(type[0] - '0');
    }
  }
  return **instance;
}

std::string Config::likelyServer() {
  // Indexed by the number of the UrlType, so the rows must keep its order.
  static constexpr std::pair<const char*, const char*> addresses[] = {{"game.dev", ""},
                                                                      {"game.qa", "DEV"},
                                                                      {"game.qa", "LIVE"},
                                                                      {"game.beta", "Beta"},
                                                                      {"game.live", "Live"}};
  const UrlType type = a().urlType;
  const bool follows = type == UrlType::LOCAL_QA_DEV || type == UrlType::LOCAL_QA_LIVE;
  // The two QA types are worked out anew each time, even when apiUrl is set.
  if (!apiUrl->empty() && !follows) return apiUrl;
  const auto& [setting, folder] = addresses[static_cast<int>(type)];
  const std::string one = Deployment::text("game");
  return one.empty() ? Deployment::text(setting) + folder : one;
}

std::string Config::API_URL() {
  return apiUrl = likelyServer();
}

bool Config::Inside_Server() {
  // Depends on the in-house types standing before AWS_BETA in the enum.
  return a().urlType < UrlType::AWS_BETA;
}

std::string Config::url_json_data() {
  return Deployment::text("content");
}

const char* Config::listName() {
  switch (a().urlType) {
    case UrlType::AWS_BETA:
      return "beta.json";
    case UrlType::AWS_LIVE:
      return "live.json";
    default:
      return "qa.json";
  }
}

}  // namespace tessarine
