// Short of coins in a machine: every way on; and what follows a win that was shared.
#include <gmock/gmock.h>

#include "foundation/ProcUtil.h"
#include "rewards/ProcAds.h"
#include "shell/CustomPopup.h"
#include "shell/Lobby.h"
#include "slot/Slot.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"
#include "slot/WinType.h"
#include "store/ShopInfo.h"
#include "store/info_vip.h"

namespace tessarine {
namespace {

// The least a machine needs here: a change of bet goes straight into slotInfo(), where the tests
// read it. With ten lines a bet of 5,000 costs 50,000 a spin.
class Table : public Slot {
 public:
  Table() { payLines = 10; }
  void ChangeBetting(int index) override { slotInfo().SetBetIndex(index); }
};

// The shop holds seven products that differ in price but not in coins, so an offer can be told by
// its price alone.
class WaysOnTest : public LobbyTest {
 protected:
  WaysOnTest() {
    enter();
    for (const float price : {1.99f, 4.99f, 9.99f, 19.99f, 29.99f, 49.99f, 99.99f}) {
      products().push_back(std::make_shared<Item>(
          Item{.ProductID = fmt::format("id_{}", price), .LocalPrice = price, .BaseChip = 1'000'000}));
    }
  }
  // The popup finds the machine through info_obj::goSlot, so the object is stored there before the
  // component is added. A test that never calls this has no machine.
  static engine::Ref<Slot> sitDown() {
    info_obj::goSlot = engine::Object::create("table", info_obj::pn_slot);
    return info_obj::goSlot->add<Table>();
  }
  static ItemList& products() { return shopInfo().GetAllinShopItemList(); }
  static engine::Ref<engine::Object> part(const std::string& path) {
    return ProcPopup::go_current->find("Popup/" + path);
  }
  // "$9.99 $4.99 [$1.99]": the marked one in brackets.
  static std::string offers() {
    // The price is cut at the first line break, as the label may go on below it; without a break
    // the whole text is taken.
    std::string all;
    for (const char* row : {"item1", "item2", "item3"}) {
      const std::string price = text(part(row + std::string("/normal/txt_price")));
      const bool marked = part(row + std::string("/normal/mark_select"))->active();
      all += (marked ? "[" : "") + price.substr(0, price.find('\n')) + (marked ? "] " : " ");
    }
    return all;
  }
  // Names of what waits in the queue, not of what is open.
  static std::vector<std::string> queue() {
    std::vector<std::string> names;
    for (const auto& request : *ProcPopup::lst) names.push_back(request.type);
    return names;
  }
};

// The mark goes to the cheapest price that isn't below what was paid: 7.50 falls between 4.99 and
// 9.99 and marks 9.99. Nothing paid marks the cheapest, and more than the dearest price marks the
// dearest. There are three rows even at either end of the list.
TEST_F(WaysOnTest, TheOffersSuitWhatHeHasPaid) {
  const struct {
    float paid;
    const char* offers;
  } cases[] = {
      {0, "$9.99 $4.99 [$1.99] "},      {4.99f, "$9.99 [$4.99] $1.99 "},  {7.5f, "[$9.99] $4.99 $1.99 "},
      {9.99f, "$19.99 [$9.99] $4.99 "}, {500, "[$99.99] $49.99 $29.99 "},
  };
  for (const auto& [paid, expected] : cases) {
    myInfo().price_max_purchase = paid;
    show("AllinBonus");
    EXPECT_EQ(offers(), expected) << paid;
    ProcPopup::ClosePopup();
  }
  show("AllinBonus");
  // Choosing a row moves the mark and leaves the three offers as they are.
  press("item3");
  EXPECT_EQ(offers(), "$99.99 $49.99 [$29.99] ");
  // With nothing to sell the popup must still open, and hides its rows.
  products().clear();
  ProcPopup::ClosePopup();
  show("AllinBonus");
  EXPECT_FALSE(part("item1")->active());
}

// The product's 20% comes first: 1,000,000 becomes 1,200,000. The level's 4% and the rebuy's 6%
// are added together before they apply: 1,200,000 * 1.10 = 1,320,000. The coins for a dollar are
// reckoned with a price of 5, not 4.99: 1,320,000 / 5 = 264,000.
TEST_F(WaysOnTest, ARowTellsWhatTheBuyerGets) {
  *info_vip::info = {{.point = 1000, .prot_coin_bonus = 4}};
  // The list above has a single entry, so the level has to be 0.
  myInfo().vip_lv = 0;
  myInfo().rebuy_prot = 6;
  myInfo().rebuy_time = ProcUtil::GetUnixTimeUtc() + 5;
  for (const auto& product : products()) product->Percent = 20;
  show("AllinBonus");
  const auto row = part("item2/normal");
  EXPECT_EQ(text(row->find("txt_get_coin")), "1,320,000");
  EXPECT_EQ(text(row->find("txt_was_coin")), "$1 = 264,000");
  EXPECT_EQ(text(row->find("txt_prot_extra")), "EXTRA\n20%");
  // The rebuy ends after five seconds while the popup is open; the row must follow by itself, down
  // to 1,200,000 * 1.04 = 1,248,000.
  game.run(7);
  EXPECT_EQ(text(row->find("txt_get_coin")), "1,248,000") << "the hours with more coins are over";
}

TEST_F(WaysOnTest, ANoticeComesFirst) {
  // The argument asks for the notice. The buttons appear between 2.4 and 2.9 seconds; the back key
  // closes the popup without that wait.
  show("AllinBonus", {true});
  game.run(2.4f);
  EXPECT_FALSE(part("btn_Buy")->activeInScene());
  game.run(0.5f);
  EXPECT_TRUE(part("btn_Buy")->activeInScene());
  ProcPopup::ClosePopup();

  show("AllinBonus", {true});
  back();
  game.run(0.1f);
  EXPECT_EQ(popup(), "") << "who knows it needn't wait";
}

// A way on closes this popup and queues the next by name. Without a machine, lowering the bet has
// nothing to change and only closes.
TEST_F(WaysOnTest, EachWayLeadsOn) {
  ProcAds::Setting(R"([["VIDEO","v0","v1","v2","seen"]])");
  game.answer("bonus.php", {R"({"EC":0,"CH":51000,"BC":1000,"BT":0})"});
  const struct {
    const char* button;
    std::vector<std::string> next;
  } cases[] = {
      {"btn_SpinBonus", {"Spin"}},       {"btn_DailyBonus", {"DailyStamp_NEW2"}},
      {"btn_TimeBonus", {"Time_Bonus"}}, {"btn_LowerBet", {}},
      {"btn_Store", {"NewStore"}},       {"btn_Close", {}},
  };
  for (const auto& [button, next] : cases) {
    show("AllinBonus");
    press(button);
    // Stops at the frame in which the popup is gone, before the queue has opened the next one;
    // later the queue would no longer show what was asked for.
    for (int i = 0; i < 100 && popup() == "AllinBonus"; ++i) game.frame(0.01f);
    EXPECT_EQ(popup(), "") << button;
    EXPECT_EQ(queue(), next) << button;
    ProcPopup::ClearPopup();
  }

  // Without a video left the button does nothing and the popup stays. The same open popup must
  // then notice that there is one again.
  myInfo().SetRewardAds(0, 0);
  show("AllinBonus");
  press("btn_FreeCoins");
  game.run(1);
  EXPECT_EQ(popup(), "AllinBonus") << "there is none";
  myInfo().SetRewardAds(1, 0);
  game.run(1);
  press("btn_FreeCoins");
  game.run(1);
  EXPECT_TRUE(*info_game::is_show_ad);
}

// A bet that the balance covers stays: it is never raised.
TEST_F(WaysOnTest, TheBetIsLoweredToWhatHeCanPay) {
  sitDown();
  // Each bet is open from level 1, so the balance alone decides.
  myInfo().Level = 1;
  slotInfo().betList = {100, 1000, 5000, 10'000};
  slotInfo().betLevelLimit = {1, 1, 1, 1};
  // The cost is the bet times ten lines, or times the hands at a table. From index 3, 50,000 pays
  // for 5,000 * 10 but one coin less only for 1,000 * 10. With 50 hands it pays for 1,000 * 50,
  // index 1. If even the lowest is too dear, index 0 is taken.
  const struct {
    std::uint64_t balance;
    int bet, lowered, hands = 0;  // at a table
  } cases[] = {{50'000, 3, 2}, {49'999, 3, 1}, {10, 3, 0}, {50'000, 1, 1}, {50'000, 3, 1, 50}};
  for (const auto& [balance, bet, lowered, hands] : cases) {
    slotInfo().IsTableGame = hands > 0;
    slotInfo().Hands = hands;
    myInfo().Chip(balance);
    slotInfo().SetBetIndex(bet);
    show("AllinBonus");
    press("btn_LowerBet");
    EXPECT_EQ(slotInfo().BetIndex, lowered) << balance;
    ProcPopup::ClearPopup();
  }
  // The last row left the bet at index 1. Ten coins would lower it to 0, but bonus games remain,
  // so it has to stay.
  slotInfo().IsTableGame = false;
  myInfo().Chip(10);
  slotInfo().IsRemainBonusGames(true);
  show("AllinBonus");
  press("btn_LowerBet");
  EXPECT_EQ(slotInfo().BetIndex, 1) << "a board that has been won is paid by its bet";
}

TEST_F(WaysOnTest, ItTurnsWithAMachineThatIsHeldSideways) {
  // Set before the popup is shown, since the popup takes its angle from the machine. Three seconds
  // are enough for the notice to pass.
  sitDown()->IsWideSlot = true;
  show("AllinBonus", {true});
  game.run(3);
  EXPECT_EQ(ProcPopup::go_current->angle(), 270);
  EXPECT_LT(part("GetCoin/btn_FreeCoins")->position().x, part("item1")->position().x) << "side by side";
}

// The machine waits for the end, whatever comes: its continuation runs once.
TEST_F(WaysOnTest, AfterASharedWinTheMachineGoesOn) {
  // Its type equals the booster of the second row below; an offer to multiply needs both.
  shopInfo().GetExShopItemList().push_back(std::make_shared<Item>(Item{.Type = 1}));  // multiplies a win
  const struct {
    const char* because;
    int booster;
    bool freebie;
    std::vector<std::string> next;
    // 0 where the wheel is queued: the continuation is then still to be run by the wheel, and
    // running it here as well would let the machine go on twice.
    int goesOn;
  } cases[] = {
      {"nothing to offer", 0, false, {}, 1},
      {"it can be multiplied", 1, false, {"WinBooster_Slot"}, 0},
      {"a freebie was shared before", 1, true, {}, 1},
  };
  for (const auto& [because, booster, freebie, next, goesOn] : cases) {
    int told = 0;
    gui().ActionWinPopupClose = [&] { ++told; };
    gui().win_type = WinType::BigWin;
    SpinInfo::WinBoosterType = booster;
    info_game::is_freebies = freebie;
    info_game::is_sharing = true;
    show("Share_bonus", {RunPath::Popup, std::uint64_t{5000}});
    EXPECT_EQ(text(gui().customPopup->find("Coins")), "5,000");
    // Holds the queue back, so that the name put into it can be read before the popup opens.
    info_game::is_show_ad = true;  // the queue waits
    game.run(1);
    // A second after opening the machine must still be waiting.
    EXPECT_EQ(told, 0);
    while (told == 0 && queue().empty()) game.frame(0.01f);
    EXPECT_EQ(queue(), next) << because;
    EXPECT_EQ(told, goesOn) << because;
    EXPECT_FALSE(*info_game::is_sharing);
    // Both marks are cleared whatever follows, so the next win starts without them.
    EXPECT_FALSE(*info_game::is_freebies);
    ProcPopup::lst->clear();
    game.run(1);
    EXPECT_FALSE(gui().customPopup) << because;
  }
}

}  // namespace
}  // namespace tessarine
