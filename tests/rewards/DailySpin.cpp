// The daily wheel, and the one whose turns are sold.
#include "rewards/popups/DailySpin.h"

#include <fmt/format.h>

#include "engine/Storage.h"

#include "foundation/Balance.h"
#include "foundation/Config.h"
#include "foundation/ProcInterrupt.h"
#include "foundation/SoundManager.h"
#include "rewards/ProcAds.h"
#include "shell/Lobby.h"
#include "store/ShopInfo.h"
#include "store/info_vip.h"

namespace tessarine {
namespace {

// Drives the spin popup through its buttons, with scripted answers from bonus.php and
// purchase.php, and reads the result back from the popup's object tree. The constructor enters the
// lobby and fills the prize lists and the shop; open() then picks the face by the time the daily
// turn is due. The daily face asks for its turn by itself, the other one when BTN_Spin is pressed,
// so grants() has to come before either. Time then moves with game.run(), and its lengths decide
// whether a check sees the wheel before the answer, in motion or at rest.
class DailySpinTest : public LobbyTest {
 protected:
  DailySpinTest() {
    enter();
    myInfo().SpinValue = {5'000, 10'000, 15'000, 20'000, 25'000, 30'000, 40'000, 50'000};
    myInfo().SpecialSpinValue.assign(15, 100'000);
    // The one prize that differs from the other fourteen, so "300k" under the pointer shows that
    // the wheel stopped for the BC of the answer.
    myInfo().SpecialSpinValue[4] = 300'000;
    Config::a().urlType = UrlType::LOCAL_QA_DEV;  // buys without a billing service
    sells(3);
  }
  static void sells(int products) {
    // Emptied first, so that a test can ask for fewer products than the three of the constructor.
    shopInfo().GetExShopItemList().clear();
    for (int i = 0; i < products; ++i) {
      // Product 1, for example, is "1_spinagain" with 1,000,000 coins and 2 * 1 + 1 = 3 turns.
      const Item item{
          .ProductID = fmt::format("{}_spinagain", i), .RealChip = 1'000'000u * i, .AddDayCount = 2 * i + 1};
      shopInfo().GetExShopItemList().push_back(std::make_shared<Item>(item));
    }
  }
  void open(bool isDue) {
    // A due time of now gives the daily wheel; one 100,000 seconds ahead gives the wheel of the
    // bought turns.
    myInfo().DailySpinTime = Util::GetUnixEpochTime() + (isDue ? 0 : 100'000);
    show("Spin");
  }
  // The answer is a list of members without braces, since it is spliced in behind "EC". An answer
  // left from an earlier call is dropped first, so the next request gets this one, after the given
  // seconds.
  void grants(const std::string& answer, float seconds = 0) {
    game.forget("bonus.php");
    game.answer("bonus.php", {R"({"EC":0,)" + answer + "}", seconds});
  }
  // Needs an open popup, as the path starts at its root object.
  static engine::Ref<engine::Object> part(const std::string& path) {
    return gui().customPopup->object().find(path);
  }
  static std::string result(const char* name) {
    return text(part(std::string("DailySpin/Daily_Spin_Result/Text/") + name));
  }
  static std::string turns() {
    return text(part("SpecilSpin/Daily_Spin_Wheel/BTN_Spin/BTN_Spin/Text_Spin_Number"));
  }
  // The slice under the pointer.
  static std::string read(const char* face) {
    const auto wheel = part(std::string(face) + "/Daily_Spin_Wheel/Wheel/Spin_Wheel");
    for (const auto& slice : wheel->children()) {
      // A slice is under the pointer when its own angle and the wheel's add up to a whole turn:
      // 315 + 45 = 360 leaves 0. std::remainder() also gives -0.05 for 359.95, so a rounding error
      // on either side passes.
      if (std::abs(std::remainder(wheel->angle() + slice->angle(), 360.0f)) < 0.1f) return text(slice.get());
    }
    return "between two";
  }
  static bool sounds() {
    const auto& manager = SoundManager::Instance();
    return manager.IsFxSoundPlay("se_spin") || manager.IsFxSoundPlay("se_chipcount");
  }
};

// The parts add up to 50,000 + 10,000 + 5,000 + 2,500 = 67,500, and CH is the 50,000 the player
// has plus that sum.
constexpr const char* ofTheDay = R"("BK":1,"CH":117500,"BC":50000,"LC":10000,"FR":5000,"VP":2500,"BD":86400)";

TEST_F(DailySpinTest, TheDaysTurnIsShownTakenOnceAndLeadsToTheOtherWheel) {
  // Held back for three seconds, so the check after two sees a wheel without an answer.
  grants(ofTheDay, 3);
  open(true);
  game.run(2);
  EXPECT_EQ(read("DailySpin"), "5k") << "nobody has answered";
  EXPECT_FALSE(sounds());
  game.run(8);
  EXPECT_EQ(read("DailySpin"), "50k");
  EXPECT_EQ(result("TotalWon") + " = " + result("SpinWon") + " + " + result("Return") + " + " +
                result("Friend") + " + " + result("vipbonus"),
            "67,500 = 50,000 + 10,000 + 5,000 + 2,500");
  // Ten seconds have run and the answer took three of them, so seven are gone from its BD of
  // 86,400.
  EXPECT_EQ(myInfo().IsDailySpinTime(), 86'400 - 7);
  // The prize has been shown, but it joins the chips only when it is collected; the second press
  // must not add it again.
  EXPECT_EQ(myInfo().Chip(), 50'000);
  press("Btn_Collect_Left");
  press("Btn_Collect_Left");
  EXPECT_EQ(myInfo().Chip(), 117'500);
  game.run(4);
  EXPECT_TRUE(seen(**info_obj::pn_popup, "btn_1spin"));
  // Not "between two": a slice does lie under the pointer, but it carries no text.
  EXPECT_EQ(read("SpecilSpin"), "") << "drawn on the wheel";

  back();
  game.run(1);
  EXPECT_FALSE(gui().customPopup);
  game.expectLog("Popup Insert - New_Bonus_coin");
  EXPECT_TRUE(info_obj::pn_popup->get<engine::Canvas>());
}

// Closed or driven away at any moment.
TEST_F(DailySpinTest, WhoeverLeavesHasTheCoinsAndSilence) {
  // With the 0.375 added, the popup is left 0.375, 0.875, 1.875 and 7.375 seconds after opening.
  // The answer has no delay, so the prize is due in each case.
  for (const float seconds : {0.0f, 0.5f, 1.5f, 7.0f}) {
    for (const bool isDrivenAway : {false, true}) {
      myInfo().Chip(50'000);
      grants(ofTheDay);
      open(true);
      game.run(0.375f + seconds);
      if (isDrivenAway) {
        // Any entry in the queue drives the wheel away, even one whose name no popup has.
        ProcPopup::Insert("no such popup");
      } else {
        press("btn_Leave");
      }
      game.run(2);
      EXPECT_FALSE(gui().customPopup);
      EXPECT_EQ(myInfo().Chip(), 117'500) << seconds << isDrivenAway;
      EXPECT_EQ(Balance::owed(), 0);
      EXPECT_FALSE(sounds()) << seconds << isDrivenAway;
    }
  }
}

TEST_F(DailySpinTest, AVideoDoublesThePrizeAndTheButtonWaitsForIt) {
  ProcAds::Setting(R"([["VIDEO","v0","v1","v2","v3","v4","v5","seen"]])");
  myInfo().SetRewardAds(10, 0);
  for (const bool isClosed : {false, true}) {
    myInfo().Chip(50'000);
    grants(ofTheDay);
    open(true);
    game.run(7);
    // Exchanged only after the daily turn has had its answer. The second one brings another
    // 67,500: 50,000 + 2 * 67,500 = 185,000.
    game.forget("bonus.php");
    game.answer("bonus.php", {R"({"EC":0,"BK":12,"CH":185000,"BC":67500})", 1});
    press("Btn_Play_Right");
    game.run(5.5f);
    EXPECT_FALSE(info_game::is_show_ad);
    if (isClosed) {
      press("btn_Leave");
    } else {
      press("Btn_Collect");
      // The press is ignored while the doubled sum is still being shown; leaving by btn_Leave at
      // the same moment pays it in full.
      EXPECT_EQ(myInfo().Chip(), 50'000) << "too early";
      game.run(3);
      EXPECT_EQ(result("TotalWon"), "135,000");
      press("Btn_Collect");
    }
    game.run(2);
    EXPECT_EQ(myInfo().Chip(), 185'000);
    // Collecting can lead on to the other wheel, so the round closes the popup itself.
    gui().CloseCustomPopup();
    game.run(1);
  }
}

TEST_F(DailySpinTest, BoughtTurnsAreCountedAndThenSoldAgain) {
  myInfo().PurchaseDailySpinCount = 2;
  open(false);
  game.run(1);
  EXPECT_EQ(turns(), "2");
  for (const int left : {1, 0}) {
    grants(fmt::format(R"("BK":3,"CH":{},"BC":300000,"BP":{})", myInfo().Chip() + 300'000, left));
    // CH is worked out from the chips at this moment, so the last prize must be collected by now:
    // 350,000 in the first round, 650,000 in the second. BP is the number of turns left.
    press("BTN_Spin");
    // The number falls with the press, before any time has run for the answer.
    EXPECT_EQ(turns(), std::to_string(left)) << "at once";
    press("BTN_Spin");
    game.run(7);
    EXPECT_EQ(read("SpecilSpin"), "300k");
    EXPECT_EQ(game.countRequests("bonus.php"), 2 - left) << "one press, one turn";
    // The entry stays in the settings from the turn until its prize is collected.
    EXPECT_TRUE(engine::Settings::has(ProcInterrupt::nameInterrupt));
    press("Btn_Collect");
    EXPECT_FALSE(engine::Settings::has(ProcInterrupt::nameInterrupt));
    game.run(2);
  }
  EXPECT_EQ(myInfo().Chip(), 650'000);
  EXPECT_FALSE(myInfo().IsPurchaseDailySpin);
  EXPECT_FALSE(seen(**info_obj::pn_popup, "Text_Spin_Number"));
  EXPECT_EQ(part("SpecilSpin/Daily_Spin_Wheel/Scpcial_coin")->position().y, 0);
}

TEST_F(DailySpinTest, NoTurnBeginsWhileTheWheelGoes) {
  myInfo().PurchaseDailySpinCount = 1;
  open(false);
  game.run(1);
  // The wheel "goes" in the sense of leaving: once btn_X is pressed, BTN_Spin must not use up the
  // bought turn.
  press("btn_X");
  press("BTN_Spin");
  game.run(2);
  EXPECT_EQ(game.countRequests("bonus.php"), 0);
}

TEST_F(DailySpinTest, APurchaseBringsTurnsAndCoins) {
  *info_vip::info = {{.prot_coin_bonus = 5}};
  // The 30 and the 5 percent are added, not multiplied: 1,000,000 * 1.35 = 1,350,000, where 1.3 *
  // 1.05 would give 1,365,000.
  myInfo().rebuy_prot = 30;
  myInfo().rebuy_time = Util::GetUnixEpochTime() + 100;
  sells(2);
  open(false);
  game.run(3);
  EXPECT_FALSE(seen(**info_obj::pn_popup, "btn_5spin"));
  EXPECT_EQ(text(part("SpecilSpin/Daily_Spin_Wheel/Scpcial_coin/btn_2spin/txt_get_coins")),
            "1,350,000 + 3 Spin");

  // Takes two seconds, so the presses below fall into the running purchase: neither a second one
  // nor closing may get through.
  game.answer("purchase.php",
              {R"({"EC":0,"CH":1400000,"PI":["1_spinagain"],"PCL":[1350000],"PC":1350000,"BP":3})", 2});
  press("btn_2spin");
  game.run(1);
  press("btn_1spin");
  press("btn_X");
  EXPECT_TRUE(gui().customPopup) << "it waits for what is being bought";
  game.run(4);
  EXPECT_EQ(game.countRequests("purchase.php"), 1);
  EXPECT_EQ(myInfo().Chip(), 1'400'000);
  EXPECT_EQ(turns(), "3");
  EXPECT_FALSE(seen(**info_obj::pn_popup, "btn_1spin"));
}

// What the server's lists may be like, and what the slices say then.
TEST_F(DailySpinTest, EveryWheelHasItsPrizes) {
  // Prizes repeat around the wheel in whole thousands, rounded down, and the daily one uses the
  // first eight at most. Without a special list the other wheel takes the daily prizes times
  // DailySpinMultiple: 2,500 * 5 = 12,500 shows as 12, 999 * 5 = 4,995 as 4. Its first two slices
  // and its last carry no text.
  const struct {
    std::vector<int> daily;
    std::vector<std::uint64_t> special;
    const char *first, *second;
  } cases[] = {
      {{0, 1'000, 2'500, 3'000, 4'000, 5'000, 6'000, 7'000, 8'000},
       {},
       "0 1 2 3 4 5 6 7 0 1 2 3 4 5 6 ",
       "- - 12 15 20 25 30 35 0 5 12 15 20 25 - "},
      {std::vector(15, 1'000),
       {24'000'000, 7'000},
       "1 1 1 1 1 1 1 1 1 1 1 1 1 1 1 ",
       "- - 24000 7 24000 7 24000 7 24000 7 24000 7 24000 7 - "},
      {{999, 2'000}, {}, "0 2 0 2 0 2 0 2 0 2 0 2 0 2 0 ", "- - 4 10 4 10 4 10 4 10 4 10 4 10 - "},
      {{}, {}, "- ", "- "},
  };
  const auto slices = [](const char* face) {
    std::string all;
    for (const auto& slice : part(std::string(face) + "/Daily_Spin_Wheel/Wheel/Spin_Wheel")->children()) {
      const std::string shown = text(slice.get());
      // Cuts the unit letter, "12k" to "12", and marks a slice without text by "-".
      all += (shown.empty() ? "-" : shown.substr(0, shown.size() - 1)) + " ";
    }
    return all;
  };
  myInfo().DailySpinMultiple = 5;
  for (const auto& [daily, special, first, second] : cases) {
    myInfo().SpinValue = daily;
    myInfo().SpecialSpinValue = special;
    open(true);
    EXPECT_EQ(slices("DailySpin"), first);
    open(false);
    EXPECT_EQ(slices("SpecilSpin"), second);
  }
}

// One that was paid for, and not answered before the game ended.
TEST_F(DailySpinTest, APendingTurnComesBeforeTheDays) {
  myInfo().IsPurchaseDailySpin = true;
  grants(R"("BK":3,"CH":350000,"BC":300000,"BP":1,"BD":0)");
  open(true);
  game.run(7);
  // The request must ask for kind 3, as bought turns do, although the daily turn is due too.
  game.expectLog(R"("BK":3})");
  EXPECT_EQ(read("DailySpin"), "300k") << "a prize of the other wheel";
  EXPECT_FALSE(myInfo().IsPurchaseDailySpin);
  EXPECT_EQ(myInfo().PurchaseDailySpinCount, 1);
}

}  // namespace
}  // namespace tessarine
