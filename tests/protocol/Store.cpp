/*
 * Tests the shop's product lookups and sale times, then the table of VIP bonuses. Shop tests fill
 * the lists of a ShopInfo of their own with small items. VIP tests parse generated JSON into a
 * table that is shared, so each parses what it needs first. Where a result depends on the player
 * or on the last spin, the test sets that shared value just before the call.
 */
#include <gtest/gtest.h>

#include "engine/Clock.h"

#include "Game.h"
#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "foundation/Util.h"
#include "slot/SpinInfo.h"
#include "store/ShopInfo.h"
#include "store/info_vip.h"

namespace tessarine {
namespace {

ItemPtr item(const std::string& id, std::int64_t start = 0, std::int64_t end = 0) {
  auto made = std::make_shared<Item>();
  made->ProductID = id;
  made->DealStartTime = start;
  made->DealEndTime = end;
  return made;
}

// The plain list is searched before the deal list, so "a" gives the plain item although its deal
// id, 5, comes from the other. A product without a deal has id 0. GetExItem matches the start of
// the id. Two items carry 900 chips, and the one with a Type is the booster; without an argument
// the type of the last spin decides.
TEST(ShopInfo, ProductsAreLookedUpListByList) {
  Game game;
  ShopInfo shop;
  shop.GetShopItemList() = {item("a"), item("b")};
  shop.GetDealShopItemList() = {item("a")};
  shop.GetDealShopItemList()[0]->Id = 5;
  shop.GetExShopItemList() = {item("x_1"), item("x_2"), item("y")};
  shop.GetExShopItemList()[0]->RealChip = shop.GetExShopItemList()[1]->RealChip = 900;
  shop.GetExShopItemList()[1]->Type = 12;
  EXPECT_EQ(shop.Getitem("a"), shop.GetShopItemList()[0]);
  EXPECT_EQ(shop.GetDealID("a"), 5);
  EXPECT_EQ(shop.GetDealID("b"), 0);
  EXPECT_FALSE(shop.Getitem("c"));
  EXPECT_EQ(shop.GetExItem("x_").size(), 2u);
  EXPECT_EQ(shop.GetWinBoosterItem(900), shop.GetExShopItemList()[1]);
  SpinInfo::WinBoosterType = 12;
  EXPECT_EQ(shop.GetWinBoosterItem(), shop.GetExShopItemList()[1]);
}

TEST(ShopInfo, SalesOpenAndEndOnTheSecond) {
  Game game;
  const std::int64_t now = Util::GetUnixEpochTime();
  ShopInfo shop;
  EXPECT_FALSE(shop.IsDealShop());
  EXPECT_EQ(shop.DealShopEndTime(), -1);
  EXPECT_FALSE(shop.DealShopRefresh());

  // Both ends are exclusive: an item that ends now is already over, and one that starts now isn't
  // on sale yet. The refresh drops the first, keeps the second and copies its end time to the
  // player.
  shop.GetDealShopItemList() = {item("ends now", now - 9, now), item("starts now", now, now + 60)};
  EXPECT_FALSE(shop.IsDealShop());
  EXPECT_TRUE(shop.DealShopRefresh());
  EXPECT_EQ(shop.GetDealShopItemList().size(), 1u);
  EXPECT_EQ(myInfo().DealEndTime, now + 60);

  shop.GetDealShopItemList()[0]->DealStartTime = now - 1;
  shop.GetDealShopItemList()[0]->LocalPrice = 4.99f;
  shop.GetDealShopItemList()[0]->Percent = 30;
  EXPECT_TRUE(shop.IsDealShop());
  EXPECT_EQ(shop.GetEventProtage(4.99f), 30);
  EXPECT_EQ(shop.GetEventProtage(5.99f), 0);
}

// Row i has V1 = i. V2 is 2.5 in row 1, a number in quotes in the others and 0 in topRow, so the
// parser meets each form; the default of -1 makes no such row.
std::string table(int rows, int topRow = -1) {
  std::string text = "[";
  for (int i = 0; i < rows; ++i) {
    text += fmt::format(
        R"({}{{"V1":{},"V2":{},"V3":0,"V4":0,"V5":15,"V6":5,"V7":0,"V8":0,"V9":0,"V10":0,"V11":0,)"
        R"("V12":25,"V13":0}})",
        i ? "," : "", i,
        i == topRow ? "0"
        : i == 1    ? "2.5"
                    : "\"1500\"");
  }
  return text + "]";
}

TEST(VipTable, BonusesComeFromThePlayersRow) {
  Game game;
  info_vip::Parsing(table(3));
  EXPECT_EQ(info_vip::row(0).point, 1500u);
  EXPECT_EQ(info_vip::row(1).point, 2u);
  EXPECT_EQ(info_vip::row(0).price, 5.0f);
  myInfo().vip_lv = 99;  // beyond the table: its last row
  myInfo().facebook_share_bonus = 30000;
  // 1250 plus 15 percent is 1437.5, and the half is dropped. The share bonus adds 25 percent:
  // 30,000 becomes 37,500.
  EXPECT_EQ(info_vip::GetAddVipPoint(1250), 1437u);
  EXPECT_EQ(info_vip::GetShareBonusCoin(), 37500u);
  info_vip::Parsing("[]");
  EXPECT_EQ(info_vip::GetAddVipPoint(1250), 1250u) << "without a table there is no bonus";
  EXPECT_TRUE(info_vip::IsTopLv(0));
}

TEST(VipTable, TheTopLevelIsTheLastOrTheFirstWithoutPoints) {
  Game game;
  info_vip::Parsing(table(20, 12));
  // Row 12 has no points and counts as top, yet 13 after it doesn't. 19 is the last row, and 25
  // lies beyond the table and is treated like it.
  const std::pair<int, bool> cases[] = {{11, false}, {12, true}, {13, false}, {19, true}, {25, true}};
  for (const auto& [level, top] : cases) EXPECT_EQ(info_vip::IsTopLv(level), top) << level;
  for (const char* broken : {"", "{}", "[{}]", R"([{"V1":"1"}])"}) {
    EXPECT_THROW(info_vip::Parsing(broken), engine::JsonError) << broken;
  }
}

}  // namespace
}  // namespace tessarine
