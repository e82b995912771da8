/*
 * Fills a two-page popup with VIP benefits: page 0 has the player's own level, page 1 a sideways
 * list of sixteen levels with dots that follow the scrolling. The constructor fills both pages
 * once, and Process then handles input on each step. Back on page 1 returns to page 0, and on page
 * 0 it starts the closing. After that, follow may queue another popup, chosen by the number given
 * to Init.
 */
#include "store/popups/PopupVipInfo.h"

#include "engine/Draw.h"

#include "foundation/ProcInput.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "lobby/dialogs/DCUserInfo.h"
#include "shell/GUIManager.h"
#include "shell/PopupClosing.h"
#include "store/popups/VipBenefits.h"

namespace tessarine {
namespace {

constexpr int levels = 16, dots = 5;
constexpr int columnWidth = 110;                      // width of a level in the list
constexpr float reach = 642;                          // of the list to either side
// SetProgress adds firstTurn to the list's position and divides by pageWidth to find the dot.
constexpr float firstTurn = 586, pageWidth = 234.4f;  // where the dots change

constexpr VipBenefit headlines[] = {
    {"txt_prot_coin", "Purchase +", &data_info_vip::prot_coin_bonus},
    {"txt_prot_vip", "VIP Point +", &data_info_vip::prot_vip_bonus},
    {"txt_prot_free", "Free Coin Bonuses +", &data_info_vip::prot_daily_bonus},
    {"txt_prot_sns", "Gift / Post Shares +", &data_info_vip::prot_fb_share_bonus}};
// Each first string is the name of a text inside a row's "on" or "off" look; "0" is not here
// because fillBenefits writes the level's name to it.
constexpr VipBenefit columns[] = {
    {"1", "+", &data_info_vip::prot_coin_bonus},       {"2", "+", &data_info_vip::prot_vip_bonus},
    {"3", "+", &data_info_vip::prot_lv_up_coin_bonus}, {"4", "+", &data_info_vip::prot_daily_bonus},
    {"5", "+", &data_info_vip::prot_daily_stamp},      {"6", "+", &data_info_vip::prot_time_bonus},
    {"7", "+", &data_info_vip::prot_shop_bonus},       {"8", "+", &data_info_vip::prot_friend_bonus}};

class VipInfo {
 public:
  explicit VipInfo(int go_close)
      : closing_(ProcPopup::go_current->get<engine::ClipPlayer>()),
        page_1(ProcPopup::go_current->find("Main")),
        page_2(ProcPopup::go_current->find("Benefits")),
        parent(page_2->find("area_scroll/Content")),
        move_exit(go_close) {
    fillMain();
    fillBenefits();
    SetPage(0);
    SetProgress();
  }

  bool Process() {
    if (ProcUtil::IsEscape()) back();
    // Once closing has begun, no button is read any more; follow runs only when the closing is
    // over, and its true ends the popup.
    if (closing_.began()) return closing_.over() && follow();
    // The player can move the list at any time, so the dots are worked out again on each step
    // while page 1 is shown.
    if (page == 1) SetProgress();
    const std::string& button = *ProcInput::nameButton;
    if (button != "SeeAll" && button != "Close") return false;
    ProcUtil::PlayButtonSound();
    button == "SeeAll" ? SetPage(1) : back();
    return false;
  }

 private:
  void fillMain() {
    const int lv = info_vip::GetVipLv();
    write(*page_1, "tier/txt_lv", std::to_string(lv));
    write(*page_1, "vip_lv_bar/txt_next_lv", std::to_string(lv + 1));
    const std::uint64_t goal = info_vip::GetVipExpGoal();
    // A goal of 0 gives an empty gauge instead of a division by zero.
    page_1->find("vip_lv_bar/gage_exp")->get<engine::Image>()->filled =
        goal == 0 ? 0 : static_cast<float>(info_vip::GetVipExp()) / static_cast<float>(goal);
    write(*page_1, "info/txt_title", "VIP " + std::to_string(lv) + " Benefits");
    showBenefits(*page_1->find("info"), info_vip::row(), headlines);
  }

  void fillBenefits() {
    const int own = info_vip::GetVipLv();
    const auto item = parent->find("Item");
    // The template is hidden before it is copied, and each copy is shown only after its texts are
    // filled in. The template itself stays hidden.
    item->setActive(false);
    for (int lv = 0; lv < levels; ++lv) {
      const auto row = item->copy(parent);
      row->setName("Item_" + std::to_string(lv));
      row->find("on")->setActive(lv == own);
      row->find("off")->setActive(lv != own);
      // A row has two looks, and only the visible one gets texts.
      const auto look = row->find(lv == own ? "on" : "off");
      write(*look, "0", "VIP " + std::to_string(lv));
      showBenefits(*look, info_vip::row(lv), columns);
      row->setActive(true);
    }
    // Scrolls the list towards the player's level, within its reach. Level 5 gives 823 - 550 =
    // 273, level 0 gives 823 and is held at 642, and level 15 gives -827 and is held at -642.
    const auto x = static_cast<float>(823 - columnWidth * own);
    parent->setPosition({std::clamp(x, -reach, reach), parent->position().y, 0});
  }

  void SetPage(int p) {
    page = p;
    page_1->setActive(p == 0);
    page_2->setActive(p != 0);
  }
  void SetProgress() {
    const int x = static_cast<int>(parent->position().x + firstTurn);
    // The list moves left as the levels rise, hence the subtraction. At position 273, 859 / 234.4
    // is cut to 3, so dot 1 of 0 to 4 is lit; at 0 it is dot 2. At 642 the quotient is 5, and the
    // clamp turns -1 into dot 0.
    const int dot = std::clamp(dots - 1 - static_cast<int>(static_cast<float>(x) / pageWidth), 0, dots - 1);
    for (int i = 0; i < dots; ++i) {
      page_2->find("pages/on_" + std::to_string(i + 1))->setActive(i == dot);
    }
  }
  void back() { page == 1 ? SetPage(0) : closing_.begin(); }

  bool follow() const {
    if (move_exit == PopupVipInfo::ToStore) ProcPopup::InsertFront("NewStore");
    if (move_exit == PopupVipInfo::ToProfile) DCUserInfo::Open();
    if (move_exit == PopupVipInfo::ToVipUpdate) ProcPopup::InsertFront("VipUpdate");
    if (move_exit == PopupVipInfo::ToStoreFromAllin) ProcPopup::InsertFront("NewStore", {1});
    return true;
  }

  PopupClosing closing_;
  // Members are initialised in the order of declaration, and parent is looked up through page_2,
  // so page_2 has to stay above it.
  engine::Ref<engine::Object> page_1, page_2;  // the player's level, all levels
  engine::Ref<engine::Object> parent;          // of the levels
  int move_exit;
  int page = 0;
};

}  // namespace

ProcPopup::Done PopupVipInfo::Init(int go_close) {
  ProcUtil::PlayShowPopup();
  // The closure holds the VipInfo itself, and Process changes its page and closing state, hence
  // mutable.
  return [info = VipInfo(go_close)]() mutable { return info.Process(); };
}

}  // namespace tessarine
