#pragma once
#include <optional>
#include <string>

#include "engine/Json.h"
#include "engine/Storage.h"

#include "foundation/Debug.h"

namespace tessarine {

// One record under one key of the protected store. What can't be read is deleted and counts as none.
template <class T>
class PlayerPrefsSerializer {
 public:
  static bool Save(const std::string& name, const T& obj) {
    return engine::Protected::set(name, engine::writeJson(obj));
  }
  static std::optional<T> Load(const std::string& name) {
    const auto text = engine::Protected::get(name);
    if (!text) return std::nullopt;
    try {
      T obj;
      if (engine::readJson(*text, obj)) return obj;
    } catch (const engine::JsonError&) {
    }
    Debug::LogWarning("PlayerPrefsSerializer::Load():: Unable to deserialize data for key, deleting: " +
                      name);
    engine::Protected::remove(name);
    return std::nullopt;
  }
};

}  // namespace tessarine
