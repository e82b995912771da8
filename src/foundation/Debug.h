#pragma once
#include <fmt/format.h>
#include <string>

#include "engine/Static.h"

namespace tessarine {

// The game's log: silent unless switched on, in front of the engine's.
class Debug {
 public:
  static void ToggleShowDebugMessages(bool bShow) { showDebugMessages = bShow; }
  static void Log(const std::string& message);
  static void LogError(const std::string& message);
  static void LogWarning(const std::string& message);
  template <class... A>
  static void LogFormat(fmt::format_string<A...> format, A&&... arguments) {
    if (*showDebugMessages) Log(fmt::format(format, std::forward<A>(arguments)...));
  }

  static inline engine::Static<bool> showDebugMessages{false};
};

}  // namespace tessarine
