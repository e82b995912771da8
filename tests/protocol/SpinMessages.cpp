/*
 * Feeds whole server answers to the message handlers and checks what they leave in the spin
 * records, the slot data, the player and the pick data. The handlers write to shared objects,
 * which the fixture sets to a known bet and balance before each test. On line, the answer's CH
 * decides the player's chips; off line, CH is ignored and the chips are worked out from bets and
 * wins. An answer that lacks a required key raises JsonError, and several tests then check that
 * the shared data is untouched.
 */
#include "protocol/SpinMessages.h"

#include <gtest/gtest.h>

#include "Answers.h"
#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "foundation/info_game.h"
#include "poker/PokerMessages.h"
#include "protocol/PickMessages.h"
#include "shell/ApplicationManager.h"
#include "slot/PickInfo.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"

namespace tessarine {
namespace {

using Ints = std::vector<int>;

// A whole answer, with some of its keys said anew.
std::string spin(const std::string& changes = "{}") {
  engine::Json json = engine::Json::parse(
      R"({"EC":0,"DV":5,"SB":[4,1,0,6,2,3,3,3,7,1,5,0,2,4,6],"WL":[1],"FC":0,"CH":998000,"LV":2,"XP":[10,500],
          "LC":[],"JD":[5000.0],"JC":[1234.0],"BWKD":2,"WBIT":11,"VLV":1,"VXP":[3,1000],"VLC":[],"IBWC":4})");
  const engine::Json anew = engine::Json::parse(changes);
  // A null takes the key out of the answer; another value replaces the key or adds it. That is how
  // a test builds an answer that lacks SB: it passes {"SB":null}.
  for (const auto& [key, value] : anew.members())
    value.isNull() ? void(json.remove(key)) : void(json[key] = value);
  return json.write();
}

// Returns a reference to the shared record, so a test can set values before an answer as well as
// read them after it.
SpinInfo& result(int i = 0) {
  return DataManager::Instance().GetSpinInfo(i);
}

class SpinMessagesTest : public ::testing::Test {
 protected:
  // The numbers fit together: 25 lines at 100 make the total bet of 2500. The 100,000 chips are
  // what a rejected answer must leave in place.
  SpinMessagesTest() {
    slotInfo().Bet = 100;
    slotInfo().TotalBet = 2500;
    slotInfo().PayLines = 25;
    slotInfo().ReelSets = 1;
    slotInfo().betList = {100};
    myInfo().Chip(100000);
  }
  // Must come before the answer is handed over, since the handlers then leave CH aside and count
  // chips themselves.
  void goOffLine() { ApplicationManager::Instance().isOnLine = false; }
  Game game;
};

TEST_F(SpinMessagesTest, ASpinFillsTheRecordsAndThePlayer) {
  ASSERT_EQ(respond<WebSpin>(spin()), "ok");
  EXPECT_EQ(result().Dividend, 5u);
  EXPECT_EQ(result().symbolList, (Ints{4, 1, 0, 6, 2, 3, 3, 3, 7, 1, 5, 0, 2, 4, 6}));
  EXPECT_EQ(result().winLineList, Ints{1});
  EXPECT_EQ(slotInfo().newBaseJackpotList, std::vector<double>{5000});
  EXPECT_EQ(slotInfo().jackpotList, std::vector<double>{1234});
  EXPECT_EQ(*SpinInfo::BigWinType, 2);
  EXPECT_EQ(*SpinInfo::WinBoosterType, 11);
  const MyInfo& my = myInfo();
  EXPECT_EQ(my.Chip(), 998000u);
  EXPECT_EQ(my.Level, 2);
  EXPECT_EQ(my.Exp, 10u);
  EXPECT_EQ(my.MaxExp, 500u);
  EXPECT_EQ(my.vip_lv, 1);
  EXPECT_EQ(my.item_2xbooster_count(), 4);
  EXPECT_EQ(*info_game::num_slot_spin, 1);
}

// A whole multiple goes to Dividend, a fractional one to Dividend3 with Dividend at 0. A line
// value of 100 or more makes even a fractional multiple whole: 99 leaves 2.5 alone, 100 turns it
// into 2. Halves go to the even neighbour, so 2.5 becomes 2 and 3.5 becomes 4.
TEST_F(SpinMessagesTest, MultiplesThatAreNotWholeStandApart) {
  struct Case {
    const char* changes;
    std::uint64_t whole;
    double fraction;
  };
  const Case cases[] = {
      {R"({"DV":7,"WL":[]})", 7, 0},
      {R"({"DV":2.5,"WL":[99]})", 0, 2.5},
      {R"({"DV":2.5,"WL":[100]})", 2, 0},  // a code among the lines: whole
      {R"({"DV":3.5,"WL":[1,250]})", 4, 0},
  };
  for (const Case& c : cases) {
    ASSERT_EQ(respond<WebSpin>(spin(c.changes)), "ok");
    EXPECT_EQ(result().Dividend, c.whole) << c.changes;
    EXPECT_EQ(result().Dividend3, c.fraction) << c.changes;
  }
}

TEST_F(SpinMessagesTest, CoinsOfLevelUpsWaitForTheirPopups) {
  ASSERT_EQ(respond<WebSpin>(spin(R"({"CH":1000,"LC":[200,300],"VLC":[50]})")), "ok");
  // 1000 less the level-up coins 200 + 300 and the VIP coins 50. These 550 are held back until
  // their popups pay them.
  EXPECT_EQ(myInfo().Chip(), 450u);
  EXPECT_TRUE(*info_game::lv_up_now);
  EXPECT_EQ(*info_game::lv_up_get_coin, 500u);
  EXPECT_EQ(*info_game::vip_lv_up_get_coin, 50u);
  EXPECT_EQ(myInfo().LevelUpBonusList, (std::vector<std::uint64_t>{200, 300}));

  // The popup that waits shows the first level-up; the coins of a second one are there at once.
  ASSERT_EQ(respond<WebSpin>(spin(R"({"CH":1000,"LC":[100]})")), "ok");
  // Again 1000 less the 550 that still wait. The new 100 isn't held back, or the balance would
  // read 350.
  EXPECT_EQ(myInfo().Chip(), 450u);
  EXPECT_EQ(*info_game::lv_up_get_coin, 500u);
}

TEST_F(SpinMessagesTest, AnAnswerThatLacksAListFillsNothing) {
  // Each round removes one key from an answer that is otherwise good, so the exception can only
  // come from that key.
  for (const char* gone : {"SB", "WL", "XP", "LC", "JC", "VXP"}) {
    EXPECT_THROW(respond<WebSpin>(spin(std::string("{\"") + gone + "\":null}")), engine::JsonError) << gone;
  }
  EXPECT_THROW(respond<WebSpin>(spin(R"({"XP":[1]})")), engine::JsonError);
  // Neither the chips nor the spin counter has moved, so a rejected answer must be found out
  // before these are written.
  EXPECT_EQ(myInfo().Chip(), 100000u);
  EXPECT_EQ(*info_game::num_slot_spin, 0);
}

// Entry i of SP fills record i, while FC stands outside the list and reaches record 0 as 8. Values
// that aren't whole are passed over here: the MT of 2.5 leaves the multiplier at 0 and the WL of
// 1.5 leaves the line list empty. An entry without FS raises JsonError.
TEST_F(SpinMessagesTest, RecordsFillOneResultEach) {
  const std::string records = R"({"SP":[{"DV":1,"SB":[1],"WL":[1],"MT":2,"FS":3},
      {"DV":2.5,"SB":[2],"WL":[],"MT":2.5,"FS":1},{"DV":3,"SB":[3],"WL":[1.5],"MT":4,"FS":5}],"FC":8})";
  ASSERT_EQ(respond<WebSpinEx>(spin(records)), "ok");
  EXPECT_EQ(result(0).Dividend, 1u);
  EXPECT_EQ(result(0).Multiplier, 2);
  EXPECT_EQ(result(0).WinFreeGame, 3);
  EXPECT_EQ(result(0).FreeGameCount, 8);
  EXPECT_EQ(result(1).Dividend3, 2.5);
  EXPECT_EQ(result(1).Multiplier, 0) << "only whole numbers are taken";
  EXPECT_EQ(result(2).symbolList, Ints{3});
  EXPECT_TRUE(result(2).winLineList.empty());
  EXPECT_THROW(respond<WebSpinEx>(spin(R"({"SP":[{"DV":1,"SB":[1],"WL":[],"MT":1}]})")), engine::JsonError);

  goOffLine();
  ASSERT_EQ(respond<WebSpinEx>(spin(records)), "ok");
  // The balance was 998,000 after the answer on line. Three records cost one total bet, not three.
  EXPECT_EQ(myInfo().Chip(), 998000u - slotInfo().GetTotalBet()) << "one bet for all records";
  EXPECT_EQ(myInfo().Level, 1);
  EXPECT_EQ(myInfo().MaxExp, 500u);
}

