#pragma once
#include <span>
#include <string_view>

#include "engine/Value.h"

namespace tessarine {

// Every popup that can be queued by name.
struct PopupRow {
  enum Kind {
    System,  // scales in and stays until its button is pressed
    Polled,  // shown at full size, until its own function says that it is done
    Custom,  // hosted by the facade
    Dialog,
    Order,  // shows nothing
  };
  using Step = void (*)(const engine::Arguments& args);

  const char* name;
  Kind kind;
  Step open;    // throws when the arguments don't fit
  Step settle;  // what is owed to the player or the machine when the popup can't open, or breaks off

  bool isAwaited() const;   // a machine stands still until this popup is over
  bool isRecorded() const;  // its coins stand in the journal, which brings them up again in the lobby
  bool isExcused() const;   // nothing is owed but a word why it doesn't open

  static std::span<const PopupRow> all();
  static const PopupRow* find(std::string_view name);
};

// What a button of a system popup does; false when the name is no such button.
bool pressSystemPopup(std::string_view button);

}  // namespace tessarine
