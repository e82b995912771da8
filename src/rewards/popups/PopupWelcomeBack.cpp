/*
 * Shows the days away and the coins for them, pays on the first press and closes one second later.
 * The returned function carries all the state between calls.
 */
#include "rewards/popups/PopupWelcomeBack.h"

#include "engine/Clock.h"
#include "engine/Ui.h"

#include "foundation/MyInfo.h"
#include "foundation/ProcInput.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "rewards/CoinGrant.h"
#include "shell/PopupClosing.h"

namespace tessarine {

ProcPopup::Done PopupWelcomeBack::Init() {
  const auto popup = *ProcPopup::go_current;
  const int days = myInfo().return_day;
  // 99 days read "99", while 100 and more read "+99".
  write(*popup, "txt_day", days > 99 ? "+99" : std::to_string(days));
  write(*popup, "txt_coin", Util::AddComma(myInfo().return_chip));
  ProcUtil::PlayShowPopup();
  return [button = popup->find("btn_Collect")->get<engine::Button>(), tf_coin = popup->find("dir_ex"),
          closing = PopupClosing(popup->get<engine::ClipPlayer>()), collected = 0.0]() mutable {
    // The button's own interactable flag tells whether the coins are still to be collected.
    if (button->interactable && *ProcInput::nameButton == "Collect") {
      ProcUtil::PlayButtonSound();
      button->interactable = false;
      collected = engine::Clock::now();
      // The exchange empties return_chip as it is read, so the same coins can't be paid twice.
      payCoins(static_cast<std::uint64_t>(std::exchange(myInfo().return_chip, 0)), *tf_coin);
    }
    if (!button->interactable && engine::Clock::now() - collected >= 1) closing.begin();
    return closing.over();
  };
}

}  // namespace tessarine
