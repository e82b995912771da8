/*
 * Passes each message to the engine's log under its own severity while showDebugMessages is on,
 * and drops it otherwise.
 */
#include "foundation/Debug.h"

#include "engine/Log.h"

namespace tessarine {

void Debug::Log(const std::string& message) {
  if (*showDebugMessages) engine::Log::write(message);
}

void Debug::LogError(const std::string& message) {
  if (*showDebugMessages) engine::Log::error(message);
}

void Debug::LogWarning(const std::string& message) {
  if (*showDebugMessages) engine::Log::warning(message);
}

}  // namespace tessarine
