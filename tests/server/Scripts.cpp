/*
 * Tests the scripts of a real server by talking to it as a player would. Each test has a fixture
 * with its own server and empty folder, so accounts never pass from one test to another. A game
 * test signs in, selects a machine, orders the next window through the control script and then
 * spins; the server refuses a spin on a machine that is not selected. Coins are followed in two
 * ways, by the "CH" of the answers and by the account that the control script shows. The later
 * tests kill and restart the server or spoil its database to see what survives.
 */
#include <curl/curl.h>
#include <fstream>
#include <gtest/gtest.h>
#include <sqlite3.h>

#include "server/RunningServer.h"

namespace {

using Json = RunningServer::Json;

class Server : public testing::Test {
 protected:
  // An ASSERT in a helper leaves only the helper. The test itself goes on and fails again at its
  // next spin.
  void enter(int machine) {
    ASSERT_EQ(server.send("slot_select.php", {{"SI", machine}, {"BT", 100.0}})["EC"], 0);
  }
  Json spin(int machine = 2, int bet = 100) {
    return server.send("slot_spin.php", {{"SI", machine}, {"BT", bet}, {"BD", 0}, {"AT", "N"}});
  }
  // Has to be called before the spin it is meant for. The order waits for a paid spin and is not
  // used up by a respin.
  void next(const Json& outcome) { server.control({{"do", "next window"}, {"value", outcome}}); }
  // The database lies in the same folder as the certificate of the authority, whose path the
  // server tells at its start.
  std::string accounts() const {
    return std::filesystem::path(server.authority()).replace_filename("accounts.db");
  }
  // Opens the database past the server, so the tests kill the server first. The count is that of
  // the last statement that inserted, updated or deleted.
  int inAccounts(const char* sql) const {  // tells how many rows have changed
    sqlite3* file = nullptr;
    EXPECT_EQ(sqlite3_open(accounts().c_str(), &file), SQLITE_OK);
    EXPECT_EQ(sqlite3_exec(file, sql, nullptr, nullptr, nullptr), SQLITE_OK);
    const int rows = sqlite3_changes(file);
    sqlite3_close(file);
    return rows;
  }
  std::int64_t balance() { return server.control({{"do", "account"}})["balance"]; }