// Without item lists the bonus number comes from SK and FC is ignored, so the 6 set beforehand
// stays. Once CD and IO are there, BG and FC count instead, and itemList is CD followed by IO: 1,
// 2, 5.
TEST_F(SpinMessagesTest, ExtrasComeOnlyWithTheirItems) {
  result().FreeGameCount = 6;
  ASSERT_EQ(respond<WebSpinEx2>(spin(R"({"SK":3,"BG":7,"FC":9,"MT":2,"LE":4})")), "ok");
  EXPECT_EQ(result().BonusGameNo, 3);
  EXPECT_EQ(result().FreeGameCount, 6);
  ASSERT_EQ(respond<WebSpinEx2>(spin(R"({"SK":3,"BG":7,"FC":9,"CD":[1,2],"IO":[5],"DV2":11})")), "ok");
  EXPECT_EQ(result().BonusGameNo, 7);
  EXPECT_EQ(result().FreeGameCount, 9);
  EXPECT_EQ(result().Dividend2, 11);
  EXPECT_EQ(result().itemList, (Ints{1, 2, 5}));
}

TEST_F(SpinMessagesTest, FreeGamesFillTheirRecordsAndTakeNoBet) {
  goOffLine();
  const char* windows = R"({"EC":0,"FK":4,"CH":5,"FS":[{"DV":160,"SB":[1,2],"WL":[2],"MT":2.5,"FC":3},
                                                {"DV":0,"SB":[3],"WL":[],"MT":1,"FC":0}]})";
  ASSERT_EQ(respond<WebFreeSpin>(windows), "ok");
  ASSERT_EQ(respond<WebFreeSpinEx>(windows), "ok");
  // Unlike in WebSpinEx, an MT of 2.5 gives 2 here and isn't passed over.
  EXPECT_EQ(result(0).Multiplier, 2);
  EXPECT_EQ(result(0).FreeGameCount, 3);
  EXPECT_EQ(result(0).BonusGameNo, 4);
  ASSERT_EQ(
      respond<WebFreeSpinEx2>(
          R"({"EC":0,"DV":10,"DV2":[1,-3],"SB":[1],"WL":[],"CD":[1],"WP":[2],"IO":[{"IC":[1,2]},{}],"CH":5})"),
      "ok");
  EXPECT_EQ(myInfo().Chip(), 100000u) << "off line machines add what they show as won";
  // itemList comes from WP here, not from CD. Each IO entry adds one list to itemList2, and an
  // entry without IC adds an empty one, which keeps the positions aligned.
  EXPECT_EQ(result().itemList, Ints{2});
  EXPECT_EQ(result().itemList2, (std::vector<Ints>{{1, 2}, {}}));
  EXPECT_THROW(respond<WebFreeSpin>(R"({"EC":0,"CH":5})"), engine::JsonError);
}

