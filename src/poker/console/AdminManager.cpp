/*
 * Reaches the table's console through static calls. init looks for CommandoPup under pn_slot; if
 * the slot, the popup or its module is absent, the reference stays empty, and the other calls do
 * nothing, answer false or return empty text.
 */
#include "poker/console/AdminManager.h"

#include "foundation/info_obj.h"
#include "poker/console/CommandModule.h"

namespace tessarine {

void AdminManager::init() {
  const auto popup = info_obj::pn_slot ? info_obj::pn_slot->find("CommandoPup") : nullptr;
  s_oCommandModule = popup ? popup->get<CommandModule>() : nullptr;
}

void AdminManager::ShowCheatPopup() {
  if (s_oCommandModule) s_oCommandModule->setActive(true);
}
void AdminManager::HideCheatPopup() {
  if (s_oCommandModule) s_oCommandModule->setActive(false);
}
bool AdminManager::IsCheatPopup() {
  return s_oCommandModule && s_oCommandModule->object().active();
}

std::string AdminManager::GetCommandText() {
  return s_oCommandModule ? s_oCommandModule->takeLastCheat() : "";
}

}  // namespace tessarine