  RunningServer server;
};

// Goes through the scripts with one account, in this order, so an entry finds what earlier ones
// have done: the spin needs the machine selected before it. Each answer must have "EC" 0 and all
// the keys listed, whatever their values.
TEST_F(Server, EveryScriptAnswersWithItsKeys) {
  const Json welcome = server.signIn();
  EXPECT_EQ(welcome["CH"], 1000000);
  EXPECT_EQ(welcome["WC"], 1000000);
  // This value is JSON written as a string inside the JSON, so it has to be parsed a second time.
  EXPECT_GE(Json::parse(welcome["VID"].get<std::string>()).size(), 16u);
  enter(2);
  next("big win");
  // The keys are one text parted by spaces. Where it is empty, only the "EC" of the answer is
  // checked.
  const struct {
    const char* script;
    Json message;
    const char* keys;
  } cases[] = {
      {"slot_list.php", {{"OS", 2}}, "DP DX DY OP SL SC LN JP BT JL LV FC"},
      {"slot_select.php", {{"SI", 2}}, "AV BT BL JD JC PD BW"},
      {"slot_spin.php", {{"SI", 2}, {"BT", 100}}, "DV SB WL FC CH LV XP LC JD JC BWKD WBIT VLV VXP VLC IBWC"},
      {"bonus.php", {{"BK", 1}}, "BK CH BC VP IBWC LC FR BD BP"},
      {"bonus.php", {{"BK", 5}}, "BK CH BC VP IBWC DX DT"},
      {"bonus.php", {{"BK", 10}, {"VI", ""}, {"SI", 0}, {"BM", 1}}, "BK CH BC VP IBWC BM VN VT"},
      {"link_reward.php", {{"LI", R"({"Type":"mail","LinkToken":"t"})"}}, "CH LI LT RC"},
      {"facebook_share_reward.php", {{"LK", "a"}, {"BT", 7}}, "CH RC RN"},
      {"facebook_login.php", {{"FB", "5"}, {"TK", "t"}, {"RC", 0}}, "ID CK BC NK CH LV"},
      {"facebook_friends.php", {{"FL", {"100001", nullptr}}}, "FB NK LV CH FC GC GT"},
      {"facebook_friends_chip_gift.php", {{"FC", {50001}}}, "FC"},
      {"facebook_friends_invite.php", {{"FL", {"8"}}}, "FL IN IR"},
      {"inbox_list.php", {{"IB", 0.0}}, "IB NK IK IC IT"},
      {"inbox.php", {{"IB", 1}, {"AL", 0}}, "CH IC IN"},
      {"player_info.php", {{"FC", 0}}, "CH LV XP WC JP BG SP FC VLV VXP"},
      {"rank.php", {{"RK", 2}, {"FL", Json::array()}}, "KD MK MC RK CH LV FB FC TM NK"},
      {"thumbnail_change.php", {{"TM", 3}, {"NK", "Ann"}}, ""},
      {"notice_list.php", {{"SI", 0}}, "NS NC NT RT RN"},
      {"notice.php", {{"NS", 1}}, "CH NS RT RN"},
      {"check_info.php", {{"SI", 0}}, "TH NK FB JK JW SL SN JN"},
      {"purchase.php",
       {{"RC", "coin_0499"}, {"II", 0}},
       "CH BP PI PP PCL II PC SO OI RBT RBR PMX VLV VXP VLC WB WBC WBP WBI WBL IBWC"},
      {"_spin_statistics.php",
       {{"SI", 0}},
       "CH WC UC BW SW MW GR MJ MN FW PW SP WN BWC SWC MWC GRC MJC MNC FI PI UP"},
      {"client_ip.php", Json::object(), "IP OF"},
      {"resume.php", Json::object(), "BD BT"},
      {"ping.html", Json::object(), "T"},
      {"game_option.php", {{"PS", 1}}, ""},
      {"purchase_log.php", {{"PI", "coin_0499"}, {"ST", 0}}, ""},
      {"zTest/_client_log.php", Json::object(), ""},
      {"LIVE/slot_list.php", Json::object(), "SL"},
  };
  for (const auto& [script, message, keys] : cases) {
    const Json answer = server.send(script, message);
    EXPECT_EQ(answer["EC"], 0) << script << " " << answer;
    std::istringstream names(keys);
    for (std::string name; names >> name;) EXPECT_TRUE(answer.contains(name)) << script << " lacks " << name;
  }
}

// Goes from senseless requests, which get -100, to keys that are no longer good. The order
// matters, as each block changes the keys or the account for the next.
TEST_F(Server, SaysWhoMayNotAskAndWhatMakesNoSense) {
  server.signIn();
  enter(2);
  const std::string good = server.accessKey;
  EXPECT_EQ(spin(2, 150)["EC"], -100) << "no such bet";
  EXPECT_EQ(spin(2, 20000)["EC"], -100) << "a bet for a higher level";
  EXPECT_EQ(spin(1)["EC"], -100) << "another machine than the one selected";
  EXPECT_EQ(server.send("slot_free_spin.php", {{"SI", 2}})["EC"], -100) << "no free games won";
  EXPECT_EQ(server.send("bonus.php", {{"BK", 1}})["EC"], 0);
  EXPECT_EQ(server.send("bonus.php", {{"BK", 1}})["EC"], -100) << "the wheel turns once a day";
  // A list for a number and a word for a bet must be refused like any other nonsense.
  EXPECT_EQ(server.send("slot_spin.php", {{"SI", {1}}, {"BT", "x"}})["EC"], -100);
  // None of the refused spins has cost anything: the balance is the first million and what the one
  // turn of the wheel has brought.
  EXPECT_EQ(balance(), 1000000 + server.control({{"do", "account"}})["lastWheel"].get<int>());

  const std::string old = R"({"ID":0,"CV":"0.9.9","DN":"device"})";
  EXPECT_EQ(server.request("login.php", "params=" + old).body, R"({"EC":-999})");
  EXPECT_EQ(server.request("slot_spin.php", R"(params={"ID":{},"CK":[7]})").body, R"({"EC":-9999})");

  server.accessKey = "unknown";
  EXPECT_EQ(spin()["EC"], -9999);
  server.accessKey = good;
  // Puts in a wrong key and keeps the good one for later. The refused sign-in doesn't touch the
  // access key, so play goes on once the good key is back.
  const std::string key = std::exchange(server.certificateKey, "wrong");
  EXPECT_EQ(server.signIn()["EC"], -200);
  server.certificateKey = key;
  server.control({{"do", "sign in elsewhere"}});
  EXPECT_EQ(spin()["EC"], -109);
  const std::int64_t before = balance();
  // The answer is a refusal, since the player is signed in elsewhere, and yet the coins are
  // booked. Hence the balance is read before and after instead of from the answer.
  EXPECT_EQ(server.send("purchase.php", {{"RC", "coin_0499"}})["EC"], -108);
  EXPECT_EQ(balance(), before + 600000) << "what was paid for reaches the account";
  EXPECT_EQ(server.signIn()["EC"], 0);
  EXPECT_EQ(spin()["EC"], 0);
  // After this the server treats the key like one it has never seen, with -9999 and not the -109
  // of a sign-in elsewhere.
  server.control({{"do", "forget keys"}});
  EXPECT_EQ(spin()["EC"], -9999);
}

// Adds up by hand what the answers show and compares it with "CH" after each request. The paid
// spin costs 2500 at a bet of 100; free games cost nothing.
TEST_F(Server, FreeGamesAndWheelPayWhatTheyShow) {
  server.signIn();
  enter(2);
  next("free games");
  Json answer = spin();
  std::int64_t shown = answer["CH"];
  EXPECT_EQ(shown, 1000000 - 2500);
  // "DV" of the winning spin is the number of free games. Each request plays one and answers with
  // three records: dividends of 5, 0 and 2 add 700 coins. After the last one a further request
  // must be refused.
  for (int left = answer["DV"]; left > 0; --left) {
    answer = server.send("slot_free_spin.php", {{"SI", 2}});
    ASSERT_EQ(answer["FS"].size(), 3u);
    for (const Json& record : answer["FS"]) shown += record["DV"].get<int>() * 100;
    ASSERT_EQ(answer["CH"], shown);
  }
  EXPECT_EQ(server.send("slot_free_spin.php", {{"SI", 2}})["EC"], -100);

  enter(1);
  next("jackpot");
  answer = spin(1);
  next("loss");  // is for the spin that comes; the jackpot belongs to this round
  shown = answer["CH"];
  // Has to be read before the pick, which empties the meter it pays out.
  const double base = answer["JD"][1], meter = answer["JC"][1];
  answer = server.send("slot_pick.php", {{"SI", 1}});
  // "JK" is the number of the jackpot plus 100, so 101 means entry 1 of the lists in "JD" and
  // "JC". Only for that one were base and meter noted; any other must at least raise the balance.
  const int index = answer["JK"].get<int>() - 100;
  if (index == 1) {
    EXPECT_EQ(answer["CH"], shown + base * 100 + meter);
  }
  EXPECT_GT(answer["CH"], shown);
  EXPECT_EQ(spin(1)["JC"][index], 5) << "the meter has started again";
}

// First a single spin: the bet of 2500 is taken once, the win counts twice, and no booster is
// left. Then a round whose free games are never played.
TEST_F(Server, ABoosterDoublesTheWholeRound) {
  server.signIn();
  enter(2);
  server.control({{"do", "account"}, {"set", {{"boosters", 1}}}});
  next("win");
  Json answer = spin();
  EXPECT_EQ(answer["IBWC"], 0);
  EXPECT_EQ(answer["CH"], 1000000 - 2500 + 2 * 100 * answer["DV"].get<int>());

  // The recorded round wins nothing by itself and is followed by free games worth 40 bets. Leaving
  // for another machine must send 2 * 40 * 100 = 8000 coins to the inbox, doubled although the
  // games were not played.
  const Json none = Json::array(), run = {{"0", {{"DV", 1}, {"SB", none}, {"WL", none}, {"LC", none}}},
                                          {"1", {{"FS", none}, {"win", 40}}}};
  server.control({{"do", "replay"}, {"machine", 2}, {"value", run}});
  server.control({{"do", "account"}, {"set", {{"boosters", 1}}}});
  enter(2);
  spin();
  enter(37);
  EXPECT_EQ(server.control({{"do", "account"}})["inbox"][0]["coins"], 2 * 40 * 100) << "he has walked away";
}

// The wheel after the free games wins nothing, yet its answer must announce the big win of the
// whole round: 400 bets of 100 make 40000.
TEST_F(Server, FreeGamesCountAsOneBigWinInTheEnd) {
  server.signIn();
  const Json run = {{"0", {{"DV", 2}, {"SB", Json::array()}, {"LC", Json::array()}}},
                    {"1", {{"DV", {10}}}},
                    {"2", {{"FS", Json::array()}, {"win", 400}}},
                    {"3", {{"FS", Json::array()}}},
                    {"4", {{"DV", {0}}}}};
  server.control({{"do", "replay"}, {"machine", 18}, {"value", run}});
  enter(18);
  spin(18);
  Json answer;
  // Must match the recorded steps 1 to 4. The spin above has taken step 0.
  for (const char* asked : {"pick", "free_spin", "free_spin", "pick"}) {
    answer = server.send(fmt::format("slot_{}.php", asked), {{"SI", 18}});
    EXPECT_EQ(answer["EC"], 0) << asked;
  }
  EXPECT_EQ(answer["BWKD"], 1);
  EXPECT_EQ(server.control({{"do", "account"}})["lastBigWin"], 40000) << "what a win booster starts from";
}

// Plays one free game of several and leaves. The rest must end up in the inbox, and none may stay
// behind at the machine.
TEST_F(Server, WalkingAwayFromFreeGamesLosesNothing) {
  server.signIn();
  enter(2);
  next("free games");
  spin();
  server.send("slot_free_spin.php", {{"SI", 2}});
  // Asked a hundred times, because a name that turns up only now and then could be missed by a
  // single question.
  for (int i = 0; i < 100; ++i)
    ASSERT_TRUE(server.send("check_info.php", {{"SI", 2}})["NK"].empty()) << "others' jackpots wait";
  enter(37);
  const Json account = server.control({{"do", "account"}});
  EXPECT_EQ(account["play"]["free"], 0);
  // There is no gift at all if the games left over have won nothing, so an empty inbox is right
  // too.
  ASSERT_LE(account["inbox"].size(), 1u);
  for (const Json& gift : account["inbox"]) {
    const std::int64_t before = balance();
    EXPECT_EQ(server.send("inbox.php", {{"IB", gift["number"]}, {"AL", 0}})["CH"],
              before + gift["coins"].get<int>());
    // The same number a second time must bring 0 and no error.
    EXPECT_EQ(server.send("inbox.php", {{"IB", gift["number"]}, {"AL", 0}})["IC"], 0) << "collected before";
  }
}

// The ordered jackpot lies on a wheel that turns only after the free game. The player leaves
// before turning it, so the turn must be made for him and its coins sent.
TEST_F(Server, TheWheelAfterFreeGamesPaysWhoHasWalkedAway) {
  server.signIn();
  enter(18);
  next("jackpot");  // on the wheel
  spin(18);
  server.send("slot_pick.php", {{"SI", 18}});
  server.send("slot_free_spin.php", {{"SI", 18}});
  enter(37);
  const Json account = server.control({{"do", "account"}});
  EXPECT_EQ(account["play"]["picks"], 0);
  ASSERT_EQ(account["inbox"].size(), 1u);
  EXPECT_GE(account["inbox"][0]["coins"], 200000);
}

// A respin takes no bet, keeps the booster of its round and must be asked for in the same form as
// the spin before. With two boosters, "IBWC" stays 1 through the round and falls to 0 only with
// the next paid spin.
TEST_F(Server, ARespinBelongsToItsRound) {
  server.signIn();
  enter(41);
  server.control({{"do", "account"}, {"set", {{"boosters", 2}}}});
  const auto spinEx = [&] { return server.send("slot_spin.php?ex", {{"SI", 41}, {"BT", 100}}); };
  // Twice the dividend at a bet of 100, for the booster: a dividend of 3 makes 600.
  const auto won = [](const Json& answer) { return 2 * 100 * answer["SP"][0]["DV"].get<int>(); };
  next("respin");
  Json answer = spinEx();
  const std::int64_t before = answer["CH"];
  EXPECT_EQ(before, 1000000 - 2500 + won(answer));
  EXPECT_EQ(spin(41)["EC"], -100) << "another form";
  EXPECT_EQ(server.send("slot_free_spin.php", {{"SI", 41}})["EC"], -100) << "no free game";

  // Ordered in the middle of a round, so it must not shape the respins. It turns up in the first
  // spin after they are used up.
  next("loss");
  answer = spinEx();
  EXPECT_EQ(answer["CH"], before + won(answer)) << "no bet, and the booster of the round";
  EXPECT_EQ(answer["IBWC"], 1);
  while (server.control({{"do", "account"}})["play"]["respins"] > 0) spinEx();
  answer = spinEx();
  EXPECT_EQ(answer["SP"][0]["DV"], 0) << "the ordered window waits for the next paid spin";
  EXPECT_EQ(answer["IBWC"], 0);
}

// Puts the account just below both limits, so that one lost spin passes them together. All that
// changes the balance is then the bet of 2500 and the two rewards of 20000 and 100000.
TEST_F(Server, LevelUpPaysAndStartsAgain) {
  server.signIn();
  enter(2);
  server.control({{"do", "account"}, {"set", {{"experience", 490}, {"vipPoints", 980}}}});
  next("loss");
  const Json answer = spin();
  EXPECT_EQ(answer["LV"], 2);
  // Experience starts again at 0 on the new level, unlike the VIP points below, where the surplus
  // is kept.
  EXPECT_EQ(answer["XP"], Json({0, 600}));
  EXPECT_EQ(answer["LC"], Json({20000}));
  EXPECT_EQ(answer["VLV"], 1);
  EXPECT_EQ(answer["VXP"][0], 30) << "what was more than enough counts on";
  EXPECT_EQ(answer["VLC"], Json({100000}));
  EXPECT_EQ(answer["CH"], 1000000 - 2500 + 20000 + 100000);
}

// The same body sent again after a lost answer must get that answer and take no second bet. From
// 1000000 the lost spin leads to 997500, the repetition still shows 997500, and the third sending
// is a new spin with 995000.
TEST_F(Server, AnAnswerLostOnItsWayIsGivenAgainAndCountsOnce) {
  server.signIn();
  enter(2);
  // Made once and sent each time letter for letter, since it is the equal body that stands for a
  // repetition.
  const std::string bet = server.message({{"SI", 2}, {"BT", 100}, {"BD", 0}, {"AT", "N"}});
  for (const char* kind : {"drop", "timeout", "stood still"}) {
    next("loss");
    const std::int64_t before = balance();
    EXPECT_EQ(server.requestInVain("slot_spin.php", bet, kind).status, 0) << kind;
    EXPECT_EQ(balance(), before - 2500) << kind;
    // Another script in between must not make the server forget the answer it still owes.
    EXPECT_EQ(server.send("check_info.php")["EC"], 0) << "others are answered meanwhile";
    const Json again = Json::parse(server.request("slot_spin.php", bet).body);
    EXPECT_EQ(again["CH"], before - 2500) << kind;
    // The first order was used up by the lost spin and the repetition takes none, so the new spin
    // needs its own. Without it a win could blur the count.
    next("loss");
    EXPECT_EQ(Json::parse(server.request("slot_spin.php", bet).body)["CH"], before - 5000)
        << "a new spin is a new bet";
  }
}

// The first pass loses the answer to a pick and selects the machine again instead of asking once
// more. In the second pass the same body must be a new pick and not bring back the lost answer,
// which the rise of the balance shows.
TEST_F(Server, ALostRoundEndsWithTheChoiceOfAMachine) {
  server.signIn();
  const std::string pick = server.message({{"SI", 1}});
  for (const bool isLost : {true, false}) {
    enter(1);
    next("wheel");
    const Json before = spin(1)["CH"];
    if (isLost) {
      server.requestInVain("slot_pick.php", pick, "drop");
      continue;
    }
    const Json after = Json::parse(server.request("slot_pick.php", pick).body)["CH"];
    EXPECT_GT(after, before);
    EXPECT_EQ(after, balance());
  }
}

// The bet is sent six times, and each time the ordered fault comes back instead of a round. The
// untouched million at the end shows that no spin was played behind it.
TEST_F(Server, FaultsReplaceAnAnswerAndChangeNothing) {
  server.signIn();
  enter(2);
  const std::string bet = server.message({{"SI", 2}, {"BT", 100}});
  const struct {
    const char* kind;
    Json value;
    long status;
    const char* body;
  } cases[] = {{"status", 503, 503, "<html>"},
               {"garbage", nullptr, 200, "<html>"},
               {"empty", nullptr, 200, ""},
               {"shape", nullptr, 200, "{\"EC\":0"},
               {"code", -9999, 200, "{\"EC\":-9999}"},
               {"text", "{}", 200, "{}"}};
  for (const auto& [kind, value, status, body] : cases) {
    server.control({{"do", "fault"}, {"script", "slot_spin.php"}, {"kind", kind}, {"value", value}});
    const auto answer = server.request("slot_spin.php", bet);
    EXPECT_EQ(answer.status, status) << kind;
    // Compares only the beginning, so the page behind "<html>" may say what it likes.
    EXPECT_EQ(answer.body.rfind(body, 0), 0u) << kind << ": " << answer.body;
  }
  EXPECT_EQ(balance(), 1000000);
}

// The fault serves two answers, the spin and then the free game. Three cells come instead of the
// whole window, but the round is played and paid, so "CH" still agrees with the account.
TEST_F(Server, AShortWindowIsARoundThatCounts) {
  server.signIn();
  enter(2);
  next("free games");
  server.control({{"do", "fault"}, {"script", ""}, {"kind", "short"}, {"times", 2}});
  EXPECT_EQ(spin()["SB"].size(), 3u);
  const Json free = server.send("slot_free_spin.php", {{"SI", 2}});
  EXPECT_EQ(free["FS"][2]["SB"].size(), 3u);
  EXPECT_EQ(free["CH"], balance());
}

// Coins come from the "win" of a recorded step, and a step without one pays nothing whatever its
// "DV". One evening takes two bets of 2500 and brings 5 * 100 and 40 * 100, which is 4500.
TEST_F(Server, ReplaysRecordedAnswersFromTheFirst) {
  server.signIn();
  const Json evening = {
      {"0", {{"DV", 5}, {"SB", Json::array()}, {"WL", {1}}, {"LC", Json::array()}, {"JC", {7}}, {"win", 5}}},
      {"1", {{"DV", 1}, {"SB", Json::array()}, {"WL", Json::array()}, {"LC", Json::array()}}},
      {"2", {{"FS", Json::array()}, {"win", 40}}}};
  server.control({{"do", "replay"}, {"machine", 2}, {"value", evening}});
  // The second time shows that the choice of the machine begins the recording anew.
  for (int times = 0; times < 2; ++times) {
    enter(2);
    const std::int64_t before = balance();
    Json answer = spin();
    EXPECT_EQ(answer["CH"], before - 2500 + 500);
    EXPECT_EQ(answer["JC"], Json({7}));
    // The next recorded step is a spin, so a free game is refused, and the refusal must not use up
    // that step.
    EXPECT_EQ(server.send("slot_free_spin.php", {{"SI", 2}})["EC"], -100);
    spin();
    EXPECT_EQ(server.send("slot_free_spin.php", {{"SI", 2}})["CH"], before - 5000 + 4500);
  }
  // Without a value the recording ends, and the machine deals full windows of 15 cells again.
  server.control({{"do", "replay"}, {"machine", 2}});
  enter(2);
  EXPECT_EQ(spin()["SB"].size(), 15u);
}

// Checks what each table pays for a hand and which cards it marks. In a card the hundreds are the
// suit and the rest is the rank, with 1 for the ace and 13 for the king; 999 is the joker.
TEST_F(Server, PokerHandsPayTheirRow) {
  server.signIn();
  // The tables count on from 901, so `both` is 904, the number used at the end.
  enum { jacks = 901, jokerWild, deuces, both };
  // A joker beside a king makes a pair of kings and pays 1. With wild twos, a two beside 211, 212,
  // 213 and 201 fills the royal flush and pays 25. Marked are the cards that make the hand, a wild
  // one included.
  const struct {
    int table;
    std::vector<int> cards;
    int pays;  // bets
    std::vector<int> marks;
  } cases[] = {
      {jacks, {110, 111, 112, 113, 101}, 800, {1, 1, 1, 1, 1}},
      {jacks, {101, 202, 103, 104, 305}, 4, {1, 1, 1, 1, 1}},
      {jacks, {112, 113, 101, 202, 303}, 0, {0, 0, 0, 0, 0}},  // no straight around the ace
      {jacks, {111, 211, 103, 205, 307}, 1, {1, 1, 0, 0, 0}},
      {jacks, {110, 210, 103, 205, 307}, 0, {0, 0, 0, 0, 0}},
      {jacks, {103, 203, 303, 107, 207}, 8, {1, 1, 1, 1, 1}},
      {jokerWild, {999, 103, 203, 303, 403}, 200, {1, 1, 1, 1, 1}},
      {jokerWild, {999, 113, 203, 305, 407}, 1, {1, 1, 0, 0, 0}},
      {deuces, {102, 202, 302, 402, 107}, 200, {1, 1, 1, 1, 0}},
      {deuces, {102, 211, 212, 213, 201}, 25, {1, 1, 1, 1, 1}},
      {deuces, {102, 107, 207, 309, 404}, 1, {1, 1, 1, 0, 0}},
      {both, {999, 102, 107, 207, 309}, 3, {1, 1, 1, 1, 0}},
  };
  for (const auto& [table, cards, pays, marks] : cases) {
    enter(table);
    ASSERT_EQ(
        server.send("Table_Game/Poker/deal.php", {{"SI", table}, {"BT", 100}, {"HN", 5}, {"CH", ""}})["EC"],
        0);
    // The table has to deal first, so that a hand is open; then its chance cards are replaced by
    // those of the case.
    server.control({{"do", "account"}, {"set", {{"poker", {{"bet", 100}, {"hands", 5}, {"cards", cards}}}}}});
    const std::int64_t before = balance();
    // All five cards are held, so none is exchanged and each of the five hands keeps the cards put
    // in.
    const Json answer = server.send("Table_Game/Poker/draw.php", {{"SI", table}, {"HI", {1, 2, 3, 4, 5}}});
    ASSERT_EQ(answer["HL"].size(), 5u) << answer;
    EXPECT_EQ(answer["HL"][0]["HD"], Json(cards));
    EXPECT_EQ(answer["HL"][0]["WP"], Json(marks)) << Json(cards);
    EXPECT_EQ(answer["HL"][1]["WC"], pays * 100) << Json(cards);
    // Each of the five hands is paid alike: a straight at 4 bets of 100 brings 400 a hand and 2000
    // in all.
    EXPECT_GE(answer["CH"], before + 5 * pays * 100)
        << "a jackpot hand also takes what the table has gathered";
  }
  EXPECT_EQ(server.send("Table_Game/Poker/draw.php", {{"SI", 904}, {"HI", nullptr}})["EC"], -100)
      << "nothing dealt";
}

// Three times over, the last balance shown before a kill must be the one found after the restart.
// Access keys don't survive it, while accounts, jackpots and the notes kept for a machine do.
TEST_F(Server, AccountsOutliveAKillInTheMiddleOfWriting) {
  server.signIn();
  enter(2);
  server.control({{"do", "account"}, {"set", {{"play", {{"kept", {{"level", 4}}}}}}}});
  std::int64_t shown = 1000000;
  for (int kills = 0; kills < 3; ++kills) {
    Json answer;
    for (int i = 0; i < 30; ++i) answer = spin();
    shown = answer["CH"];
    server.kill();
    server.start();
    EXPECT_EQ(spin()["EC"], -9999) << "a restarted server asks for a new sign-in";
    EXPECT_EQ(server.signIn()["CH"], shown);
    enter(1);
    EXPECT_EQ(server.send("slot_select.php", {{"SI", 2}})["JC"], answer["JC"]) << "the jackpot goes on";
    EXPECT_EQ(server.control({{"do", "account"}})["play"]["kept"]["level"], 4) << "a dealer's note";
  }
  // Without number and key only the name of the device is left. Welcome coins of 0 tell that no
  // new account was made.
  server.id = 0;
  server.certificateKey.clear();
  EXPECT_EQ(server.signIn()["WC"], 0) << "the device finds its guest again";
}

// Damages the file in two places, each once. At 0 the header goes by which SQLite knows its files;
// at 4096 the header stays whole and the damage lies behind it.
TEST_F(Server, ADamagedFileOfAccountsIsSetAsideAndTheGameStarts) {
  for (const long at : {0l, 4096l}) {
    server.signIn();
    server.kill();
    inAccounts("PRAGMA wal_checkpoint");  // else what lies beside the file mends it
    // Opening for reading and writing keeps the rest of the file, where writing alone would cut it
    // to nothing. The stream closes at the end of the statement, before the server starts.
    std::fstream(accounts(), std::ios::in | std::ios::out | std::ios::binary).seekp(at)
        << std::string(8192, '#');
    std::ofstream(accounts() + "-wal") << "the newest";
    server.start();
    // The first damaged file is still there in the second pass, so the next one needs a name of
    // its own and must not replace it.
    const std::string aside = accounts() + (at == 0 ? ".damaged" : ".damaged2");
    EXPECT_TRUE(std::filesystem::exists(aside)) << aside;
    EXPECT_TRUE(std::filesystem::exists(aside + "-wal"));
    EXPECT_EQ(server.signIn()["WC"], 1000000) << "the old keys lead to a new account";
    EXPECT_EQ(server.signIn()["WC"], 0);
  }
}

// One account and one order are made unreadable while the server is down. The other player must
// notice nothing, and the unlucky one gets a new account and can buy again.
TEST_F(Server, ARowThatCannotBeReadConcernsOneAccount) {
  // Exactly one row must change, or the statement has missed what it was meant to spoil or remove.
  const auto change = [&](const char* sql) { EXPECT_EQ(inAccounts(sql), 1) << sql; };
  server.signIn("unlucky");
  server.bill({{"do", "buy"}, {"device", "unlucky"}, {"product", "coin_0499"}});
  // Keeps the number and sets it to 0, so that the next device signs in as a new guest.
  const std::int64_t unlucky = std::exchange(server.id, 0);
  server.signIn("other");
  const std::int64_t other = server.id;
  server.kill();
  change("UPDATE accounts SET data = '{\"id\":1,\"bal' WHERE device = 'unlucky'");
  change("UPDATE orders SET data = '{]'");
  server.start();
  EXPECT_EQ(server.signIn("other")["ID"], other);
  EXPECT_EQ(server.send("rank.php", {{"RK", 2}, {"FL", Json::array()}})["EC"], 0);
  server.id = unlucky;
  EXPECT_GT(server.signIn("unlucky")["ID"], other) << "he begins anew";
  EXPECT_EQ(server.bill({{"do", "buy"}, {"device", "unlucky"}, {"product", "coin_0499"}})["EC"], 0);
  server.kill();
  // The deletions double as checks: each finds its one row only if the server has left the damaged
  // text as it was.
  change("DELETE FROM accounts WHERE data = '{\"id\":1,\"bal'");  // it was still there
  change("DELETE FROM orders WHERE data = '{]'");
}

// The outer object counts as a level too. 499 lists inside it are still read, and with 500 the
// message is refused.
TEST_F(Server, RefusesWhatIsDamagedOrNestedTooDeep) {
  server.signIn();
  const auto nested = [](int depth) {
    return R"(params={"DN":"device","x":)" + std::string(depth, '[') + std::string(depth, ']') + "}";
  };
  EXPECT_EQ(Json::parse(server.request("login.php", nested(499)).body)["EC"], 0);
  for (const std::string& body : {nested(500), nested(100000), std::string("params={\"DN\":")})
    EXPECT_EQ(server.request("login.php", body).body, R"({"EC":-100})");
  // The control script takes bare JSON, so the seven letters of "params=" are cut off. It refuses
  // by status instead of "EC".
  EXPECT_EQ(server.request("control.php", nested(100000).substr(7)).status, 400);
}

TEST_F(Server, ObeysOnlyWhereItWasToldTo) {
  server.signIn();
  EXPECT_EQ(server.request("control.php", R"({"do":"account"})").status, 200);
  server.kill();
  // Read only when the process is launched, which is why the server has to be killed and started
  // again.
  server.isObedient = false;
  server.start();
  EXPECT_EQ(server.request("control.php", R"({"do":"account"})").status, 404);
  EXPECT_EQ(server.signIn()["EC"], 0);
}

// A second server on the same folder must give up with status 1. The spin after it shows that the
// first still writes, and the restart that its folder is free again once it is gone.
TEST_F(Server, HasItsFilesForItselfWhileItRuns) {
  server.signIn();
  EXPECT_EQ(server.startAnother(), 1);
  enter(2);
  const Json shown = spin()["CH"];
  server.kill();
  server.start();
  EXPECT_EQ(server.signIn()["CH"], shown);
}

// The empty body makes these plain GET requests. A doubled slash is tolerated, but a path that
// climbs out of the folder, written openly or as "%2e%2e", must look like a file that doesn't
// exist.
TEST_F(Server, ShipsFilesAndNothingAboveThem) {
  const Json balanceFile = Json::parse(server.request("json/info_qa.json", "").body);
  EXPECT_EQ(balanceFile["server_check"].size(), 4u);
  EXPECT_FALSE(balanceFile["product_ids"].empty());
  EXPECT_EQ(server.request("json//info_feed.json", "").status, 200);
  for (const char* path :
       {"json/none.json", "slot_list.php222", "%2e%2e/data/accounts.db", "data/../../data/accounts.db"})
    EXPECT_EQ(server.request(path, "").status, 404) << path;
}

TEST_F(Server, LiveSocketShowsACertificateOfItsAuthority) {
  // Connects and shakes hands without sending a request. With no authority given, curl relies on
  // those it knows by default, and the handshake must then fail.
  const auto handshake = [&](const char* authority) {
    const std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> curl(curl_easy_init(), curl_easy_cleanup);
    curl_easy_setopt(curl.get(), CURLOPT_URL,
                     ("https://127.0.0.1:" + std::to_string(server.socketPort())).c_str());
    curl_easy_setopt(curl.get(), CURLOPT_NOPROXY, "*");
    curl_easy_setopt(curl.get(), CURLOPT_CONNECT_ONLY, 1L);
    if (authority) curl_easy_setopt(curl.get(), CURLOPT_CAINFO, authority);
    return curl_easy_perform(curl.get());
  };
  EXPECT_EQ(handshake(server.authority().c_str()), CURLE_OK);
  EXPECT_NE(handshake(nullptr), CURLE_OK) << "nobody else vouches for it";
}

}  // namespace
