/*
 * Chooses what follows a celebrated win: a booster offer, a level-up or review popup, or simply
 * the waiting action. Booster and review leave ActionWinPopupClose untouched, so the machine keeps
 * waiting behind them.
 */
#include "rewards/AfterWin.h"

#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "foundation/info_game.h"
#include "shell/GUIManager.h"
#include "shell/ProcPopup.h"
#include "slot/SpinInfo.h"
#include "slot/WinType.h"
#include "store/ShopInfo.h"

namespace tessarine {
namespace {

constexpr std::int64_t reviewPause = 86401;  // seconds between two rate-us offers

}  // namespace

bool AfterWin::offerBooster(WinType win, std::uint64_t coins) {
  // Both offers compare win types by their order: this one stops above MegaBigWin, the review
  // starts at SuperBigWin.
  if (*SpinInfo::WinBoosterType < 1 || win > WinType::MegaBigWin || !shopInfo().GetWinBoosterItem())
    return false;
  ProcPopup::Insert("WinBooster_Slot", {RunPath::InGame, coins});
  return true;
}

bool AfterWin::showLevelUp() {
  if (!info_game::lv_up_now) return false;
  goOn();
  ProcPopup::Insert("UserLvUp");
  return true;
}

bool AfterWin::offerReview(WinType win) {
  const engine::Json* last = DataManager::Instance().GetKeyData("ReviewDate");
  // With no stored date the whole epoch time counts as elapsed, so a first offer is not held back.
  const std::int64_t since = Util::GetUnixEpochTime() - (last ? ProcUtil::GetJson_long(last) : 0);
  if (since < reviewPause || myInfo().ReviewPrice == 0 || win < WinType::SuperBigWin) {
    return false;
  }
  ProcUtil::SetCredits();
  ProcPopup::Insert("ReviewPopUp", {RunPath::Popup, myInfo().ReviewPrice});
  return true;
}

bool AfterWin::goOn() {
  auto& goOn = GUIManager::Instance().ActionWinPopupClose;
  // Read before the action runs, since afterwards there is nothing left to tell whether one was
  // waiting.
  const bool waits = static_cast<bool>(goOn);
  engine::runOnce(goOn);
  return waits;
}

}  // namespace tessarine
