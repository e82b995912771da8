/*
 * Plays a client against a running server: asks for bonuses, links, notices, spins and purchases,
 * and compares the answers with the balance the server keeps. Beside the client's scripts it uses
 * a control channel that sets fields of the account, moves the clock and decides what a spin
 * shows. The fixture signs in before each test, and the requests within a test build on each
 * other, so their order is part of the test.
 */
#include <ctime>
#include <fstream>
#include <gtest/gtest.h>
#include <map>

#include "ServerProgram.h"
#include "server/RunningServer.h"

namespace {

using Json = RunningServer::Json;

// The daily bonuses are due again after 20 hours, not after 24.
constexpr int day = 24 * 3600, dailyPause = 20 * 3600;

class Bonuses : public testing::Test {
 protected:
  Bonuses() {
    // Set before signing in, so that the account begins at this time.
    server.time = std::time(nullptr);  // bonuses grow by the second
    server.signIn();
  }
  // Writes the given fields and returns the account; with nothing to set it only reads.
  Json account(const Json& set = Json::object()) { return server.control({{"do", "account"}, {"set", set}}); }
  // The kind chooses the bonus, the multiple matters for the banner. A refusal comes back as a
  // negative EC.
  Json ask(int kind, int multiple = 1) {
    return server.send("bonus.php", {{"BK", kind}, {"VI", "{}"}, {"SI", 0}, {"BM", multiple}});
  }
  // The clock takes the whole offset from the start, not a step, so the steps are summed up in
  // `passed`. Negative seconds turn it back.
  void pass(int seconds) { server.control({{"do", "clock"}, {"value", passed += seconds}}); }
  Json buy(const char* product) { return server.send("purchase.php", {{"RC", product}, {"II", 0}}); }

