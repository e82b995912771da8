/*
 * Shows a coin bonus with an icon and a text, and pays it when the player closes the popup. On the
 * sign-in path the amount is read from MyInfo, otherwise from the coins passed to Init();
 * OnClose() and Hide() follow the same split.
 */
#include "rewards/popups/BonusResult.h"

#include "engine/Class.h"
#include "engine/Draw.h"

#include "foundation/MyInfo.h"
#include "foundation/Util.h"
#include "rewards/AfterWin.h"
#include "rewards/CoinGrant.h"
#include "shell/GUIManager.h"
#include "shell/Tween.h"
#include "shell/UIDialog.h"

namespace tessarine {

void BonusResult::Init(const engine::Arguments& val) {
  GUIManager::Instance().uiDialog->RemoveDialogContent();
  if (!isSignIn()) add_chip = WaitingCoins(val.at(0));
  const std::uint64_t coins = isSignIn() ? myInfo().FacebookBonus : add_chip.sum();
  write(object(), "Coin_TEXT", Util::ShortFormatNumber(coins, 10));
  find("obj")->child(val.at(1).as<int>())->setActive(true);
  write(object(), "Description", val.at(2).as<std::string>());
}

void BonusResult::OnClose() {
  if (isClicked || !accepts()) return;
  // Set just after accepts() agrees, so a refused tap can be repeated while an accepted one pays
  // once.
  isClicked = true;
  AfterWin::goOn();
  const auto marker = find("dir_ex");
  if (isSignIn()) {
    // The stored bonus goes to 0 in the same step that reads it for payment.
    payCoins(std::exchange(myInfo().FacebookBonus, 0), *marker);
  } else {
    add_chip.pay(*marker);
  }
  after(object(), 1, {this, &BonusResult::Hide});
}

void BonusResult::Hide() {
  isSignIn() ? RunNextPopup() : GUIManager::Instance().DestroyCustomPopup(false);
}

static const engine::Class<BonusResult, CustomPopup> declared("BonusResult", [](auto& c) {
  c.method("OnClose", &BonusResult::OnClose);
});

}  // namespace tessarine
