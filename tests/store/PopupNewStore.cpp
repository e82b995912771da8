/*
 * Opens the store popup over the lobby and checks what it offers, selects, sells and promises.
 * Each test fills the shop lists, VIP table and bonus times in shared state first, shows
 * "NewStore", and then reads texts and marks out of the popup's object tree. Helpers hide which of
 * the popup's two dresses is active and how its rows are named. Bonuses and sales end by the
 * clock, so the seconds a test runs are part of what it checks.
 */
#include "store/popups/PopupNewStore.h"

#include <fmt/format.h>

#include "foundation/Config.h"
#include "foundation/ProcUtil.h"
#include "shell/Lobby.h"
#include "store/ProcPurchaseAndroid.h"
#include "store/info_vip.h"

namespace tessarine {
namespace {

class StoreTest : public LobbyTest {
 protected:
  // Sets a plain start: no re-buy bonus, no gift ready, no coin products, and one booster. The VIP
  // table must be filled before vip() is called, since that takes the level's goal from it. The
  // last row has no points to reach and is the top level.
  StoreTest() {
    enter();
    Config::a().urlType = UrlType::LOCAL_QA_DEV;  // buys without a billing service
    *info_vip::info = {{.point = 1000}, {.point = 1000}, {.point = 1000},
                       {.point = 1000}, {.point = 2000}, {}};
    info_vip::total_lv = static_cast<int>(info_vip::info->size());
    vip(0, 0);
    myInfo().rebuy_time = 0;
    myInfo().time_bonus_shop = now() + 10'000;
    shop().GetShopItemList().clear();
    shop().GetBoosterShopItemList() = {product({.LocalPrice = 1.99f, .BaseChip = 30})};
  }
  static ShopInfo& shop() { return DataManager::Instance().GetShopInfo(); }
  static std::int64_t now() { return ProcUtil::GetUnixTimeUtc(); }
  // The ID comes from the price alone, so a price of 5 gives "id_5", and products of equal price
  // share their ID.
  static ItemPtr product(Item item) {
    item.ProductID = fmt::format("id_{}", item.LocalPrice);
    return std::make_shared<Item>(std::move(item));
  }
  static void vip(int level, std::uint64_t points) {
    myInfo().vip_lv = level;
    myInfo().vip_exp = points;
    myInfo().vip_goal = info_vip::row(level).point;
  }
  // Appends rows that differ only in their tag, so a test that needs a fresh list has to clear it
  // first.
  void sells(const std::vector<int>& tags) {
    for (const int tag : tags)
      shop().GetShopItemList().push_back(product({.LocalPrice = 5, .BaseChip = 100, .Tag = tag}));
  }
  // Looks in the dress that is active now, so it needs the store to be the current popup.
  static engine::Ref<engine::Object> part(const std::string& path) {
    const char* dress = ProcPopup::go_current->find("Event")->active() ? "Event/" : "Normal/";
    return ProcPopup::go_current->find(dress + path);
  }
  static std::string row(int index, const char* name, const char* look = "normal") {
    return text(part(fmt::format("Coin/area_scroll/Content/item_{}/{}/{}", index, look, name)));
  }
  // The lit rows of the tab that shows.
  static std::vector<int> selected() {
    std::vector<int> rows;
    const bool coins = part("Coin")->active();
    const auto content = part(coins ? "Coin/area_scroll/Content" : "Booster/area_scroll/Content");
    for (const auto& item : content->children()) {
      if (seen(*item, "mark_select")) rows.push_back(std::stoi(item->name().substr(5)));
    }
    return rows;
  }
  static bool isOpen() { return popup() == "NewStore"; }
};

TEST_F(StoreTest, ARowTellsWhatTheBuyerGets) {
  info_vip::info->at(0).prot_coin_bonus = 10;
  myInfo().rebuy_prot = 15;
  myInfo().rebuy_time = now() + 100;
  // VIP and re-buy bonus add up to 10 + 15 = 25%, so 80 coins become 100. The dollar figure
  // divides by the price in whole dollars, halves going to the even one: 2.5 counts as 2 and gives
  // 50, 3.5 counts as 4 and gives 25. A price of 0.4 counts as 1, which avoids a division by zero.
  const struct {
    Item item;
    const char *look, *price, *coins, *perDollar;
  } rows[] = {
      {{.LocalPrice = 4.99f, .BaseChip = 1'000'000}, "normal", "$4.99", "1,250,000", "$1 = 250,000"},
      {{.LocalPrice = 2.5f, .BaseChip = 80, .Tag = 1}, "tag", "$2.5", "100", "$1 = 50"},
      {{.LocalPrice = 3.5f, .BaseChip = 80}, "normal", "$3.5", "100", "$1 = 25"},
      {{.LocalPrice = 0.4f, .BaseChip = 80}, "normal", "$0.4", "100", "$1 = 100"},
  };
  for (const auto& row : rows) shop().GetShopItemList().push_back(product(row.item));
  show("NewStore");
  int i = 0;
  for (const auto& [item, look, price, coins, perDollar] : rows) {
    EXPECT_EQ(row(i, "txt_price", look), std::string(price) + "\n<size=24>USD</size>");
    EXPECT_EQ(row(i, "txt_get_coin", look), coins);
    EXPECT_EQ(row(i, "txt_was_coin", look), perDollar);
    EXPECT_EQ(row(i++, "txt_prot_extra", look), "EXTRA\n25%");
  }
}

TEST_F(StoreTest, ItPromisesNoBonusThatHasEnded) {
  myInfo().rebuy_prot = 20;
  // The bonus has one second left when first checked after 7 s, and is over at the second check
  // after 10 s. The open store must then fall back from 120 to 100 coins without losing the
  // selected row.
  myInfo().rebuy_time = now() + 8;
  sells({0, 0});
  show("NewStore");
  const auto line = part("vip_text_change_ani/vip_exp_gage/txt_description");
  game.run(7);
  EXPECT_EQ(row(1, "txt_get_coin"), "120");
  EXPECT_EQ(text(line), "+20 % ON RE-BUY BONUS");
  game.run(3);
  EXPECT_EQ(row(1, "txt_get_coin"), "100");
  EXPECT_EQ(text(line), "Check out the VIP benefits now");
  EXPECT_EQ(selected(), std::vector{1});
}

TEST_F(StoreTest, TheBestOfferIsSelectedFirst) {
  // Tag 2 wins, and of two such rows the later one: tags at 1 and 3 select 3. Without it the
  // choice is row 3, or the last row of a shorter list, so two rows give 1. An empty list selects
  // nothing, and the booster tab starts at row 0.
  const struct {
    std::vector<int> tags, selected;
  } cases[] = {
      {{0, 2, 0, 2, 0}, {3}}, {{2, 0, 0, 0, 1}, {0}}, {{0, 0, 0, 0, 0}, {3}}, {{0, 0}, {1}}, {{}, {}}};
  for (const auto& [tags, expected] : cases) {
    shop().GetShopItemList().clear();
    sells(tags);
    show("NewStore");
    game.run(1);
    EXPECT_EQ(selected(), expected) << tags.size() << " rows";
    press("btn_Booster");
    EXPECT_EQ(selected(), std::vector{0});
    ProcPopup::ClosePopup();
  }
}

TEST_F(StoreTest, WhoChangesTheTabWhileItOpensCanBuy) {
  sells({0, 0, 0, 0, 0});
  show("NewStore");
  // Pressed right after show(), with no time for the popup to finish opening. The coin tab must
  // still get its usual selection afterwards, and Buy must send one request.
  press("btn_Booster");
  game.run(1);
  press("btn_Coins");
  game.run(1);
  EXPECT_EQ(selected(), std::vector{3});
  press("item_1");
  EXPECT_EQ(selected(), std::vector{1});
  press("btn_Buy");
  game.run(1);
  EXPECT_EQ(game.countRequests("purchase.php"), 1);
}

TEST_F(StoreTest, ACancelledPurchaseLeavesTheStoreAsItWas) {
  struct Doubtful : BillingSdk {  // its customers think again
    void init(const std::string&, Events e) override { events = std::move(e); }
    void queryInventory(const Names&) override {}
    void purchaseProduct(const std::string&) override { asked.push_back(3); }
    void consumeProduct(const std::string&) override {}
    void step() override {
      // Each purchase is refused on the third step. The count then runs on below zero, so the
      // refusal comes once, and since entries stay in the list its size tells how many purchases
      // were asked for.
      if (!asked.empty() && --asked.back() == 0) events.purchaseFailed("cancelled", 1);
    }
    Events events;
    std::vector<int> asked;  // frames until each answer
  };
  const auto market = std::make_shared<Doubtful>();
  BillingSdk::set(market);
  ProcPurchaseAndroid::Init();
  // The fixture's server type buys without a billing service; this one makes Buy reach the market.
  Config::a().urlType = UrlType::LOCAL_QA_LIVE;
  game.answer("purchase_log.php", {R"({"EC":0})"});
  sells({0, 0, 0});
  show("NewStore");
  game.run(1);
  press("btn_Buy");
  // The second press falls into a running purchase and must not reach the market.
  press("btn_Buy");
  game.run(1);
  EXPECT_EQ(market->asked.size(), 1u);
  press("item_0");
  EXPECT_EQ(selected(), std::vector{0});
  press("btn_Buy");
  game.run(1);
  EXPECT_EQ(market->asked.size(), 2u);
}

TEST_F(StoreTest, TheMachineBehindKeepsItsMasks) {
  std::vector<engine::Ref<engine::Mask>> masks;
  // One mask is on and one off, because closing the store must bring back each mask's earlier
  // state and not simply switch all of them on.
  for (const bool isOn : {true, false}) {
    masks.push_back(engine::Object::create("Window", *info_obj::pn_slot)->add<engine::Mask>());
    masks.back()->setEnabled(isOn);
  }
  show("NewStore");
  EXPECT_TRUE(masks[0]->enabled()) << "it can still be seen";
  game.run(1);
  EXPECT_FALSE(masks[0]->enabled());
  press("btn_Close");
  EXPECT_TRUE(masks[0]->enabled());
  EXPECT_FALSE(masks[1]->enabled());
}

TEST_F(StoreTest, ItLeadsBackToWhereItWasOpened) {
  const struct {
    int from;
    const char *button, *next;
  } ways[] = {{0, "btn_Close", ""}, {0, "btn_VipInfo", "VipInfo"}, {1, "btn_Close", "AllinBonus"}};
  for (const auto& [from, button, next] : ways) {
    show("NewStore", {from});
    game.run(1);
    // Showing the store writes a "Popup Insert" entry of its own, which would spoil the check that
    // nothing follows.
    game.clearLog();
    press(button);
    game.run(1);
    EXPECT_FALSE(isOpen());
    if (*next) game.expectLog(std::string("Popup Insert - ") + next);
    if (!*next) game.expectNoLog("Popup Insert");
    ProcPopup::ClearPopup();
  }
}

TEST_F(StoreTest, ASaleThatEndsDuringAPurchaseTakesNothingFromTheBuyer) {
  shop().GetDealShopItemList() = {product({.LocalPrice = 5,
                                           .BaseChip = 100,
                                           .Percent = 40,
                                           .DealStartTime = now() - 1,
                                           .DealEndTime = now() + 4})};
  myInfo().DealEndTime = now() + 4;
  // The answer takes 6 s. Bought at second 1, it arrives around second 7, when the sale that ended
  // at second 4 has already closed the store. Level and points must be taken over all the same,
  // without the popup.
  game.answer("purchase.php", {R"({"EC":0,"CH":50000,"PI":["id_5"],"VLV":2,"VXP":[30,1000]})", 6});
  show("NewStore");
  EXPECT_EQ(text(part("clock/board/txt_time")), "00:04");
  EXPECT_EQ(row(0, "txt_get_coin"), "140");
  game.run(1);
  press("btn_Buy");
  game.run(4);
  EXPECT_FALSE(isOpen());
  game.run(3);
  EXPECT_EQ(myInfo().vip_lv, 2);
  EXPECT_EQ(text(info_obj::pn_lobbytop->find("MyInfo/Vip")), "VIP2");
  EXPECT_EQ(myInfo().vip_exp, 30u);
  game.expectNoErrors();
}

TEST_F(StoreTest, TheGiftArrivesOnceAlsoWhenTheStoreHasGone) {
  // In the second round the store is closed and opened again before the answer, which takes 1.5 s.
  // The gift must not be offered anew meanwhile, and both rounds end at 50,000 + 700 + 70 =
  // 50,770.
  for (const bool leaves : {false, true}) {
    myInfo().Chip(50'000);
    myInfo().time_bonus_shop = now() - 1;
    myInfo().time_bonus_get_coin = 700;
    game.answer("bonus.php", {R"({"EC":0,"BK":9,"CH":50770,"BC":700,"VP":70,"SH2":5400})", 1.5f});
    show("NewStore");
    EXPECT_EQ(text(part("btn_Gift/txt_coin")), "700 coins\nCOLLECT");
    press("btn_Gift");
    press("btn_Gift");
    if (leaves) {
      ProcPopup::ClosePopup();
      show("NewStore");
      EXPECT_FALSE(part("btn_Gift")->active()) << "it is on its way";
    }
    game.run(2);
    EXPECT_EQ(myInfo().Chip(), 50'770u);
    EXPECT_NEAR(static_cast<double>(myInfo().time_bonus_shop - now()), 5400, 2);
    EXPECT_FALSE(part("btn_Gift")->active());
    ProcPopup::ClosePopup();
  }
  // Two rounds with two presses each make two requests, so every second press was ignored.
  EXPECT_EQ(game.countRequests("bonus.php"), 2);
}

TEST_F(StoreTest, TheGaugeShowsWhereAPurchaseLeads) {
  // Points carry over from level to level. 900 + 250 = 1150 passes the goal of 1000 and leaves 150
  // of the next 2000, which is 0.075. 900 + 1250 = 2150 climbs two levels, from 2 to 4, and leaves
  // the same 150. Reaching a goal exactly also lifts the level, with an empty gauge, and the top
  // level shows an empty gauge whatever is added.
  const struct {
    int level;
    std::uint64_t points, more;
    const char* shown;
    float now, then;
  } cases[] = {{3, 900, 50, "3", 0.9f, 0.95f}, {3, 900, 250, "4", 0, 0.075f}, {3, 900, 100, "4", 0, 0},
               {2, 900, 1250, "4", 0, 0.075f}, {4, 900, 5000, "5", 0, 0},     {5, 0, 50, "5", 0, 0}};
  for (const auto& [level, points, more, shown, now, then] : cases) {
    SCOPED_TRACE(fmt::format("level {}, {} + {}", level, points, more));
    vip(level, points);
    shop().GetShopItemList() = {product({.LocalPrice = 5, .BaseChip = 100, .VipExp = more})};
    show("NewStore");
    game.run(1);
    const auto gauge = part("vip_text_change_ani");
    EXPECT_EQ(text(gauge->find("vip_lv/scale/vip_lv_num")), shown);
    EXPECT_FLOAT_EQ(gauge->find("vip_exp_gage/gage_cur")->get<engine::Image>()->filled, now);
    EXPECT_FLOAT_EQ(gauge->find("vip_exp_gage/gage_plus")->get<engine::Image>()->filled, then);
    // The booster has no VIP points, so the gauge must return to the player's real level.
    press("btn_Booster");
    EXPECT_EQ(text(gauge->find("vip_lv/scale/vip_lv_num")), std::to_string(level)) << "it brings none";
    ProcPopup::ClosePopup();
  }
}

TEST_F(StoreTest, TheLineTellsThePointsAndThenEachBonus) {
  info_vip::info->at(0).prot_coin_bonus = 10;
  myInfo().rebuy_prot = 20;
  myInfo().rebuy_time = now() + 100;
  sells({0});
  show("NewStore");
  const auto line = part("vip_text_change_ani/vip_exp_gage/txt_description");
  std::vector<std::string> told{text(line)};
  // Notes a text only when it changes. The points are told once and the two bonuses then take
  // turns, so the 150 frames must be long enough for the fifth text and too short for a sixth.
  for (int i = 0; i < 150; ++i) {
    game.frame();
    if (text(line) != told.back()) told.push_back(text(line));
  }
  EXPECT_EQ(told,
            (std::vector<std::string>{"Check out the VIP benefits now", "+0 VIP PTS", "+10 % ON VIP BONUS",
                                      "+20 % ON RE-BUY BONUS", "+10 % ON VIP BONUS"}));
}

}  // namespace
}  // namespace tessarine
