/*
 * Covers the player's own data: the record kept on the device, the values taken from a sign-in,
 * level-up rewards, the time bonus and the boosters. The sign-in tests build a small answer and
 * pass it to MyInfo, whose figures are then read back. Several rules depend on flags in info_game
 * that outlast a call, since a pending level-up holds later ones back. Large and unsigned amounts
 * are used on purpose, so that an overflow or a difference below zero would show.
 */
#include "engine/Clock.h"
#include "engine/Storage.h"

#include "Game.h"
#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "foundation/Util.h"
#include "foundation/info_game.h"
#include "lobby/SocialNetwork.h"
#include "protocol/LoginMessages.h"
#include "store/info_vip.h"

namespace tessarine {
namespace {

WebLogin::Response signIn(std::uint64_t coins) {
  WebLogin::Response answer;
  answer.CH = coins;
  answer.XP = {10, 100};
  answer.VXP = {5, 50};
  return answer;
}

TEST(DeviceRecord, SurvivesARestartAndDamageMakesAFirstRun) {
  Game game;
  MyInfo info;
  EXPECT_TRUE(info.LocalDataLoad().IsTouch);
  EXPECT_TRUE(*info_game::is_first_play);
  EXPECT_EQ(info.localData.LocalChip, 100000u);
  // Above 2147483647, so the id would not survive a signed 32-bit step on its way to storage and
  // back.
  info.Id(4'000'000'000);
  info.CertKey("secret");
  info.localData.IsMusic = false;
  info.LocalDataSave();
  // A fresh MyInfo has nothing in memory, so the value must come from the stored record.
  EXPECT_EQ(MyInfo().LocalDataLoad().Id, 4'000'000'000);
  EXPECT_FALSE(MyInfo().LocalDataLoad().IsMusic);
  EXPECT_EQ(engine::Settings::text(LocalData::key).find("secret"), std::string::npos);
  game.expectNoLog("secret");

  // Text where a number belongs spoils the whole record: it is deleted and the load gives
  // defaults, here an id of 0.
  engine::Protected::set(LocalData::key, R"({"Id":"x"})");
  EXPECT_EQ(MyInfo().LocalDataLoad().Id, 0u);
  game.expectLog("Unable to deserialize data for key, deleting: com.vorn.slot.myinfo");
  // Fields absent from a readable record take their defaults while the others are kept.
  engine::Protected::set(LocalData::key, R"({"Id":7,"IsSFX":false})");
  EXPECT_EQ(MyInfo().LocalDataLoad().Id, 7u);
  EXPECT_TRUE(MyInfo().LocalDataLoad().IsTouch) << "records from before there was such a switch";
}

TEST(SignIn, ForgetsLevelUpsThatAreInTheNewBalanceAlready) {
  Game game;
  info_game::lv_up_now = info_game::vip_lv_up_now = true;
  info_game::lv_up_get_coin = 500u;
  auto answer = signIn(1000);
  answer.VLV = 2;
  answer.FB = "x12345";
  // Seconds until the daily spin; it opens once the clock has run through them.
  answer.BD = 60;
  myInfo().FacebookId = "before";
  myInfo().Set(answer);
  myInfo().Set2(answer);
  EXPECT_EQ(myInfo().Chip(), 1000u);
  EXPECT_FALSE(*info_game::lv_up_now);
  EXPECT_EQ(myInfo().vip_lv, 2);
  EXPECT_EQ(myInfo().FacebookId, "before") << "nobody is signed in with the social network";
  EXPECT_EQ(myInfo().IsDailySpinTime(), 60);
  game.run(60);
  EXPECT_TRUE(myInfo().IsDailySpin());
}

TEST(SignIn, TakesTheSocialIdWithoutItsFirstCharacterAndNoneForNone) {
  Game game;
  SocialNetwork::use()->signedIn = true;
  auto answer = signIn(1000);
  answer.FB = "x12345";
  myInfo().Set(answer);
  EXPECT_EQ(myInfo().FacebookId, "12345");
  // An empty id doesn't wipe the one taken before.
  answer.FB = "";
  myInfo().Set(answer);
  EXPECT_EQ(myInfo().FacebookId, "12345");
}

TEST(SignIn, NeverTakesMoreOffThanThereIs) {
  Game game;
  // 700 coins are held back from the balance: 1000 shows as 300. With 500 the result stops at 0,
  // where unsigned arithmetic would wrap to a huge sum.
  DataManager::Instance().SetKeyData("WBC", std::uint64_t{700});
  DataManager::Instance().SetKeyData("BWC", std::uint64_t{30});
  myInfo().Set(signIn(1000));
  EXPECT_EQ(myInfo().Chip(), 300u);
  EXPECT_EQ(myInfo().WinBoosterChip, 30u);
  myInfo().Set(signIn(500));
  EXPECT_EQ(myInfo().Chip(), 0u);
}

TEST(LevelUp, CountsVipPointsOverTheLevelsBetween) {
  Game game;
  // The second figure is the points a level takes, which the sums below add up.
  info_vip::info = std::vector<data_info_vip>{{0, 10}, {1, 20}, {2, 100}, {3, 200}, {4, 400}};
  const auto gained = [](int fromLevel, std::uint64_t from, int toLevel, std::uint64_t to) {
    // Cleared because a level-up still pending would keep its old figures, as the last check
    // shows.
    info_game::lv_up_now = false;
    myInfo().SetVip(fromLevel, {from, 0}, nullptr);
    info_game::SetLevelUpBefore();
    myInfo().SetVip(toLevel, {to, 0}, nullptr);
    info_game::SetLevelUp(0);
    return *info_game::lv_up_get_vip_point;
  };
  // From 60 of 100 on level 2 there are 40 to go, level 3 adds its whole 200, and 7 are already
  // counted on level 4.
  EXPECT_EQ(gained(2, 60, 4, 7), 40u + 200 + 7);
  EXPECT_EQ(gained(2, 60, 2, 75), 15u);
  // Fewer points on the same level count as no gain instead of wrapping below zero.
  EXPECT_EQ(gained(2, 60, 2, 5), 0u);
  info_game::SetLevelUp(99);
  EXPECT_EQ(*info_game::lv_up_get_coin, 0u) << "the first one still waits";
}

TEST(Vip, ChangesWaitForAPendingLevelUpButPurchasesCountAtOnce) {
  Game game;
  const std::vector<std::uint64_t> coins{3, 4};
  myInfo().SetVip(1, {1, 10}, &coins);
  EXPECT_TRUE(*info_game::vip_lv_up_now);
  // The coins of the list are added up: 3 + 4.
  EXPECT_EQ(*info_game::vip_lv_up_get_coin, 7u);
  // Ignored as a whole, because the first level-up has not been shown yet.
  myInfo().SetVip(2, {2, 20}, &coins);
  EXPECT_EQ(myInfo().vip_lv, 1);
  // A number in place of the coin list marks a purchase, which passes the pending level-up without
  // clearing it. The typed zero can't be mistaken for a null list.
  myInfo().SetVip(3, {3, 30}, std::uint64_t{0});
  EXPECT_EQ(myInfo().vip_lv, 3);
  EXPECT_TRUE(*info_game::vip_lv_up_now);
}

TEST(TimeBonus, GrowsOverItsPeriodAndHoldsLargeSums) {
  Game game;
  // A bonus of 100 percent doubles the total, so the full sum is 4000000000, and half the period
  // gives half of it.
  info_vip::info = std::vector<data_info_vip>{{.lv = 0, .prot_time_bonus = 100}};
  MyInfo& info = myInfo();
  info.time_bonus_total_chip = 2'000'000'000;
  info.time_bonus_total_sec = 100;
  info.ResetTimeBonus(Util::GetUnixEpochTime());
  EXPECT_EQ(info.GetTimeBonus(), 0u);
  game.run(50);
  EXPECT_EQ(info.GetTimeBonus(), 2'000'000'000u);
  EXPECT_FALSE(info.IsCollectTimeBonus());
  game.run(60);  // more than it needs
  EXPECT_EQ(info.GetTimeBonus(), 4'000'000'000u);
  EXPECT_TRUE(info.IsCollectTimeBonus());
  // A start in the future gives 0, not a negative share.
  info.ResetTimeBonus(Util::GetUnixEpochTime() + 1000);
  EXPECT_EQ(info.GetTimeBonus(), 0u);
}

TEST(Booster2x, MarksTheLastBoostedSpinAndIsParkedAtThePokerTable) {
  Game game;
  MyInfo info;
  std::string used;
  // The spin that brings the count from 4 to 0 was itself boosted, so the first 0 still says yes
  // and the second says no.
  for (const int count : {5, 4, 0, 0}) {
    info.item_2xbooster_count(count);
    used += info.UseItemBooster() ? "yes " : "no ";
  }
  EXPECT_EQ(used, "yes yes yes no ");
  info.item_2xbooster_count(3);
  info.Block2xBoosterValue();
  EXPECT_FALSE(info.UseItemBooster());
  // While parked, a new count is stored aside and the visible one reads 0 until
  // Restore2xBoosterValue brings out the 8.
  info.item_2xbooster_count(8);
  EXPECT_EQ(info.item_2xbooster_count(), 0);
  info.Restore2xBoosterValue();
  EXPECT_EQ(info.item_2xbooster_count(), 8);
  info.Restore2xBoosterValue();
  EXPECT_EQ(info.item_2xbooster_count(), 8) << "nothing was parked";
  info.item_2xbooster_count(0);
  // Parking must hold even with nothing to park, or the five set next would be used at once.
  info.Block2xBoosterValue();
  info.item_2xbooster_count(5);
  EXPECT_FALSE(info.UseItemBooster()) << "bought at the table";
  info.Restore2xBoosterValue();
  EXPECT_EQ(info.item_2xbooster_count(), 5);
}

}  // namespace
}  // namespace tessarine
