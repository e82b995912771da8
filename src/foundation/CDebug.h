/*
 * Turns a choice from LogColors into an opening colour tag, kept in mainColor and black until the
 * first call. The enumerators' own spelling ends up in the tag.
 */
#pragma once
#include <string>

#include "engine/EnumNames.h"
#include "engine/Static.h"

namespace tessarine {

enum class LogColors {
  black,
  aqua,
  blue,
  brown,
  cyan,
  darkblue,
  magenta,
  green,
  grey,
  lightblue,
  lime,
  maroon,
  navy,
  olive,
  orange,
  purple,
  red,
  silver,
  teal,
  white,
  yellow,
};

// The colour that a machine's developer gives to his log lines.
class CDebug {
 public:
  static void SetLogColor(LogColors color) {
    const auto number = static_cast<std::size_t>(color);
    // Relies on yellow being last; a negative number becomes huge in the cast and is refused, too.
    if (number > static_cast<std::size_t>(LogColors::yellow)) return;
    mainColor = "<color=" + std::string(engine::enumNames<LogColors>[number]) + ">";
  }
  static inline engine::Static<std::string> mainColor{"<color=black>"};
};

}  // namespace tessarine
