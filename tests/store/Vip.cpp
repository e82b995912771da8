// The popups of the VIP club.
#include <gmock/gmock.h>

#include "foundation/Balance.h"
#include "foundation/Config.h"
#include "foundation/ProcUtil.h"
#include "lobby/ProcShareFeed.h"
#include "lobby/SocialNetwork.h"
#include "shell/Lobby.h"
#include "slot/Slot.h"
#include "store/ShopInfo.h"
#include "store/info_vip.h"

namespace tessarine {
namespace {

class VipTest : public LobbyTest {
 protected:
  // Fills levels 0 to 20, so that the place in the list equals the level. The bonuses grow with
  // it, which lets a test tell from a number which row was read: 15 percent on purchases can only
  // be level 3.
  VipTest() {
    enter();
    for (int lv = 0; lv < 21; ++lv) {
      info_vip::info->push_back({.lv = lv,
                                 .point = 1000,
                                 .prot_coin_bonus = 5 * lv,
                                 .prot_fb_share_bonus = 100,
                                 .prot_friend_bonus = lv});
    }
    info_vip::total_lv = 21;
  }
  // The level has to be set before show(), because the popup fills its labels from it when it
  // opens.
  void showAt(int level, const char* name, const engine::Arguments& arguments = {}) {
    myInfo().vip_lv = level;
    show(name, arguments);
  }
  static std::string shown(const char* path) { return text(ProcPopup::go_current->find(path)); }
  static bool opensNext(const char* name) {
    return !ProcPopup::lst->empty() && ProcPopup::lst->front().type == name;
  }
};

TEST_F(VipTest, TheListOfLevelsOpensAtThePlayersOwn) {
  // Each level moves the list by 110: from level 5 to 13 that is 880, from 273 to -607. Level 0
  // would come to 823 and level 20 to -1377, but the list stops at its ends, 642 and -642.
  const struct {
    int level;
    float x;
    const char* dot;
  } cases[] = {{0, 642, "on_1"}, {5, 273, "on_2"}, {13, -607, "on_5"}, {20, -642, "on_5"}};
  for (const auto& [level, x, dot] : cases) {
    // The argument tells what follows when the popup closes; 7 stands for nothing, so no other
    // popup gets in the way.
    showAt(level, "VipInfo", {7});
    EXPECT_EQ(shown("Main/vip_lv_bar/txt_next_lv"), std::to_string(level + 1));
    press("btn_SeeAll");
    const auto levels = ProcPopup::go_current->find("Benefits/area_scroll/Content");
    EXPECT_EQ(levels->position().x, x) << level;
    EXPECT_TRUE(seen(**ProcPopup::go_current, dot)) << level;
    // The list has items for levels 0 to 15 only. A player above that still gets the list,
    // scrolled to its end, but no item is marked as his own.
    const bool isListed = level < 16;
    EXPECT_EQ(seen(**ProcPopup::go_current, "on") != nullptr, isListed);
    if (isListed)
      EXPECT_EQ(text(levels->find("Item_" + std::to_string(level) + "/on/8")),
                "+" + std::to_string(level) + "%");
    ProcPopup::ClosePopup();
    game.frame();
  }
}

// 250 of 1000 points fill a quarter. A goal of 0 must give an empty gauge instead of a division by
// zero.
TEST_F(VipTest, TheGaugeShowsThePointsOfThisLevel) {
  for (const auto& [goal, part] : {std::pair{1000, 0.25f}, std::pair{0, 0.0f}}) {
    myInfo().vip_exp = 250;
    myInfo().vip_goal = static_cast<std::uint64_t>(goal);
    showAt(1, "VipInfo", {7});
    EXPECT_EQ(ProcPopup::go_current->find("Main/vip_lv_bar/gage_exp")->get<engine::Image>()->filled, part);
    ProcPopup::ClosePopup();
  }
}

TEST_F(VipTest, BackLeadsFromTheLevelsToTheFirstPageAndThenOn) {
  const std::pair<int, const char*> cases[] = {{0, "NewStore"}, {2, "VipUpdate"}, {3, "NewStore"}, {7, ""}};
  for (const auto& [follows, next] : cases) {
    // The log of the case before would otherwise answer for this one, most of all where no popup
    // may follow.
    game.clearLog();
    showAt(1, "VipInfo", {follows});
    game.run(0.5f);
    press("btn_SeeAll");
    // On the page of levels the back key returns to the first page and leaves the popup open. Only
    // the close button there ends it and brings what the argument asked for.
    back();
    game.run(1);
    ASSERT_EQ(popup(), "VipInfo");
    ASSERT_TRUE(seen(**ProcPopup::go_current, "Main"));
    press("btn_Close");
    for (int i = 0; i < 8 && !popup().empty(); ++i) game.frame();
    EXPECT_EQ(popup(), "");
    if (*next) {
      game.expectLog(std::string("Popup Insert - ") + next);
    } else {
      game.expectNoLog("Popup Insert");
    }
    ProcPopup::ClearPopup();
  }
}

// The player keeps seeing 50,000 coins until the gift is collected. Looking at the levels first
// must not pay it, and the popup shown a second time must still have all 7,000.
TEST_F(VipTest, TheGiftIsPaidOnceAlsoAfterALookAtTheLevels) {
  myInfo().vip_update_chip = 7'000;
  Balance::owe(7'000);
  show("VipUpdate");
  game.run(0.5f);
  press("btn_VipInfo");
  press("btn_Close");
  game.frame(0.3f);
  game.expectLog("Popup Insert - VipInfo");
  EXPECT_EQ(myInfo().Chip(), 50'000u);
  ProcPopup::ClearPopup();

  show("VipUpdate");
  game.run(0.5f);
  EXPECT_EQ(shown("BG/Vip_Bonus/txt_coin"), "7,000");
  press("btn_Close");
  // A second press on the close button and one on the other button come while the coins are on
  // their way. They may neither pay again nor open another popup.
  press("btn_Close");
  press("btn_VipInfo");
  game.run(5);
  EXPECT_EQ(popup(), "");
  EXPECT_EQ(myInfo().Chip(), 57'000u);
  // Both amounts are checked in one sum: nothing may be left in either place, or the gift could be
  // paid once more.
  EXPECT_EQ(Balance::owed() + myInfo().vip_update_chip, 0u);
}

// ---- a new level ----

class VipLevelTest : public VipTest {
 protected:
  // The answer for the feed has to be in place before Query() asks for it, and the old one is
  // dropped first. The share bonus is 25,000 plus the 100 percent of the level's row, so 50,000 in
  // all.
  VipLevelTest() {
    network->signedIn = true;
    myInfo().facebook_share_bonus = 25'000;  // and as much again at these levels
    game.forget("info_feed.json");
    game.answer("info_feed.json", {R"({"lv_up":"l","vip_lv_up":"v","wins":["a","b","c","d"]})"});
    ProcShareFeed::Query();
    game.run(0.5f);
    info_game::vip_lv_up_now = true;
    info_game::vip_lv_up_get_coin = 500'000;
    game.answer("facebook_share_reward.php", {R"({"EC":0,"CH":600000,"RC":50000,"RN":1})"});
  }
  static std::string coins() { return shown("VipLvUp_ani/BG/New_Vip_Benefits/txt_coin"); }
  const std::shared_ptr<SocialNetwork> network = SocialNetwork::use();
};

// In the lobby the popup does not collect by itself, even after 30 seconds. Sharing is on from the
// start: 500,000 for the level and 50,000 for sharing. Pressing btn_ShareOn switches it off and
// btn_ShareOff on again. With the 50,000 held before, the player ends at 600,000.
TEST_F(VipLevelTest, SharingAddsItsBonusAndTheSaleFollows) {
  showAt(3, "VipLvUp");
  game.run(30);  // it waits
  EXPECT_EQ(shown("VipLvUp_ani/BG/Bonus/Purchase/txt_purchase_up"), "PURCHASE\n+15%");
  EXPECT_EQ(coins(), "550,000");
  press("btn_ShareOn");
  EXPECT_EQ(coins(), "500,000");
  press("btn_ShareOff");
  press("btn_Collect");
  // The second press must not send another request; the count at the end allows exactly one.
  press("btn_Collect");
  game.run(1);
  EXPECT_EQ(myInfo().Chip(), 600'000u);
  ASSERT_EQ(popup(), "VipLvUp") << "while the coins fly";
  game.run(1);
  game.expectLog("Popup Insert - VipSale");
  EXPECT_EQ(game.countRequests("facebook_share_reward.php"), 1);
  EXPECT_FALSE(info_game::vip_lv_up_now);
}

// On a machine 21 seconds are enough for the popup to collect without a press. The bonus for
// sharing is left out then, so 50,000 and 500,000 make 550,000, although the player is signed in.
TEST_F(VipLevelTest, OnAMachineItCollectsByItselfAndNeverShares) {
  ProcMode::mode = Def::MODE_SLOT;
  showAt(3, "VipLvUp");
  game.run(21);
  EXPECT_EQ(myInfo().Chip(), 550'000u);
  EXPECT_EQ(game.countRequests("facebook_share_reward.php"), 0);
}

// ---- the sale ----

class VipSaleTest : public VipTest {
 protected:
  // The two lists run side by side: the second row of each holds 1,000,000 coins, once at the
  // regular price and once at the reduced one. The sale compares the two.
  VipSaleTest() {
    Config::a().urlType = UrlType::LOCAL_QA_DEV;  // where no phone's store is asked
    sell(shop().GetShopItemList(), 1.99f, 200'000, 0);
    sell(shop().GetShopItemList(), 4.99f, 1'000'000, 20);
    sell(shop().GetVipShopItemList(), 1.99f, 200'000, 50);
    sell(shop().GetVipShopItemList(), 4.49f, 1'000'000, 50);
  }
  static ShopInfo& shop() { return DataManager::Instance().GetShopInfo(); }
  // RealChip stays unset here, so the amounts the tests expect have to be worked out from
  // BaseChip, Percent and the player's bonuses.
  static void sell(ItemList& list, float price, std::uint64_t coins, int percent) {
    const auto item = std::make_shared<Item>();
    item->ProductID = "item" + std::to_string(price);
    item->LocalPrice = price;
    item->BaseChip = coins;
    item->Percent = percent;
    list.push_back(item);
  }
  void offer(float highest) {
    myInfo().price_max_purchase = highest;
    showAt(2, "VipSale");
    game.run(0.5f);
  }
};

// 2.0 is above $1.99, so $4.49 is offered; 50 is above both, and the last row is taken. The
// regular row gives 1,000,000 plus 20 percent, 1,200,000. The sale gives 1,500,000, and 20 percent
// of the regular row plus 10 of VIP level 2 raise it to 1,950,000. That is 62.5 percent more,
// shown as 62.
TEST_F(VipSaleTest, ItOffersTheFirstPriceNotBelowTheHighestPaid) {
  for (const auto& [highest, price] :
       {std::pair{0.0f, "$1.99"}, std::pair{2.0f, "$4.49"}, std::pair{50.0f, "$4.49"}}) {
    offer(highest);
    EXPECT_EQ(shown("btn_Purchase/txt_price"), std::string(price) + " <size=36>USD</size>");
    if (highest != 0) {
      EXPECT_EQ(shown("txt_was"), "1,200,000");
      EXPECT_EQ(shown("txt_get_coin"), "1,950,000");
      EXPECT_EQ(shown("txt_extra"), "62");
    }
    ProcPopup::ClosePopup();
  }
}

// 200,000 with the sale's 50 percent are 300,000. The level's 10 percent and the rebuy bonus of 20
// make 390,000; when the bonus ends the open popup must fall to 330,000 by itself.
TEST_F(VipSaleTest, ItShowsWhatIsPaidNow) {
  myInfo().rebuy_prot = 20;
  myInfo().rebuy_time = ProcUtil::GetUnixTimeUtc() + 60;
  offer(0);
  EXPECT_EQ(shown("txt_get_coin"), "390,000");
  game.run(62);
  EXPECT_EQ(shown("txt_get_coin"), "330,000");
}

TEST_F(VipSaleTest, WithoutAProductOrItsRegularRowItEndsAtOnce) {
  // Leaves only the first regular row. A highest price of 4 picks the sale's $4.49, which then has
  // nothing to be compared with.
  shop().GetShopItemList().resize(1);
  offer(4);
  EXPECT_EQ(popup(), "");
  shop().GetVipShopItemList().clear();
  offer(0);
  EXPECT_EQ(popup(), "");
}

TEST_F(VipSaleTest, ABoughtOneCloses) {
  game.answer("purchase.php", {R"({"EC":0,"CH":50000,"PI":[],"PP":[],"PCL":[],"PC":0,"SO":3})"});
  offer(0);
  press("btn_Purchase");
  press("btn_Purchase");
  game.run(2);
  EXPECT_EQ(popup(), "");
  EXPECT_EQ(game.countRequests("purchase.php"), 1);
}

TEST_F(VipSaleTest, ItLiesSidewaysOnAWideMachineAndFits) {
  const auto machine = engine::Object::create("machine", *info_obj::pn_slot);
  machine->add<Slot>()->IsWideSlot = true;
  // The popup finds the machine through this global, so it has to be set before the offer is
  // shown.
  info_obj::goSlot = machine;
  offer(0);
  EXPECT_EQ(ProcPopup::go_current->angle(), 270);
  // All corners are checked after the turn, since a popup that fits upright may be too wide when
  // it lies on its side.
  for (const engine::Vec2 corner : ProcPopup::go_current->worldCorners()) {
    EXPECT_LT(std::abs(corner.x), 3.6f);
  }
}

// The answer is held back by 22 and the popup has closed by itself after 21, so the answer finds
// no popup. The 10 seconds after that let it arrive, and it must not cause an error.
TEST_F(VipSaleTest, OnAMachineItClosesByItselfAlsoWhileItSells) {
  ProcMode::mode = Def::MODE_SLOT;
  game.answer("purchase.php", {R"({"EC":0,"CH":50000,"PI":[],"PP":[],"PCL":[],"PC":0,"SO":3})", 22});
  offer(0);
  press("btn_Purchase");
  game.run(21);
  EXPECT_EQ(popup(), "");
  game.run(10);
  game.expectNoErrors();
}

}  // namespace
}  // namespace tessarine
