#include "poker/console/AdminManager.h"

namespace tessarine {

void AdminManager::init() {}
void AdminManager::ShowCheatPopup() {}
void AdminManager::HideCheatPopup() {}
std::string AdminManager::GetCommandText() {
  return {};
}

}  // namespace tessarine
