/*
 * Prepares the board for a new player level and leaves the collecting to LevelUpPopup. Init fills
 * in the level, the reward area and the VIP points, then returns a function that steps the popup.
 * When that has gone, the popup for a new VIP level may follow.
 */
#include "rewards/popups/PopupUserLvUp.h"

#include "engine/Draw.h"

#include "foundation/MyInfo.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "foundation/info_balance.h"
#include "foundation/info_game.h"
#include "lobby/ProcShareFeed.h"
#include "rewards/popups/LevelUpPopup.h"
#include "slot/SlotInfo.h"

namespace tessarine {

ProcPopup::Done PopupUserLvUp::Init() {
  // Static because LevelUpPopup keeps a reference to it, which must stay valid after Init has
  // returned.
  static const LevelUpPopup::Kind kind{.coins = info_game::lv_up_get_coin,
                                       .isPending = info_game::lv_up_now,
                                       .share = 7,
                                       .link = ProcShareFeed::MakeShareLinkLvUp,
                                       .closing = "UserLvUp_off",
                                       .pause = 0};
  info_game::lv_up_now = false;
  const auto board = ProcPopup::go_current->find("BG");
  write(*board, "star_image/Image/txt_lv", std::to_string(myInfo().Level));
  const auto& limits = slotInfo().betLevelLimit;
  // Reaching a level listed in the limits selects the area with three rewards: with limits 10 and
  // 20, level 20 does and level 21 doesn't.
  const bool unlocksBet =
      std::find(limits.begin(), limits.end(), static_cast<std::uint64_t>(myInfo().Level)) != limits.end();
  board->find("area_reward_2ea")->setActive(!unlocksBet);
  board->find("area_reward_3ea")->setActive(unlocksBet);
  const auto area = board->find(unlocksBet ? "area_reward_3ea" : "area_reward_2ea");
  write(*area, "txt_vip", Util::AddComma(*info_game::lv_up_get_vip_point) + " VIP POINTS");
  SoundManager::Instance().PlayLocal("se_levelup", false);
  const LevelUpPopup::Parts parts{board, area->find("txt_coin")->get<engine::Text>(),
                                  area->find("coin_gift")};
  // False makes the popup claim the share bonus through ShareClaim::claim instead of
  // ShareClaim::share.
  const bool needsDialog = !info_balance::IsPreventLvUp(myInfo().Level);
  return [levelUp = std::make_shared<LevelUpPopup>(kind, parts, needsDialog)] {
    if (!levelUp->step()) return false;
    if (info_game::vip_lv_up_now) ProcPopup::InsertFront("VipLvUp");
    return true;
  };
}

}  // namespace tessarine
