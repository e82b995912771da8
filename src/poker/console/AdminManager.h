#pragma once
#include <string>

#include "engine/Ref.h"
#include "engine/Static.h"

namespace tessarine {

class CommandModule;

// The developers' console of the poker table. It understands nothing itself: the last line typed goes to the
// server with the next deal.
class AdminManager {
 public:
  static void init();  // once a table has been made on a development server
  static void ShowCheatPopup();
  static void HideCheatPopup();
  static bool IsCheatPopup();           // shown; it can close itself
  static std::string GetCommandText();  // and forgets it

 private:
  static inline engine::Static<engine::Ref<CommandModule>> s_oCommandModule;
};

}  // namespace tessarine
