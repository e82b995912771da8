/*
 * Feeds purchase answers to the client and checks how the new coins are split. CH is the total
 * after the purchase and PCL the coins of each product; what is not paid at once waits in "Chips
 * Received" popups. In each case the parts must add up to the difference between the old and the
 * new total.
 */
#include <gtest/gtest.h>

#include "Answers.h"
#include "Screen.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcInterrupt.h"
#include "foundation/info_game.h"
#include "protocol/PurchaseMessages.h"
#include "shell/ProcPopup.h"

namespace tessarine {
namespace {

class PurchaseTest : public ::testing::Test {
 protected:
  // The coins of each "Chips Received" that waits, in order.
  std::vector<std::uint64_t> buy(const std::string& answer) {
    EXPECT_EQ(respond<WebPurchase>(answer), "ok");
    std::vector<std::uint64_t> coins;
    for (const auto& popup : *ProcPopup::lst) {
      if (popup.type == "Chips Received") coins.push_back(popup.args.at(0).as<std::uint64_t>());
    }
    return coins;
  }
  Game game;
  Screen screen;
};

using Coins = std::vector<std::uint64_t>;

TEST_F(PurchaseTest, CoinsComeWithPopupsInTheOrderOfTheProducts) {
  myInfo().Chip(1000);
  info_game::is_recoup = true;  // of the purchase before, which he never collected
  // The total grows by 600, which is 100 + 0 + 200 + 300. The booster's 300 are added at once,
  // giving 1300, the product with 0 gets no popup, and the other two wait.
  EXPECT_EQ(
      buy(R"({"EC":0,"CH":1600,"PI":["a","b","c","x_booster"],"PCL":[100,0,200,300],"SO":2,"WB":0,"IBWC":3})"),
      (Coins{100, 200}));
  EXPECT_EQ(myInfo().Chip(), 1300u) << "boosters pay at once";
  EXPECT_EQ(myInfo().SpecialOffer, 2);
  EXPECT_EQ(myInfo().item_2xbooster_count(), 3);
  EXPECT_FALSE(*info_game::is_recoup);
  ProcInterrupt::Load();
  EXPECT_EQ(ProcInterrupt::lst->size(), 2u);
}

TEST_F(PurchaseTest, CoinsThatNoProductExplainsAreShownToo) {
  myInfo().Chip(1000);
  // The total grows by 650 but the products explain only 300, so the remaining 350 get a popup of
  // their own, in front.
  EXPECT_EQ(buy(R"({"EC":0,"CH":1650,"PI":["a","b"],"PCL":[100,200]})"), (Coins{350, 100, 200}));
}

TEST_F(PurchaseTest, WaitingLevelUpsAreNotPaidTwice) {
  myInfo().Chip(1000);
  info_game::vip_lv_up_now = true;
  info_game::vip_lv_up_get_coin = 40;
  info_game::SetLevelUp(60);
  // The total grows by 410, of which the products explain 300. The other 110 are the 40 and 60
  // already waiting plus the 10 of this answer's VLC, so no extra popup may appear. The VIP coins
  // then stand at 40 + 10 = 50.
  EXPECT_EQ(buy(R"({"EC":0,"CH":1410,"PI":["a","b"],"PCL":[100,200],"VLV":2,"VXP":[1,2],"VLC":10})"),
            (Coins{100, 200}));
  EXPECT_EQ(*info_game::vip_lv_up_get_coin, 50u);
  EXPECT_TRUE(*info_game::vip_lv_up_now);
}

}  // namespace
}  // namespace tessarine
