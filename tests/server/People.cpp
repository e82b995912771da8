/*
 * Sets one signed-in player against a running server and checks what it tells him about people:
 * rankings, gifts between friends, his inbox, his own name and picture, and the profiles of the
 * house's players. The tests arrange state through server.control, such as account fields, the
 * clock or the next window, then send the game's own requests and compare the JSON answers.
 * Nothing waits for real time: what depends on hours or days is reached by shifting the server's
 * clock.
 */
#include <algorithm>
#include <gtest/gtest.h>

#include "server/RunningServer.h"

namespace {

using Json = RunningServer::Json;

// In seconds, the unit in which the server tells its time.
constexpr int day = 24 * 3600;
constexpr std::int64_t maya = 50001, jonas = 50002;

class People : public testing::Test {
 protected:
  // gtest builds the fixture anew for each test, so no account, clock or inbox carries over from
  // one to the next.
  People() { server.signIn(); }
  // Called without fields it only reads the account; with fields it answers with the account as it
  // stands after the change.
  Json account(const Json& set = Json::object()) { return server.control({{"do", "account"}, {"set", set}}); }
  // The friends matter to kind 1. The other kinds used below are 2 for the richest, 3 to 5 for
  // coins won today, yesterday and this week, 6 for the biggest win and 7 for jackpots.
  Json rank(int kind, const Json& friends = Json::array()) {
    return server.send("rank.php", {{"RK", kind}, {"FL", friends}});
  }
  // Noon of a day counted from a Monday.
  void goTo(int date) {
    // The clock's value is a shift from real time, not a date. Putting it back to 0 first makes
    // the ping tell the unshifted time, so that several calls do not add up and a test can also go
    // back to an earlier day.
    server.control({{"do", "clock"}, {"value", 0}});
    const auto now = server.send("ping.html")["T"].get<std::int64_t>();
    // Day 0 of the Unix time was a Thursday, so Mondays are the days 4, 11, 18 and so on. On day
    // 20000 this gives 2857 whole weeks, one more makes 20006, and 4 more the Monday 20010. The
    // result lies at least four days ahead of now.
    const std::int64_t monday = 4 * day + (now / day / 7 + 1) * 7 * day;
    server.control({{"do", "clock"}, {"value", monday + date * day + day / 2 - now}});
  }
  // Returns coins: DV times 100 is the figure that the rankings count.
  std::int64_t win() {
    server.send("slot_select.php", {{"SI", 2}});
    server.control({{"do", "next window"}, {"value", "win"}});
    return 100 * server.send("slot_spin.php", {{"SI", 2}, {"BT", 100}})["DV"].get<std::int64_t>();
  }
  // FC and CH run side by side, one entry for each row. Whoever is not listed counts as 0, which
  // is also right for a day on which he won nothing.
  static std::int64_t valueOf(const Json& ranking, const Json& friendCode) {
    const auto found = std::find(ranking["FC"].begin(), ranking["FC"].end(), friendCode);
    return found == ranking["FC"].end() ? 0
                                        : ranking["CH"][found - ranking["FC"].begin()].get<std::int64_t>();
  }

