// The popups that offer something for a short time.
#include <gtest/gtest.h>

#include "rewards/ProcReward.h"
#include "shell/CustomPopup.h"
#include "shell/Lobby.h"
#include "store/ShopInfo.h"
#include "store/info_vip.h"
#include "store/popups/PopupNewSlotSale.h"
#include "store/popups/SpecialOffer.h"

namespace tessarine {
namespace {

// Enters the lobby in the base constructor, so the constructors of the derived fixtures can
// already write to myInfo() and the shop lists. shop() hands out a reference into the DataManager
// singleton: what a fixture puts in its lists is what the popups read.
class SaleTest : public LobbyTest {
 protected:
  static constexpr const char* toStore = "Popup Insert - NewStore";
  SaleTest() { enter(); }
  static ShopInfo& shop() { return DataManager::Instance().GetShopInfo(); }
  // Builds a shop row whose RealChip already contains its percentage: 50,000,000 coins at 100
  // percent show up as 100,000,000 in the special offer. With the default of 0 the row carries no
  // extra.
  static ItemPtr item(const std::string& id, float price, std::uint64_t coins, int percent = 0) {
    auto made = std::make_shared<Item>();
    made->ProductID = id;
    made->LocalPrice = price;
    made->BaseChip = coins;
    made->RealChip = withPercent(coins, percent);
    made->Percent = percent;
    made->VipExp = 20;
    return made;
  }
  // The answer is held back by 2, so a test can look at the popup while the purchase still runs:
  // after game.run(1) it is pending, after two more it has come. The default body reports 50,000
  // coins.
  void sell(const char* answer = R"({"EC":0,"CH":50000})") { game.answer("purchase.php", {answer, 2}); }
};

// ---- "NewSlotSale" ----

class NewSlotSaleTest : public SaleTest {
 protected:
  NewSlotSaleTest() {
    shop().GetNewSlotShopItemList() = {item("a", 0.99f, 100'000, 50), item("b", 1.99f, 200'000, 50),
                                       item("c", 4.99f, 600'000, 50), item("d", 9.99f, 1'500'000, 50)};
  }
  // Reads the label of the popup that is open now, so it may only be called between show() and the
  // closing.
  static std::string price() { return text(ProcPopup::go_current->find("btn_Buy/txt_price")); }
};

// The highest price paid picks the first offer, here $4.99. Each purchase then takes the offer one
// row down the list, $1.99 and $0.99, and the fourth round stays at $0.99 because no lower row
// exists. One call of sell() serves all four purchases.
TEST_F(NewSlotSaleTest, TheOfferFollowsWhatWasPaidAndComesDownWithEachPurchase) {
  myInfo().price_max_purchase = 4.99f;
  sell();
  for (const char* offered : {"$4.99", "$1.99", "$0.99", "$0.99"}) {
    show("NewSlotSale");
    EXPECT_EQ(price(), std::string(offered) + " <size=36>USD</size>");
    press("btn_Buy");
    game.run(3);
    EXPECT_EQ(popup(), "") << "a purchase closes it";
    // Going by the price alone, 99 would call for the dearest row, $9.99. The next round expects
    // the lower offer all the same.
    myInfo().price_max_purchase = 99;  // never dearer again
  }
  EXPECT_EQ(game.countRequests("purchase.php"), 4);
}

// The row's own 50 percent comes first: 100,000 becomes 150,000. The other bonuses are added up
// and applied to that: 10 from the store row, 5 from the VIP row and 5 from the rebuy bonus make
// 20 percent, hence 180,000.
TEST_F(NewSlotSaleTest, ItsCoinsCountEveryBonus) {
  info_vip::Parsing(
      R"([{"V1":0,"V2":9,"V3":0,"V4":5,"V5":0,"V6":5,"V7":0,"V8":0,"V9":0,"V10":0,"V11":0,"V12":0,"V13":0}])");
  shop().GetShopItemList() = {item("coins", 0.99f, 100'000, 10)};
  myInfo().rebuy_prot = 5;
  // The bonus lasts 100 seconds, and the game.run(102) further down steps just past its end while
  // the popup stays open. The label must then fall to 150,000 plus 15 percent, 172,500.
  myInfo().rebuy_time = Util::GetUnixEpochTime() + 100;
  EXPECT_EQ(PopupNewSlotSale::GetCoin(0), 180'000u);
  // Row 1 has no counterpart in the regular list, so its 10 percent are missing: 200,000 becomes
  // 300,000, and 5 plus 5 percent make it 330,000.
  EXPECT_EQ(PopupNewSlotSale::GetCoin(1), 330'000u) << "the store has no such row";
  show("NewSlotSale");
  EXPECT_EQ(text(ProcPopup::go_current->findDeep("txt_get_coin")), "180,000");
  EXPECT_EQ(text(ProcPopup::go_current->findDeep("txt_vip")), "+20");
  game.run(102);
  EXPECT_EQ(text(ProcPopup::go_current->findDeep("txt_get_coin")), "172,500") << "the rebuy bonus is over";
}

// The close button does nothing while the purchase runs, so the popup is taken away with
// ClosePopup() and the answer arrives without it. The purchase must still count: the highest price
// is set to 4.99 again, yet the next offer is $1.99 and not $4.99.
TEST_F(NewSlotSaleTest, AnAnswerMayComeWhenItHasGone) {
  myInfo().price_max_purchase = 4.99f;
  sell();
  show("NewSlotSale");
  press("btn_Buy");
  press("btn_Close");
  game.run(1);
  EXPECT_EQ(popup(), "NewSlotSale") << "a purchase runs";
  ProcPopup::ClosePopup();
  game.run(2);
  myInfo().price_max_purchase = 4.99f;
  show("NewSlotSale");
  EXPECT_EQ(price(), "$1.99 <size=36>USD</size>");
}

// With an empty list there is no row to offer. show() itself must cope with that, and one frame
// later the popup has to be gone.
TEST_F(NewSlotSaleTest, WithoutAProductItDoesNotStay) {
  shop().GetNewSlotShopItemList().clear();
  show("NewSlotSale");
  game.frame();
  EXPECT_EQ(popup(), "");
}

// ---- "EventBanner" ----

class EventBannerTest : public SaleTest {
 protected:
  EventBannerTest() {
    myInfo().DealShopIndex = 1;
    myInfo().DealEndTime = Util::GetUnixEpochTime() + 3700;
  }
  void open() {
    show("EventBanner");
    game.run(0.5f);
  }
};

// The press on the store button decides what follows, and the press on the close button right
// after it must not undo that. The store is not yet in the log at that moment; it comes within the
// next half second, when the banner has gone.
TEST_F(EventBannerTest, ItCountsDownAndLeadsToTheStore) {
  open();
  EXPECT_EQ(text(gui().customPopup->object().findDeep("Time")),
            Util::GetDayTimeString(static_cast<int>(myInfo().DealEndTime - Util::GetUnixEpochTime())));
  press("btn_EventStore");
  press("btn_Close");
  game.expectNoLog(toStore);
  game.run(0.5f);
  game.expectLog(toStore);
  EXPECT_FALSE(gui().customPopup);
}

TEST_F(EventBannerTest, ItGoesByButtonBackKeyAndTheEndOfTheSale) {
  // The order matters: the last way moves the clock 3700 seconds on, past DealEndTime, which the
  // fixture sets only once. Put earlier, it would leave the ways after it without a banner to
  // open. The check after the loop relies on the sale being over.
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"button", [&] { press("btn_Close"); }},
      {"back key", [&] { back(); }},
      {"end", [&] { game.run(3700); }},
  };
  for (const auto& [way, leave] : ways) {
    open();
    ASSERT_TRUE(gui().customPopup) << way;
    leave();
    game.run(1);
    EXPECT_FALSE(ProcReward::IsPopup()) << way;
  }
  open();  // long over
  game.run(0.5f);
  EXPECT_FALSE(ProcReward::IsPopup());
}

// ---- "DCSpecialOffer" ----

class SpecialOfferTest : public SaleTest {
 protected:
  // Step 1 has three packages and step 2 a single one, so both layouts of the popup can be reached
  // by changing SpecialOffer alone.
  SpecialOfferTest() {
    shop().GetOffer1ItemList() = {item("1st_offer_a", 1.99f, 200'000, 100),
                                  item("1st_offer_b", 4.99f, 600'000, 100),
                                  item("1st_offer_c", 9.99f, 50'000'000, 100)};
    shop().GetOffer2ItemList() = {item("2nd_offer_a", 5, 200'000, 60)};
    myInfo().SpecialOffer = 1;
    myInfo().PackageTime = Util::GetUnixEpochTime() + 5940;
  }
  void open() {
    show("DCSpecialOffer");
    game.run(0.5f);
  }
  // Looks in the popup that customPopup holds at the time of the call, so a popup has to be open,
  // and after a second open() the same path reads the new state.
  static engine::Ref<engine::Object> part(const std::string& path) {
    return gui().customPopup->object().find("Contents/SPECIAL OFFER/Popup03/" + path);
  }
};

TEST_F(SpecialOfferTest, EachStepHasItsPackagesAndItsTitle) {
  open();
  // The third package has 50,000,000 coins and 100 percent on top, so the full amount is twice the
  // base amount shown beside it.
  EXPECT_EQ(text(part("Txt3/RealChip/BG/RealChip_Text")), "100,000,000");
  EXPECT_EQ(text(part("Txt3/RealChip/BG/BasePrice/BasePrice_Text")), "50,000,000");
  EXPECT_EQ(text(part("Txt2/Btn_Getchip/LocalPrice/LocalPrice_Text")), "$4.99\n  <size=40>USD</size>");
  EXPECT_EQ(text(part("Timer/Timer_BG/Time")), Util::GetDayTimeString(myInfo().IsPackageTime()));
  EXPECT_TRUE(part("Top/Title")->child(0)->active());
  EXPECT_FALSE(part("Top/Title")->child(1)->active());

  // The popup is shown again without closing the first one. The texts must then follow the second
  // step, and the price of 5 is written without decimals.
  myInfo().SpecialOffer = 2;
  open();
  EXPECT_EQ(text(part("Txt/Btn_Getchip/LocalPrice/LocalPrice_Text")), "$5\n  <size=40>USD</size>");
  EXPECT_FALSE(part("Txt2")->active()) << "there is only one";
  EXPECT_FALSE(part("Top/Title")->child(0)->active());
  EXPECT_TRUE(part("Top/Title")->child(1)->active());
}

// The answer is still on its way while all the buttons and the back key are tried, so none of them
// may close the popup, open the store or send a second request. Only when the answer has come does
// the popup close.
TEST_F(SpecialOfferTest, NothingElseCanBePressedDuringAPurchaseWhichClosesIt) {
  sell(R"({"EC":0,"CH":450000,"PI":["1st_offer_a"],"PCL":[400000],"PC":400000,"SO":2})");
  open();
  press("Btn_Getchip");
  for (const char* button : {"btn_Close", "btn_OfferStore", "Btn_Getchip"}) press(button);
  back();
  EXPECT_TRUE(gui().customPopup);
  game.expectNoLog(toStore);
  game.run(2);
  EXPECT_EQ(game.countRequests("purchase.php"), 1);
  EXPECT_TRUE(*info_game::is_offer) << "no further offer follows";
  EXPECT_FALSE(gui().customPopup);
}

TEST_F(SpecialOfferTest, ItClosesWithItsLastSecondAlsoWhileItOpens) {
  myInfo().PackageTime = Util::GetUnixEpochTime() + 2;
  open();
  while (myInfo().IsPackageTime() > 0) game.frame();
  // The label is written by the popup's own update, so it needs one more frame after the time has
  // run out before it can show 00:00. The closing takes longer and is waited for separately.
  game.frame();
  EXPECT_EQ(text(part("Timer/Timer_BG/Time")), "00:00");
  game.run(2);
  EXPECT_FALSE(ProcReward::IsPopup());
  show("DCSpecialOffer");  // too late
  game.run(1);
  EXPECT_FALSE(ProcReward::IsPopup());
}

TEST_F(SpecialOfferTest, ItsButtonsLeaveItOrLeadToTheStore) {
  open();
  press("btn_Close");
  game.run(1);
  EXPECT_FALSE(ProcReward::IsPopup());
  open();
  back();
  game.run(1);
  EXPECT_FALSE(ProcReward::IsPopup());
  // Neither the close button nor the back key may have led to the store, which is checked before
  // the store button is tried. That one puts the store in the log at once, without any time
  // passing.
  game.expectNoLog(toStore);
  open();
  press("btn_OfferStore");
  game.expectLog(toStore);
}

// The total joins the amount paid at once and the daily ones: 100,000 at 100 percent gives
// 200,000, and 12 days of 50,000 add 600,000, which makes 800,000. That is eight times the base of
// 100,000, hence X8.
TEST_F(SpecialOfferTest, EveryPanelCanBeFilled) {
  open();
  Item daily = *item("x_offer3", 4.99f, 100'000, 100);
  daily.AddDayChip = 50'000;
  daily.AddDayCount = 12;
  const auto offer = gui().customPopup->object().get<SpecialOffer>();
  offer->DailyOfferSet(daily);
  offer->SingleOfferSet(daily);
  const auto panel = [&](const char* path) { return text(offer->find(path)); };
  EXPECT_EQ(panel("Contents/SPECIAL OFFER/Popup01/Txt/Txt_max/RealChip_Text"), "800,000");
  EXPECT_EQ(panel("Contents/SPECIAL OFFER/Popup01/Txt/Txt_8x/Day_Text"), "X8");
  EXPECT_EQ(text(part("Btn_Getchip/LocalPrice/LocalPrice_Text")), "$4.99<size=50>USD</size>");
  const auto row = prototype("BtnOffer")->copy(*info_obj::pn_popup);
  SpecialOffer::ManyOfferSet(*row, daily);
  // 200,000 coins for $4.99 are about 40,080 a dollar, so the figure on the row is a rounded one.
  EXPECT_EQ(text(row->find("RealChip/UnitChip_Text")), "($1=40,000)");
  // The index counts from zero: the product that ends in offer3 has index 2.
  EXPECT_EQ(SpecialOffer::OfferIndex(daily), 2);
}

}  // namespace
}  // namespace tessarine
