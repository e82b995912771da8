#pragma once
#include <string>

namespace tessarine {

// The developers' console of the poker table. It understands nothing itself: the last line typed goes to the
// server with the next deal.
class AdminManager {
 public:
  static void init();  // once a table has been made on a development server
  static void ShowCheatPopup();
  static void HideCheatPopup();
  static std::string GetCommandText();  // and forgets it
};

}  // namespace tessarine