  RunningServer server;
  int passed = 0;
};

// A row starts from the account the one before it left, so "its video" belongs to the wheel above
// it. That video repeats the whole sum: 100,000 + 10,000 + 3,000 + 30,000 = 143,000.
TEST_F(Bonuses, GrantWhatTheyTell) {
  const struct {
    const char* name;
    // Times in quotes with a sign count from now: "-3600" is an hour ago, which makes half of the
    // time bonus; after a week it is still no more than 100,000.
    Json before;
    // A multiple the banner doesn't have is lowered to one it has: 6 pays as 5, a million as 10,
    // and -3 as 1.
    int kind, multiple;
    Json tells;
  } cases[] = {
      {"first wheel",
       {{"nextPrize", 50000}},
       1,
       1,
       {{"BC", 50000}, {"LC", 0}, {"FR", 0}, {"BD", dailyPause}}},
      {"again today", {}, 1, 1, {{"EC", -100}}},
      {"its video", {}, 12, 1, {{"BC", 50000}}},
      {"its video again", {}, 12, 1, {{"BC", 0}}},
      {"wheel of a friend who was here yesterday",
       {{"nextPrize", 100000}, {"wheelAt", "-100000"}, {"friends", 3}, {"vipLevel", 3}},
       1,
       1,
       {{"BC", 100000}, {"LC", 10000}, {"FR", 3000}, {"VP", 30000}}},
      {"its video", {}, 12, 1, {{"BC", 143000}}},
      {"wheel without a prize, a missed day later",
       {{"nextPrize", 0}, {"wheelAt", "-100800"}, {"friends", 0}},
       1,
       1,
       {{"BC", 0}, {"LC", 0}, {"VP", 0}}},
      {"no bought turn", {}, 3, 1, {{"EC", -100}}},
      {"bought turn", {{"nextPrize", 24000000}, {"boughtSpins", 2}}, 3, 1, {{"BC", 24000000}, {"BP", 1}}},
      {"its video", {}, 12, 1, {{"BC", 24000000}}},
      {"first stamp", {{"vipLevel", 0}}, 5, 1, {{"BC", 10000}, {"DX", 1}, {"DT", dailyPause}}},
      {"seventh stamp", {{"stamps", 6}, {"stampAt", 0}}, 5, 1, {{"BC", 100000}, {"DX", 7}}},
      {"ninth stamp", {{"stamps", 8}, {"stampAt", 0}}, 5, 1, {{"BC", 100000}, {"DX", 9}}},
      {"last starter day", {{"starter", 3}}, 6, 1, {{"BC", 200000}, {"SX", 4}, {"ST", dailyPause}}},
      {"no fourth", {{"starterAt", 0}}, 6, 1, {{"EC", -100}}},
      {"hourly coin", {}, 7, 1, {{"BC", 10000}, {"SH", 3600}}},
      {"half the time bonus", {{"timeBonusFrom", "-3600"}}, 2, 1, {{"BC", 50000}}},
      {"time bonus after a week", {{"timeBonusFrom", "-600000"}}, 2, 1, {{"BC", 100000}}},
      {"store's gift", {}, 9, 1, {{"BC", 20000}, {"SH2", 5400}}},
      {"banner, tenfold", {{"videos", 0}, {"videosAt", "+500"}}, 11, 10, {{"BC", 200000}, {"BM", 10}}},
      {"banner, sixfold", {}, 11, 6, {{"BC", 100000}, {"BM", 5}}},
      {"banner, a million", {}, 11, 1000000, {{"BM", 10}}},
      {"banner, less than nothing", {}, 11, -3, {{"BC", 20000}, {"BM", 1}}},
      {"no booster", {}, 8, 1, {{"EC", -100}}},
      {"unknown", {}, 13, 1, {{"EC", -100}}},
  };
  for (const auto& [name, before, kind, multiple, tells] : cases) {
    // Rows with {} hold a null value here, which is replaced by an empty object so that nothing is
    // set.
    const std::int64_t balance = account(before.is_null() ? Json::object() : before)["balance"];
    const Json answer = ask(kind, multiple);
    // Only the keys named in the row are compared; the sums below cover the coins of the others.
    for (const auto& [key, value] : tells.items()) EXPECT_EQ(answer[key], value) << name << " " << key;
    std::int64_t all = balance;
    // Parts that the answer doesn't mention count as 0. After a refusal the sum is therefore the
    // old balance, which proves that nothing was paid.
    for (const char* key : {"BC", "LC", "FR", "VP"}) all += answer.value(key, std::int64_t{0});
    EXPECT_EQ(account()["balance"], all) << name;
    if (answer["EC"] == 0) EXPECT_EQ(answer["CH"], all) << name;
  }
}

// Wheel, stamp, starter coins, hourly coin, store's gift and video, each with where signing in tells its
// time.
TEST_F(Bonuses, WhatWasTakenWhileTheClockWasAheadIsDueAfterOnePause) {
  // For each kind, the key under which signing in tells the wait, and the longest that wait may
  // be.
  const std::map<int, std::pair<const char*, int>> bonuses = {
      {1, {"BD", dailyPause}}, {5, {"DT", dailyPause}}, {6, {"ST", dailyPause}},
      {7, {"SH", 3600}},       {9, {"SH2", 5400}},      {10, {"VT", 60}}};
  // Everything is taken a thousand days ahead, then the clock goes back. Measured plainly, the
  // bonuses would be due in a thousand days; signing in must tell one ordinary pause instead. They
  // are refused until that has passed.
  pass(1000 * day);
  for (const auto& [kind, told] : bonuses) EXPECT_EQ(ask(kind)["EC"], 0) << kind;
  ask(2);
  pass(-1000 * day);
  for (const auto& [kind, told] : bonuses) EXPECT_EQ(ask(kind)["EC"], -100) << kind;
  // A thousand days in seconds; signing in cuts it to one day.
  account({{"rebuyUntil", "+86400000"}});
  const Json welcome = server.signIn();
  for (const auto& [kind, told] : bonuses) EXPECT_EQ(welcome[told.first], told.second) << kind;
  EXPECT_EQ(welcome["RBT"], day) << "the store's better hours end, too";
  pass(day);
  for (const auto& [kind, told] : bonuses) EXPECT_EQ(ask(kind)["EC"], 0) << kind;
  EXPECT_EQ(ask(2)["BC"], 100000) << "it has grown since";
}

// Notice 1 stays listed until it is answered, and the list with both can be asked for again
// unchanged. Once 2 is listed alone it rests, and comes back after exactly one day: not a second
// before.
TEST_F(Bonuses, ANoticeWithCoinsStaysAndAnotherRestsForADay) {
  const auto listed = [&] { return server.send("notice_list.php", {{"SI", 0}})["NS"]; };
  for (int i = 0; i < 2; ++i) EXPECT_EQ(listed(), Json({1, 2}));
  server.send("notice.php", {{"NS", 1}});
  EXPECT_EQ(listed(), Json({2}));
  EXPECT_EQ(listed(), Json::array());
  pass(day - 1);
  EXPECT_EQ(listed(), Json::array());
  pass(1);
  EXPECT_EQ(listed(), Json({2}));
}

TEST_F(Bonuses, FiveLinksADayEachOnce) {
  const auto follow = [&](const std::string& token) {
    // The link travels as JSON text inside the JSON request, hence the dump().
    return server.send("link_reward.php",
                       {{"LI", Json{{"Type", "mail"}, {"LinkToken", token}}.dump()}})["EC"];
  };
  for (const char* token : {"a", "b", "c", "d", "e"}) EXPECT_EQ(follow(token), 0) << token;
  // Over the daily limit, but not used up: the same link is accepted the next day. One already
  // paid is refused on any day, with another code.
  EXPECT_EQ(follow("f"), -410);
  pass(day);
  EXPECT_EQ(follow("f"), 0);
  EXPECT_EQ(follow("a"), -209);
}

TEST_F(Bonuses, TenVideosADayWithAMinuteBetween) {
  for (int left = 9; left >= 0; --left) {
    const Json answer = ask(10);
    EXPECT_EQ(answer["VN"], left);
    // The last of the ten is followed by a day's wait instead of a minute's, so the minute that
    // passes after it doesn't help.
    EXPECT_EQ(answer["VT"], left ? 60 : day);
    EXPECT_EQ(ask(10)["EC"], -100) << "too early";
    pass(60);
  }
  EXPECT_EQ(ask(10)["EC"], -100);
  EXPECT_EQ(server.signIn()["VN"], 0);
  pass(day);
  const Json welcome = server.signIn();
  EXPECT_EQ(welcome["VN"], 10);
  EXPECT_EQ(welcome["VT"], 0);
  EXPECT_EQ(ask(10)["VN"], 9);
}

TEST_F(Bonuses, ABoosterMultipliesTheWholeWinThatWasCelebrated) {
  const Json none = Json::array();
  // The results to replay in order: a spin, two free games, a spin. The wins are in multiples of
  // the bet: 401 * 100 = 40,100.
  const Json evening = {{"0", {{"DV", 2}, {"SB", none}, {"LC", none}}},
                        {"1", {{"FS", none}, {"win", 401}}},  // of free games
                        {"2", {{"FS", none}}},
                        {"3", {{"DV", 1333}, {"SB", none}, {"LC", none}, {"win", 1333}}}};  // a mega win
  server.control({{"do", "replay"}, {"machine", 2}, {"value", evening}});
  server.send("slot_select.php", {{"SI", 2}});
  account({{"nextBooster", 11}});
  const auto spin = [&] { return server.send("slot_spin.php", {{"SI", 2}, {"BT", 100}}); };
  EXPECT_EQ(spin()["WBIT"], 0);
  EXPECT_EQ(server.send("slot_free_spin.php", {{"SI", 2}})["WBIT"], 0) << "they go on";
  // The second sum is 1,333 * 100, doubled by the boosted spin. The account is prepared for it at
  // the end of the first round, which puts the replay at place 3.
  for (const int coins : {40100, 266600}) {  // of a boosted spin
    const Json won = coins == 40100 ? server.send("slot_free_spin.php", {{"SI", 2}}) : spin();
    EXPECT_EQ(won["WBIT"], 11) << "as ordered";
    const Json bought = buy("0499_booster");
    EXPECT_EQ(bought["WB"], 1);
    EXPECT_EQ(bought["WBC"], coins);
    EXPECT_EQ(bought["WBP"], bought["PC"]);
    // Buying something else must not use up the booster; signing in still names its product.
    EXPECT_EQ(buy("coin_0199")["WB"], 1) << "it still waits";
    EXPECT_EQ(server.signIn()["WBI"], "0499_booster");
    const std::int64_t before = account()["balance"];
    const Json turned = ask(8);
    EXPECT_EQ(turned["BC"], coins * turned["WBM"].get<double>());
    EXPECT_EQ(turned["CH"], before + turned["BC"].get<int>());
    // One purchase is one turn.
    EXPECT_EQ(ask(8)["EC"], -100);
    EXPECT_EQ(server.signIn()["WB"], 0);
    server.send("slot_select.php", {{"SI", 2}});
    account({{"play", {{"place", 3}}}, {"boosters", 1}, {"nextBooster", 11}});
  }
}

// Each of the nine spins is made a big win, so at most 9 / 3 = 3 offers may come. Where there is
// one, its type follows from the kind of win, for example 9 + 2 = 11.
TEST_F(Bonuses, EveryThirdBigWinMayBeMultiplied) {
  server.send("slot_select.php", {{"SI", 2}});
  int offers = 0;
  for (int wins = 1; wins <= 9; ++wins) {
    server.control({{"do", "next window"}, {"value", "big win"}});
    const Json answer = server.send("slot_spin.php", {{"SI", 2}, {"BT", 100}});
    const int offer = answer["WBIT"];
    if (offer) EXPECT_EQ(offer, 9 + answer["BWKD"].get<int>());
    offers += offer > 0;
  }
  EXPECT_GE(offers, 1);
  EXPECT_LE(offers, 3);
}

// Three days away are enough, two are not, and 150 bring no more than 3. Signing in starts the
// count again, so the row with 0 days gets nothing.
TEST_F(Bonuses, WhoWasAwayForDaysIsWelcomedOnce) {
  const struct {
    int days, told, coins;
  } cases[] = {{2, 0, 0}, {3, 3, 200000}, {0, 0, 0}, {150, 150, 200000}};
  for (const auto& [days, told, coins] : cases) {
    const std::int64_t before = account()["balance"];
    pass(days * day);
    const Json welcome = server.signIn();
    EXPECT_EQ(welcome["RBD"], told);
    EXPECT_EQ(welcome["RBC"], coins);
    EXPECT_EQ(welcome["CH"], before + coins);
  }
}

TEST_F(Bonuses, TheSpecialWheelHasItsOwnPrizes) {
  // Here BC is the list of prizes on the wheel, not a sum of coins as in the answers to bonus.php.
  const Json prizes = server.signIn()["BC"];
  ASSERT_EQ(prizes.size(), 15u);
  EXPECT_EQ(prizes[0], 24000000) << "as it is painted";
  account({{"boughtSpins", 200}});
  int large = 0;
  for (int i = 0; i < 200; ++i) {
    const Json coins = ask(3)["BC"];
    EXPECT_TRUE(std::count(prizes.begin(), prizes.end(), coins)) << coins;
    // The draws are random, so the test only sets a limit: fewer than 30 of 200 turns may bring
    // more than a million.
    large += coins > 1000000;
  }
  EXPECT_LT(large, 30);
}

// Whatever was paid last, the three offers are products, and the one of that price is among them.
TEST_F(Bonuses, OffersForWhoeverRunsShortAreOnSale) {
  std::ifstream file(SOURCE_FOLDER "/content/Json/AllinShop_List.json");
  const Json table = Json::parse(file), prices = server.signIn()["APE"];
  // The table has one row more than there are prices.
  ASSERT_EQ(table.size(), prices.size() + 1);
  for (const auto& [number, row] : table.items()) {
    const std::vector<Json> offers{row["L1"], row["L2"], row["L3"]};
    for (const Json& offer : offers) EXPECT_TRUE(std::count(prices.begin(), prices.end(), offer)) << number;
    EXPECT_GT(offers[0], offers[1]);
    EXPECT_GT(offers[1], offers[2]);
    // C1 is the price to be marked; 0 stands for none and needs no match among the three.
    EXPECT_TRUE(row["C1"] == 0 || std::count(offers.begin(), offers.end(), row["C1"])) << number;
  }
}

}  // namespace