  RunningServer server;
};

// Place 0 means that he is not ranked. Among friends the empty and the unknown code are dropped,
// which leaves two people and himself, last with his 7 coins.
TEST_F(People, EveryRankingComparesItsOwnValue) {
  // 4000000000 does not fit into 32 bits, so a value narrowed on its way would show.
  account({{"balance", 7}, {"tallies", {{0, {{"largest", 4000000000}, {"jackpots", 1}}}}}});
  const struct {
    const char* name;
    int kind;
    Json friends;
    std::int64_t place, value;
    std::size_t rows;
  } cases[] = {{"friends", 1, {"100001", "", "100002", "none"}, 3, 7, 3},
               {"no friends", 1, Json::array(), 1, 7, 1},
               {"richest, below the last row", 2, {"100001"}, 73, 7, 50},
               {"won today", 3, Json::array(), 0, 0, 50},
               {"biggest win", 6, Json::array(), 1, 4000000000, 50}};
  for (const auto& [name, kind, friends, place, value, rows] : cases) {
    const Json ranking = rank(kind, friends);
    EXPECT_EQ(ranking["KD"], kind) << name;
    EXPECT_EQ(ranking["MK"], place) << name;
    EXPECT_EQ(ranking["MC"], value) << name;
    EXPECT_LE(ranking["RK"].size(), rows) << name;
    const std::vector<std::int64_t> values = ranking["CH"];
    // Sorted when read backwards means falling from the first row to the last; equal values may
    // stand side by side.
    EXPECT_TRUE(std::is_sorted(values.rbegin(), values.rend())) << name;
    EXPECT_GT(values.back(), 0) << name;
    // Places count from 1. Place 73 is told to him although the list ends after 50 rows, so there
    // is no row of his to look at.
    if (place && place <= 50) EXPECT_EQ(ranking["FC"][place - 1], 100000 + server.id) << name;
  }
  EXPECT_EQ(rank(7)["MC"], 1);
  EXPECT_EQ(rank(8)["EC"], -100);
}

// He wins once on Monday and twice on Tuesday, then looks on Wednesday: nothing today, Tuesday's
// coins for yesterday, and both days for the week.
TEST_F(People, CoinsWonCountByDay) {
  const std::int64_t own = 100000 + server.id;
  enum { today = 3, yesterday, week };
  goTo(0);
  const std::int64_t monday = win();
  goTo(1);
  const std::int64_t tuesday = win() + win();
  goTo(2);
  const Json midweek = rank(week);
  const Json star = midweek["FC"][0];
  EXPECT_EQ(rank(today)["MC"], 0);
  EXPECT_EQ(valueOf(rank(today), own), 0);
  EXPECT_EQ(rank(yesterday)["MC"], tuesday);
  EXPECT_EQ(midweek["MC"], monday + tuesday);

  std::int64_t sum = 0;
  // Goes back to Monday and adds up the days of the week's first. This relies on him being listed
  // on each day that he won, as valueOf gives 0 otherwise.
  for (int date = 0; date <= 2; ++date) {
    goTo(date);
    sum += valueOf(rank(today), star);
    EXPECT_NE(rank(today)["NK"], rank(yesterday)["NK"]) << "every day is another";
  }
  EXPECT_EQ(sum, valueOf(midweek, star)) << "the house's people win day by day as well";

  goTo(7);
  EXPECT_EQ(rank(week)["MC"], 0) << "a new week";
  win();
  // By now there are wins on the days 0, 1, 7 and 10, of which the account keeps two.
  goTo(10);
  win();
  EXPECT_EQ(account()["wins"].size(), 2u) << "older days are forgotten";
}

// Of the six receivers only two count: the second Maya, the unknown 7, the player himself and the
// text are passed over. Asking again on the same day sends nothing.
TEST_F(People, AGiftToTheHouseComesBackOnce) {
  const Json gifts{{"FC", {maya, jonas, maya, 7, 100000 + server.id, "x"}}};
  EXPECT_EQ(server.send("facebook_friends_chip_gift.php", gifts)["FC"], Json({maya, jonas}));
  EXPECT_TRUE(server.send("facebook_friends_chip_gift.php", gifts)["FC"].empty());
  const Json inbox = server.send("inbox_list.php", {{"IB", 0}});
  EXPECT_EQ(inbox["NK"], Json({"Maya", "Jonas"}));
  EXPECT_EQ(inbox["IK"], Json({1, 1}));

  // The level is set after the gifts have come, and still raises them: 5000 and 15 % make 5750. So
  // it is the level at collecting that counts.
  const std::int64_t before = account({{"vipLevel", 3}})["balance"];
  // Gives the number of gifts collected and their coins. A number that is no longer there is no
  // error, just 0 and 0.
  const auto collect = [&](int number, int all) {
    const Json answer = server.send("inbox.php", {{"IB", number}, {"AL", all}});
    EXPECT_EQ(answer["EC"], 0);
    EXPECT_EQ(answer["CH"], account()["balance"]);
    return std::pair(answer["IN"].get<int>(), answer["IC"].get<int>());
  };
  EXPECT_EQ(collect(1, 0), std::pair(1, 5750)) << "with the part of the VIP level";
  EXPECT_EQ(collect(1, 0), std::pair(0, 0)) << "has gone";
  EXPECT_EQ(collect(2, 1), std::pair(1, 5750));
  EXPECT_EQ(account()["balance"], before + 2 * 5750);
}

// Texts with a sign are times relative to the server's clock. Maya's gift was five hours ago and
// is still listed; Jonas's was 25 hours ago and is not.
TEST_F(People, AScriptSetsGiftsByTheClock) {
  const Json gift{{"number", 1}, {"kind", 1}, {"from", "Maya"}, {"coins", 1000}, {"until", "+60"}};
  account({{"lastGift", 1}, {"inbox", {gift}}, {"gifts", {{"50001", "-18000"}, {"50002", "-90000"}}}});
  const std::int64_t now = server.send("ping.html")["T"].get<std::int64_t>();
  const Json list = server.send("facebook_friends.php", {{"FL", {"100001"}}});
  EXPECT_EQ(list["GC"], Json({maya}));
  // The clock runs on between the two requests, hence the few seconds of tolerance.
  EXPECT_NEAR(list["GT"][0].get<double>(), now - 18000, 5);
  EXPECT_EQ(server.send("inbox_list.php", {{"IB", 0}})["IB"], Json({1}));
  server.control({{"do", "clock"}, {"value", 100}});
  EXPECT_TRUE(server.send("inbox_list.php", {{"IB", 0}})["IB"].empty());
  EXPECT_EQ(server.send("inbox.php", {{"IB", 1}, {"AL", 0}})["IN"], 0) << "too late";
}

// The first login pays 5000 coins and the second none, but both put the network's name and picture
// 0 in place of what he chose by hand just before.
TEST_F(People, SignedInWithTheNetworkHeHasItsNameAndFaceEverywhere) {
  server.send("thumbnail_change.php", {{"TM", 5}, {"NK", "Ann"}});
  for (const int coins : {5000, 0}) {
    const Json answer = server.send("facebook_login.php", {{"FB", "100000"}, {"TK", "t"}, {"RC", 0}});
    EXPECT_EQ(answer["BC"], coins);
    const Json ranking = rank(1);
    EXPECT_EQ(ranking["NK"], Json({"Robin"}));
    EXPECT_EQ(ranking["TM"], Json({0}));
    server.send("thumbnail_change.php", {{"TM", 6}, {"NK", "Bea"}});
  }
}

// The cases build on each other: the blank name keeps the one from the case before. An é takes two
// bytes in UTF-8, so 100 bytes are 50 whole letters and the cut splits none.
TEST_F(People, ANameFitsIntoALine) {
  std::string accents;
  for (int i = 0; i < 10000; ++i) accents += "é";
  const struct {
    std::string asked, kept;
  } cases[] = {{"Zoë the 2nd", "Zoë the 2nd"},
               {"  ", "Zoë the 2nd"},
               {"a\nb\tc\x7f", "abc"},
               {accents, accents.substr(0, 100)}};
  for (const auto& [asked, kept] : cases) {
    EXPECT_EQ(server.send("thumbnail_change.php", {{"TM", 65}, {"NK", asked}})["EC"], 0);
    EXPECT_EQ(account()["name"], kept);
  }
  EXPECT_EQ(server.send("thumbnail_change.php", {{"TM", 66}, {"NK", "Ann"}})["EC"], -100)
      << "no such picture";
  EXPECT_EQ(account()["picture"], 65);
}

TEST_F(People, TheHouseIsFullOfThem) {
  Json friends = Json::array();
  for (int id = 100001; id <= 100060; ++id) friends.push_back(std::to_string(id));
  const Json list = server.send("facebook_friends.php", {{"FL", friends}});
  ASSERT_EQ(list["FC"].size(), 60u);
  int top = 0;
  for (const Json& code : list["FC"]) {
    const Json person = server.send("player_info.php", {{"FC", code}});
    EXPECT_EQ(person["FC"], code);
    EXPECT_LT(person["XP"][0], person["XP"][1]) << code;
    EXPECT_LE(person["BG"], person["WC"]) << code;
    // A goal of 0 marks the highest VIP level; below it the points must still be short of the
    // goal.
    if (person["VXP"][1] == 0)
      ++top;
    else
      EXPECT_LT(person["VXP"][0], person["VXP"][1]) << code;
  }
  EXPECT_GT(top, 0) << "somebody has no VIP level left to reach";

  bool known = false;  // by his own face, which the social network has
  // Asks until a winner without a picture of the game's own turns up, up to 1000 times, as one
  // answer need not contain any.
  for (int i = 0; i < 1000 && !known; ++i) {
    const Json news = server.send("check_info.php", {{"SI", 0}});
    for (std::size_t winner = 0; winner < news["TH"].size(); ++winner)
      known |= news["TH"][winner] == 0 && news["FB"][winner].get<std::string>().starts_with("F1000");
  }
  EXPECT_TRUE(known);
}

}  // namespace
