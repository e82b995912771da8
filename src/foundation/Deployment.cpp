/*
 * Answers settings by name from one shared map, and falls back to the "deployment" section of the
 * built-in JSON for names the map lacks. load fills the map from a file and set replaces single
 * entries, so the latest value wins.
 */
#include "foundation/Deployment.h"

#include <fstream>
#include <sstream>

#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Template.h"

namespace tessarine {
namespace {

// Text comes back without its JSON quotes; anything else is written out as JSON, so the number 587
// becomes "587".
std::string plain(const engine::Json& value) {
  return value.kind() == engine::Json::Kind::Text ? value.asText() : value.write();
}

}  // namespace

bool Deployment::load(const std::string& file) {
  std::ifstream in(file);
  std::stringstream text;
  text << in.rdbuf();
  try {
    // Thrown as a JsonError so that a missing file and a damaged one end in the same handler.
    if (!in) throw engine::JsonError("no such file");
    const engine::Json settings = engine::Json::parse(text.str());
    for (const auto& [name, value] : settings.members()) set(name, plain(value));
    return true;
  } catch (const engine::JsonError& failure) {
    engine::Log::error("can't read the settings in " + file + ": " + failure.what());
    return false;
  }
}

std::string Deployment::text(std::string_view name) {
  // An entry that was set to empty text still counts as found and hides the built-in one.
  if (const auto found = values->find(name); found != values->end()) return found->second;
  const engine::Json* section = builtIn().find("deployment");
  const engine::Json* value = section ? section->find(name) : nullptr;
  return value ? plain(*value) : std::string();
}

const engine::Json& Deployment::builtIn() {
  // Null is stored before parsing, so a missing or damaged text is tried and logged once, not at
  // each call.
  if (!*settingData) {
    *settingData = engine::Json();
    try {
      if (const auto* text = engine::Resources::text("SettingData"))
        *settingData = engine::Json::parse(*text);
    } catch (const engine::JsonError& failure) {
      engine::Log::error(std::string("can't read the built-in settings: ") + failure.what());
    }
  }
  return **settingData;
}

void Deployment::set(std::string name, std::string value) {
  (*values)[std::move(name)] = std::move(value);
}

}  // namespace tessarine
