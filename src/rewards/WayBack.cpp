/*
 * Puts the popup of free coins at the front of the queue; in a machine it hides the GUI first.
 */
#include "rewards/WayBack.h"

#include "foundation/Def.h"
#include "foundation/ProcMode.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"

namespace tessarine {

void backToFreeCoins() {
  if (*ProcMode::mode != Def::MODE_SLOT) return ProcPopup::InsertFront("New_Bonus_coin");
  GUIManager::Instance().HideGUINow();
  ProcPopup::InsertFront("AllinBonus");
}

}  // namespace tessarine
