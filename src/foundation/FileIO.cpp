/*
 * Reads a whole file as JSON, creating it empty when missing; a parse failure becomes null and a
 * logged warning.
 */
#include "foundation/FileIO.h"

#include "foundation/Debug.h"

namespace tessarine {

engine::Json FileIO::Deserialize(const std::string& file) {
  if (!Exist(file)) WriteFile(file, "");
  try {
    return engine::Json::parse(engine::Files::read(file).value_or(""));
  } catch (const engine::JsonError& failure) {
    Debug::LogWarning("FileIO: " + file + ": " + failure.what());
    return {};
  }
}

}  // namespace tessarine
