// The wheel that multiplies a win: whatever becomes of it, the machine goes on once.
#include <fmt/format.h>

#include "engine/Storage.h"

#include "foundation/Balance.h"
#include "foundation/ProcInterrupt.h"
#include "rewards/AfterWin.h"
#include "rewards/ProcReward.h"
#include "shell/CustomPopup.h"
#include "shell/Lobby.h"
#include "slot/SpinInfo.h"
#include "slot/WinType.h"
#include "store/ShopInfo.h"

namespace tessarine {
namespace {

// The product's type and SpinInfo::WinBoosterType are both 11; that match makes an offer possible.
// The balance in the answers below starts from 50,000.
class WinBoosterTest : public LobbyTest {
 protected:
  WinBoosterTest() {
    enter();
    const auto product = std::make_shared<Item>();
    product->ProductID = "0499_booster";
    product->Type = 11;
    product->RealChip = 150'000;
    product->LocalPrice = 4.99f;
    shopInfo().GetExShopItemList() = {product};
    SpinInfo::WinBoosterType = 11;
  }
  // Both names, "WinBooster_Slot" in a machine and "WinBooster" in the lobby, open a copy of the
  // same prototype. It has to be in place before FrontPopup is called, and a second is given for
  // it to appear.
  void open(const char* name, const engine::Arguments& arguments = {}) {
    ProcPopup::obj_prefab = prototype("WinBooster")->copy(*info_obj::pn_popup);
    ProcPopup::FrontPopup(name, arguments);
    game.run(1);
  }
  // Counts how often the machine is told to go on; the tests want exactly one call.
  void offer() {
    gui().ActionWinPopupClose = [this] { ++goneOn; };
    open("WinBooster_Slot", {RunPath::InGame, std::uint64_t{2000}});
  }
  // The answer names the product that was bought. Any other than the one on offer leaves the wheel
  // unturned, so it can still be refused.
  void buy(const char* product) {
    game.answer("purchase.php", {fmt::format(R"({{"EC":0,"CH":50000,"WB":1,"PI":["{}"]}})", product)});
    press("btn_buy");
    game.run(2);
  }
  // The multiplier is text so that it goes into the JSON as written, "1.5" as well as "2". The
  // coins are given apart and have to fit the win of 2000: 1.5 makes 3000, and CH becomes 53,000.
  void turn(const char* multiplier, int coins) {
    game.answer(
        "bonus.php",
        {fmt::format(R"({{"EC":0,"CH":{},"WBM":{},"BC":{}}})", 50'000 + coins, multiplier, coins), 1});
    press("btn_spin");
  }
  static std::string label() { return text(gui().customPopup->object().findDeep("text_Coin")); }

  int goneOn = 0;
};

// Each row ends the wheel in another way, and the same must hold after all of them: one
// continuation, the full balance, nothing owed and no reward popup left.
TEST_F(WinBoosterTest, TheMachineGoesOnOnce) {
  struct Case {
    const char* name;
    std::function<void()> act;
    // An upper limit. An offer left alone gives up by itself within 21 seconds.
    int seconds;  // until it goes on
    std::uint64_t balance = 50'000;
  };
  const Case cases[] = {
      {"refused", [&] { press("btn_X"), press("btn_X"); }, 2},
      {"back key", [&] { back(), back(); }, 2},
      {"left alone", [] {}, 21},
      {"purchase without its product, then refused", [&] { buy("another"), press("btn_X"); }, 2},
      {"bought, turned and collected",
       [&] {
         // The second press on the wheel comes while it turns and must not start another turn.
         // Twelve seconds let it stop, and the doubled collecting must pay once: 50,000 + 3,000.
         buy("0499_booster");
         turn("1.5", 3000);
         press("btn_spin");
         game.run(12);
         press("btn_collect"), press("btn_collect");
       },
       4, 53'000},
      {"another popup, while it is offered", [] { ProcPopup::Insert("no such popup"); }, 1},
      {"another popup, before the answer",
       [&] {
         // The other popup comes while the wheel is still busy with its turn. The wheel gives way,
         // yet the 4,000 must arrive without being collected.
         buy("0499_booster");
         turn("2", 4000);
         ProcPopup::Insert("no such popup");
       },
       2, 54'000},
      {"another popup, while the coins wait",
       [&] {
         buy("0499_booster");
         turn("2", 4000);
         game.run(12);
         ProcPopup::Insert("no such popup");
       },
       1, 54'000},
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(one.name);
    goneOn = 0;
    myInfo().Chip(50'000);
    // Answers left over from the row before would otherwise reach this one.
    for (const char* script : {"purchase.php", "bonus.php"}) game.forget(script);
    offer();
    one.act();
    game.run(static_cast<float>(one.seconds));
    EXPECT_EQ(goneOn, 1);
    // Longer than an unanswered offer lasts, so a timer that wasn't stopped would show up as a
    // second call.
    game.run(25);
    EXPECT_EQ(goneOn, 1);
    EXPECT_EQ(myInfo().Chip(), one.balance);
    EXPECT_EQ(Balance::owed(), 0);
    EXPECT_FALSE(ProcReward::IsPopup());
  }
}

TEST_F(WinBoosterTest, TheMachineWaitsForARateUsOfferToo) {
  // With a review price and this kind of win another question follows the wheel. Closing the wheel
  // must not let the machine go on yet; answering the question does.
  myInfo().ReviewPrice = 500;
  gui().win_type = WinType::SuperBigWin;
  offer();
  press("btn_X");
  game.run(3);
  EXPECT_EQ(goneOn, 0);
  press("btn_nothanks");
  game.run(3);
  EXPECT_EQ(goneOn, 1);
}

// The kind of win decides first: a jackpot isn't offered even with the product on sale. An empty
// shop then rules out the big win that was accepted before.
TEST_F(WinBoosterTest, BigWinsAreOfferedAndOnlyWithAProduct) {
  EXPECT_TRUE(AfterWin::offerBooster(WinType::BigWin, 2000));
  EXPECT_TRUE(AfterWin::offerBooster(WinType::MegaBigWin, 2000));
  EXPECT_FALSE(AfterWin::offerBooster(WinType::Jackpot, 2000));
  shopInfo().GetExShopItemList().clear();
  EXPECT_FALSE(AfterWin::offerBooster(WinType::BigWin, 2000));
}

TEST_F(WinBoosterTest, ABoughtTurnWaitsInTheLobby) {
  const auto openHere = [&] { open("WinBooster"); };
  openHere();
  EXPECT_FALSE(gui().customPopup) << "there is none";

  myInfo().WinBoosterCount = 1;
  myInfo().WinBoosterChip = 2000;
  openHere();
  back();
  // Longer than the 21 seconds after which an unpaid offer is gone. Neither the back key nor
  // waiting may close a turn that was bought; only another popup takes its place, and the count
  // stays 1.
  game.run(25);
  ASSERT_TRUE(gui().customPopup) << "it is paid for";
  ProcPopup::Insert("no such popup");
  game.run(1);
  EXPECT_EQ(myInfo().WinBoosterCount, 1) << "and is offered again";

  openHere();
  // 2000 times 5 is 10,000. Until the coins are collected, an entry in the settings marks the
  // unfinished reward; it must be gone afterwards, or the reward would still count as interrupted.
  turn("5", 10'000);
  game.run(2);
  EXPECT_TRUE(engine::Settings::has(ProcInterrupt::nameInterrupt));
  game.run(10);
  EXPECT_EQ(label(), "10,000");
  press("btn_collect");
  game.run(4);
  EXPECT_EQ(myInfo().Chip(), 60'000);
  EXPECT_EQ(myInfo().WinBoosterCount, 0);
  EXPECT_FALSE(engine::Settings::has(ProcInterrupt::nameInterrupt));
  EXPECT_FALSE(ProcReward::IsPopup());
}

}  // namespace
}  // namespace tessarine