TEST_F(SpinMessagesTest, PicksFillTheirPrizes) {
  const PickInfo& picks = *DataManager::Instance().pickInfo;
  ASSERT_EQ(respond<WebPick>(R"({"EC":0,"DV":[100,0,250],"JK":3,"CH":5000})"), "ok");
  EXPECT_EQ(picks.dividendList, (std::vector<std::uint64_t>{100, 0, 250}));
  EXPECT_EQ(picks.Jackpot, 3);
  ASSERT_EQ(
      respond<WebPickEx2>(
          R"({"EC":0,"PK":[{"DV":2.5,"MT":1,"SB":null,"WL":null},{"DV":7,"MT":2,"SB":[1],"WL":[2]}],"WBIT":9})"),
      "ok");
  EXPECT_EQ(DataManager::Instance().pickCount, 2);
  EXPECT_EQ(result(0).Dividend, 2u);
  EXPECT_TRUE(result(0).symbolList.empty());
  EXPECT_EQ(result(1).winLineList, Ints{2});
  // The answer's WBIT of 9 isn't taken over from a pick.
  EXPECT_EQ(*SpinInfo::WinBoosterType, 0);
  EXPECT_THROW(respond<WebPickEx>(R"({"EC":0,"DV":[1]})"), engine::JsonError);
}

