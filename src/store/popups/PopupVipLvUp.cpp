/*
 * Sets up the popup for a new VIP level and leaves the running of it to the shared LevelUpPopup.
 * Init writes the level and its benefits, plays the sound and hands over the parts of the popup
 * that LevelUpPopup works on. The returned closure steps it until it is done and then puts the
 * VipSale popup in front.
 */
#include "store/popups/PopupVipLvUp.h"

#include "foundation/Def.h"
#include "foundation/ProcMode.h"
#include "foundation/SoundManager.h"
#include "foundation/info_game.h"
#include "lobby/ProcShareFeed.h"
#include "lobby/UIMyInfo.h"
#include "rewards/popups/LevelUpPopup.h"
#include "store/popups/VipBenefits.h"

namespace tessarine {
namespace {

// The paths are relative to the "Bonus" object that Init passes to showBenefits.
constexpr VipBenefit benefits[] = {
    {"Purchase/txt_purchase_up", "PURCHASE\n+", &data_info_vip::prot_coin_bonus},
    {"Free_coin/txt_free_up", "FREE COIN\nBONUSES\n+", &data_info_vip::prot_daily_bonus},
    {"Sns/txt_sns_up", "GIFT/POST\nSHARES\n+", &data_info_vip::prot_fb_share_bonus},
    {"Vip_point/txt_point_up", "VIP POINTS\n+", &data_info_vip::prot_vip_bonus}};

}  // namespace

ProcPopup::Done PopupVipLvUp::Init() {
  // Static, so it is initialised at the first Init and outlives the LevelUpPopup that is built
  // with it.
  static const LevelUpPopup::Kind kind{.coins = info_game::vip_lv_up_get_coin,
                                       .isPending = info_game::vip_lv_up_now,
                                       .share = 8,
                                       .link = ProcShareFeed::MakeShareLinkVipLvUp,
                                       .closing = "VipLvUp_off",
                                       .pause = 1};
  if (*ProcMode::mode != Def::MODE_SLOT) UIMyInfo::Instance().SetMyInfo(false);
  const engine::Object& popup = **ProcPopup::go_current;
  const auto board = popup.find("VipLvUp_ani/BG");
  // The level is read once, here, so it has to be raised before Init runs.
  write(*board, "Vip_Lv/txt_vip_lv", std::to_string(info_vip::GetVipLv()));
  showBenefits(*board->find("Bonus"), info_vip::row(), benefits);
  SoundManager::Instance().PlayLocal("se_viplevelup", false);
  const LevelUpPopup::Parts parts{board, board->find("New_Vip_Benefits/txt_coin")->get<engine::Text>(),
                                  popup.find("coin_gift")};
  // The shared pointer makes copies of the closure step the same LevelUpPopup.
  return [levelUp = std::make_shared<LevelUpPopup>(kind, parts)] {
    if (!levelUp->step()) return false;
    // Queued only after the last step, so the sale can't come before the level-up has finished.
    ProcPopup::InsertFront("VipSale");
    return true;
  };
}

}  // namespace tessarine
