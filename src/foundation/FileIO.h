#pragma once
#include <string>

#include "engine/Json.h"
#include "engine/Storage.h"

namespace tessarine {

// Whole files of JSON in the persistent folder.
class FileIO {
 public:
  static bool Serialize(const std::string& file, const engine::Json& v) {
    return engine::Files::write(file, v.write());
  }
  static engine::Json Deserialize(const std::string& file);  // null when missing, empty or unreadable
  static void Delete(const std::string& file) { engine::Files::remove(file); }
};

}  // namespace tessarine
