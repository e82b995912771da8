/*
 * Shows the coins of a shared win for 1.5 seconds and then leads on to what follows the win. Init
 * schedules Hide by its registered name; Hide either leaves the stage to one more offer or closes
 * the popup and goes on. isOver records that Hide has run, which is what settle reports.
 */
#include "rewards/popups/ShareBonus.h"

#include "engine/Class.h"

#include "foundation/Util.h"
#include "foundation/info_game.h"
#include "rewards/AfterWin.h"
#include "rewards/CoinGrant.h"
#include "shell/GUIManager.h"

namespace tessarine {

void ShareBonus::Init(const engine::Arguments& val) {
  txtCoin->set(Util::ShortFormatNumber(val.at(0).as<std::uint64_t>(), 10));
  showCoins(*find("dir_ex"));
  callLater("Hide", 1.5f);
}

void ShareBonus::Hide() {
  GUIManager& gui = GUIManager::Instance();
  isOver = true;
  info_game::is_sharing = false;
  const bool isFreebie = std::exchange(*info_game::is_freebies, false);
  // The review is offered only when the booster was not. If either takes over, the close and goOn
  // are left out here.
  if (!isFreebie &&
      (AfterWin::offerBooster(gui.win_type, gui.win_chip) || AfterWin::offerReview(gui.win_type))) {
    return;
  }
  gui.HideGUI();
  AfterWin::goOn();
}

// Another popup comes: what follows the win, or one that the machine must not wait for.
bool ShareBonus::settle() {
  info_game::is_sharing = false;
  return isOver;
}

static const engine::Class<ShareBonus, CustomPopup> declared("ShareBonus", [](auto& c) {
  c.field("txtCoin", &ShareBonus::txtCoin);
  c.method("Hide", &ShareBonus::Hide);
});

}  // namespace tessarine
