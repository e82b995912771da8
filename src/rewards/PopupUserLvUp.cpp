/*
 * Runs the level-up popup, from filling in the rewards to giving the coins and closing. Init()
 * returns a callback that owns the LevelUp object, and step() answers true once the closing time
 * is over. A press or the time limit leads to collect(), which goes to realCollect() at once or
 * first waits for a share claim. The coins and the share choice are kept in info_game, while
 * is_possible_click and is_close say how far the popup has come.
 */
#include "rewards/PopupUserLvUp.h"

#include "engine/Animation.h"
#include "engine/Clock.h"
#include "engine/Ui.h"

#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcInput.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/SoundManager.h"
#include "foundation/Util.h"
#include "foundation/info_balance.h"
#include "foundation/info_game.h"
#include "lobby/ProcShareFeed.h"
#include "lobby/SocialManager.h"
#include "rewards/CoinGrant.h"
#include "rewards/ShareClaim.h"
#include "shell/GUIManager.h"
#include "slot/SlotInfo.h"
#include "store/info_vip.h"

namespace tessarine {
namespace {

constexpr float kStayInMachine = 20;  // seconds, then it collects by itself
// Seconds between realCollect() and the end of the popup, while "UserLvUp_off" plays.
constexpr float kClosing = 0.35f;
constexpr int kShareKind = 7;

// Has to be made by make_shared: weak_from_this() would otherwise be empty, and the end of a share
// claim would take the popup for gone.
class LevelUp : public std::enable_shared_from_this<LevelUp> {
 public:
  LevelUp() : popup(*ProcPopup::go_current) {
    info_game::lv_up_now = false;
    popup->find("star_image/Image/txt_lv")->get<engine::Text>()->set(std::to_string(myInfo().Level));
    const auto& limits = slotInfo().betLevelLimit;
    // A level that is itself in the list gets the area with three rewards: with limits 5 and 10,
    // level 10 does and level 11 does not.
    const bool unlocksBet =
        std::find(limits.begin(), limits.end(), static_cast<std::uint64_t>(myInfo().Level)) != limits.end();
    popup->find("BG/area_reward_2ea")->setActive(!unlocksBet);
    popup->find("BG/area_reward_3ea")->setActive(unlocksBet);
    area = popup->find(unlocksBet ? "BG/area_reward_3ea" : "BG/area_reward_2ea");
    area->find("txt_vip")->get<engine::Text>()->set(Util::AddComma(*info_game::lv_up_get_vip_point) +
                                                    " VIP POINTS");
    is_fb_login = SocialManager::IsLoggedIn() && ProcShareFeed::isRead();  // else there is no sharing
    const auto share = popup->find("BG/area_share");
    share->setActive(is_fb_login);
    if (is_fb_login) {
      const std::string bonus = "Share Bonus " + Util::AddComma(info_vip::GetShareBonusCoin()) + " coins";
      for (const char* button : {"share_on", "share_off"}) {
        share->find(button)->find("txt_bonus_coin")->get<engine::Text>()->set(bonus);
      }
    }
    showChoice();
    SoundManager::Instance().PlayLocal("se_levelup", false);
  }

  bool step() {
    if (is_close) {
      // In frames of 0.1 s the fourth one reaches 0.4 and ends the popup.
      closing += engine::Clock::delta();
      if (closing < kClosing) return false;
      if (info_game::vip_lv_up_now) ProcPopup::InsertFront("VipLvUp");
      return true;
    }
    // While a claim runs, both the buttons and the time limit below rest.
    if (!is_possible_click) return false;
    const std::string& button = *ProcInput::nameButton;
    // Time is counted only inside a machine, and reaching the limit goes before a button pressed
    // in the same frame.
    if (*ProcMode::mode == Def::MODE_SLOT && (time += engine::Clock::delta()) >= kStayInMachine) {
      collect(true);
    } else if (button == "Collect") {
      collect(false);
    } else if (button == "ShareOn" || button == "ShareOff") {  // named after what they show
      info_game::is_share = button == "ShareOff";
      showChoice();
    }
    return false;
  }

 private:
  void showChoice() {
    const bool shares = is_fb_login && info_game::is_share;
    popup->find("BG/area_share/share_on")->setActive(shares);
    popup->find("BG/area_share/share_off")->setActive(!shares);
    // For display only: 5000 coins with a share bonus of 1000 read 6,000 when sharing is on and
    // 5,000 when it is off. What a share really adds comes with the claim's result.
    const std::uint64_t coins = *info_game::lv_up_get_coin + (shares ? info_vip::GetShareBonusCoin() : 0);
    area->find("txt_coin")->get<engine::Text>()->set(Util::AddComma(coins));
  }

  // The flag stops step(), and the picture stops taking taps; both change together.
  void letClick(bool possible) {
    is_possible_click = possible;
    popup->find("BG/btn_Collect")->get<engine::Image>()->takesTaps = possible;
  }

  void collect(bool byItself) {
    // Locked before anything else, so that neither a second press nor the time limit can collect
    // again while the claim is under way.
    letClick(false);
    ProcUtil::PlayButtonSound();
    // Collecting by itself never shares, even when sharing is switched on.
    if (!is_fb_login || !info_game::is_share || byItself) return realCollect();
    // Nothing has been given yet, so the button is freed and the player can press again or switch
    // sharing off.
    if (ShareClaim::needsNewerApp()) return letClick(true);
    GUIManager::Instance().ShowLoading();
    const std::string token = ShareClaim::newToken();
    const std::string url = ProcShareFeed::MakeShareLinkLvUp(token);
    // Holds the popup weakly, so a late answer does not keep it alive. If it is gone, just the
    // share's coins are added; otherwise they join the level's coins and realCollect() grants both
    // as one sum.
    const ShareClaim::End end([self = weak_from_this()](const ShareClaim::Result& result) {
      const auto popup = self.lock();
      if (!popup) return ProcUtil::AddChip(result.coins);
      info_game::lv_up_get_coin += result.coins;
      popup->realCollect();
    });
    if (info_balance::IsPreventLvUp(myInfo().Level)) {
      ShareClaim::claim(url, token, kShareKind, end);
    } else {
      ShareClaim::share(url, token, kShareKind, end);
    }
  }

  void realCollect() {
    GUIManager::Instance().HideLoading();
    // Must come before lv_up_get_coin is set to 0 below, or the grant would be empty.
    grantCoins(*info_game::lv_up_get_coin, *area->find("coin_gift"));
    info_game::lv_up_now = false;
    info_game::lv_up_get_coin = 0;
    is_close = true;
    ProcUtil::PlayHidePopup();
    popup->get<engine::Animator>()->play("UserLvUp_off");
  }

  engine::Ref<engine::Object> popup, area;
  bool is_fb_login = false, is_possible_click = true, is_close = false;
  float time = 0, closing = 0;
};

}  // namespace

ProcPopup::Done PopupUserLvUp::Init() {
  return [levelUp = std::make_shared<LevelUp>()] { return levelUp->step(); };
}

}  // namespace tessarine