TEST_F(SpinMessagesTest, PokerHandsReplaceThoseBefore) {
  const std::string hand =
      R"([{"HD":[110,111,112,113,101],"WP":[1,1,1,1,1],"WK":1,"WC":"400","NM":1,"CM":2}])";
  ASSERT_EQ(respond<WebDeal>(spin("{\"JC\":77,\"HL\":" + hand + "}")), "ok");
  // A reference, so the checks after the draw see the record as it is then.
  const auto& hands = result().m_listRecvHandsInfo;
  ASSERT_EQ(hands.size(), 1u);
  EXPECT_EQ(hands[0].HD[4], 101);
  EXPECT_EQ(hands[0].WC, 400u);
  EXPECT_EQ(hands[0].CM, 2);
  // JC is a single number in a deal and becomes a list of one; in a spin it arrives as a list.
  EXPECT_EQ(slotInfo().jackpotList, std::vector<double>{77});
  ASSERT_EQ(respond<WebDraw>(R"({"EC":0,"CH":555})"), "ok");
  EXPECT_EQ(hands.size(), 1u) << "an answer without hands leaves them";
  EXPECT_EQ(myInfo().Chip(), 555u);
  EXPECT_THROW(respond<WebDeal>(spin(R"({"JC":0,"HL":[]})")), engine::JsonError);
}

TEST_F(SpinMessagesTest, ARecordedDrawPaysTheHandsThatAreShown) {
  goOffLine();
  const std::string hand = R"({"HD":[101,102,103,104,105],"WP":[0,0,0,0,0],"WK":3,"WC":70,"NM":1,"CM":1})";
  slotInfo().Hands = 2;
  slotInfo().IsTableGame = true;
  ASSERT_EQ(respond<WebDeal>(spin("{\"JC\":0,\"HL\":[" + hand + "]}")), "ok");
  ASSERT_EQ(respond<WebDraw>(R"({"EC":0,"CH":5,"HL":[)" + hand + "," + hand + "," + hand + "]}"), "ok");
  // Two hands are in play, so two bets of 100 go out and two wins of 70 come in: 99,940. The third
  // hand in the draw pays nothing, and the CH of both answers is ignored.
  EXPECT_EQ(myInfo().Chip(), 100000u - 2 * 100 + 2 * 70);
}

}  // namespace
}  // namespace tessarine
