#pragma once
#include <string>

#include "engine/Json.h"
#include "engine/Storage.h"

namespace tessarine {

// Whole files in the persistent folder.
class FileIO {
 public:
  static bool Serialize(const std::string& file, const engine::Json& v) {
    return engine::Files::write(file, v.write());
  }
  // Null when empty or unreadable; a missing file is made.
  static engine::Json Deserialize(const std::string& file);
  static void Delete(const std::string& file) { engine::Files::remove(file); }
  static bool Exist(const std::string& file) { return engine::Files::exists(file); }
  static void ExistFolder(const std::string& folder) { engine::Files::makeFolder(folder); }  // from now on
  static std::string ReadFile(const std::string& file) { return engine::Files::read(file).value_or(""); }
  static bool WriteFile(const std::string& file, const std::string& text) {
    return engine::Files::write(file, text);
  }
};

}  // namespace tessarine
