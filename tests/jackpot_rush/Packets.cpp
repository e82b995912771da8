/*
 * Pins down the event's messages in both directions. The Net calls must write exact JSON on the
 * lobby's and the room's sockets, and packets given to Process must leave the right values in
 * info_rush or be turned away without harm. Both sockets are opened on a recorder before each
 * test, so what was sent can be read back from lines. The last test lets time pass to see a socket
 * without answers pinged and then closed.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Game.h"
#include "foundation/MyInfo.h"
#include "jackpot_rush/ProcJrNetwork.h"
#include "jackpot_rush/info_rush.h"
#include "protocol/Lines.h"

namespace tessarine {
namespace {

using testing::ElementsAre;
using Net = ProcJrNetwork;

class RushPackets : public ::testing::Test {
 protected:
  RushPackets() {
    myInfo().Id(7);
    myInfo().CertKey("secret");
    myInfo().FriendCode = 70;
    info_rush::Init();
    // The order matters: the lobby's socket connects first and becomes lines[0], the room's
    // becomes lines[1]. last() is the one just connected, so each gets its own opened event.
    for (auto* socket : {&*info_rush::sock_lobby, &*info_rush::sock_game}) {
      (*socket)->Connect("127.0.0.1", 1, {}, {});
      lines.last().events.opened();
    }
  }
  Game game;
  Lines lines;
};

TEST_F(RushPackets, AreWrittenInTheirOrder) {
  info_rush::slots->at(1).slot_idx = 12;
  info_rush::select_lv = 3;
  info_rush::select_room = 5;
  Net::LobbyPing();
  Net::LobbySlotList();
  // The lobby's calls count levels from 0 and write them one higher, so 2 goes out as BK 3. The
  // second argument is an index into slots, whose slot_idx 12 is sent as SI. RoomEnter, further
  // down, writes its level unchanged.
  Net::LobbyRoomList(2, 1);
  Net::LobbyRoomList2(1);
  Net::LobbyRoomInfo(0, 1);
  EXPECT_THAT(lines[0].sent, ElementsAre(R"({"ID":7,"PT":"C2L_ping"})",
                                         R"({"ID":7,"PT":"C2L_slot_list","OS":2,"CK":"secret"})",
                                         R"({"ID":7,"PT":"C2L_room_list","BK":3,"SI":12})",
                                         R"({"ID":7,"PT":"C2L_room_list2","SI":12})",
                                         R"({"ID":7,"PT":"C2L_room_info","BK":1,"SI":12})"));
  Net::RoomPing();
  Net::RoomEnter(1, 4);
  Net::RoomReconnect();
  Net::RoomPick(99);
  Net::RoomSpin();
  Net::ChangePossibleSpin();
  EXPECT_THAT(lines[1].sent,
              ElementsAre(R"({"ID":7,"PT":"C2G_ping"})",
                          R"({"ID":7,"PT":"C2G_room_enter","CK":"secret","BK":1,"RN":4,"RC":0})",
                          R"({"ID":7,"PT":"C2G_room_enter","CK":"secret","BK":3,"RN":5,"RC":1})",
                          R"({"ID":7,"PT":"C2G_wheel_pick","PK":99})", R"({"ID":7,"PT":"C2G_wheel_spin"})",
                          R"({"ID":7,"PT":"C2G_spin"})"));
  game.expectNoLog("secret");
}

TEST_F(RushPackets, ListsOfMachinesAndRoomsMayBeUneven) {
  Net::Process(
      R"({"PT":"L2C_slot_list","DP":[1,2,3,4],"SL":[1,2],"LN":[25],"BTB":[5000000000],"BTE":0,"IP":["host"],"PO":"x"})");
  // 25 lines times 5,000,000,000 is 125,000,000,000, which needs 64 bits. Slot 1 has no line count
  // or bet in the packet and still gets its index.
  EXPECT_EQ(info_rush::slots->at(0).min_bet_beginner_x, 125'000'000'000u);
  EXPECT_EQ(info_rush::slots->at(0).ip, "host");
  EXPECT_EQ(info_rush::slots->at(1).slot_idx, 2);

  const std::string rooms =
      R"({"PT":"L2C_room_list2","ERN":[1,2],"ECN":[9],"BRN":[4,5,6],"BJE":["MEGA",null],"BJC":[1,2,3]})";
  EXPECT_EQ(Net::Process(rooms), "L2C_room_list2");
  EXPECT_TRUE(*info_rush::is_new_room_list);
  std::string list;
  for (const auto& room : *info_rush::rooms)
    list += fmt::format("{}:{}/{}/{}{} ", room.idx, room.lv, room.idx_room, room.num_user, room.room_eff);
  // Experts come before beginners and idx runs on across the levels. Where a list is too short the
  // number is 0, and a missing or null effect is empty.
  EXPECT_EQ(list, "0:2/1/9 1:2/2/0 2:0/4/0MEGA 3:0/5/0 4:0/6/0 ");

  for (const char* text : {"", "null", "[]", "{", R"({"PT":"L2C_room_list2","EC":-1})"})
    EXPECT_EQ(Net::Process(text), std::nullopt) << text;
  EXPECT_EQ(info_rush::rooms->size(), 5u);
  EXPECT_EQ(Net::Process(R"({"PT":"L2C_room_info"})"), "L2C_room_info");
  // The text was readable, so its type is returned; the missing fields show only in the log.
  game.expectLog("Failed - Process L2C_room_info");
  game.expectNoErrors();
}

TEST_F(RushPackets, ARoomTellsItsSeatsPicksAndWinner) {
  Net::Process(R"({"PT":"G2C_room_enter","WP":30,"WS":10,"PE":300,"PA":240})");
  EXPECT_EQ(Net::Process(R"({"PT":"G2C_room_enter","EC":-203,"WP":1})"), "G2C_room_enter");
  // The refusal -203 still returns its type, but its WP of 1 must not replace the 30.
  EXPECT_EQ(*info_rush::time_wait_pick, 30);
  EXPECT_EQ(*info_rush::time_disp_still_play, 240);

  info_jr_wheel& wheel = info_rush::wheel;
  wheel.is_end_pick = true;
  Net::Process(
      R"({"PT":"G2C_room_info","RS":"betting","FC":[70,71,72,73],"FB":["F123",""],"NK":["Guest","Guest","","Ann"]})");
  const info_jr_slot& room = info_rush::ranks;
  // Seat 0 keeps "Guest"; in seat 1 the same nick becomes "Player 1", as the empty one in seat 2
  // becomes "Player 2".
  EXPECT_THAT(room.nicks, ElementsAre("Guest", "Player 1", "Player 2", "Ann", testing::_, testing::_,
                                      testing::_, testing::_, testing::_, testing::_));
  EXPECT_EQ(room.fbids[0] + "/" + room.fbids[1], "123/");
  EXPECT_FALSE(wheel.is_end_pick) << "that was the wheel before";
  EXPECT_EQ(Net::MakeNick("", 70), "ME");

  Net::Process(R"({"PT":"G2C_wheel_pick","PC":1,"PL":[0,73,999,70]})");
  EXPECT_TRUE(wheel.is_end_pick);
  // Codes become seat numbers: 73 sits in seat 3 and 70 in seat 0. A free slice, the unknown code
  // 999 and slices past the end of the list are all -1.
  EXPECT_EQ(std::vector(wheel.pickers.begin(), wheel.pickers.begin() + 5), (std::vector{-1, 3, -1, 0, -1}));

  EXPECT_EQ(Net::Process(R"({"PT":"G2C_wheel_spin","PK":20,"FC":70,"IB":5})"), "G2C_wheel_spin");
  EXPECT_EQ(wheel.result_pick, -1) << "the wheel has no such slice";
  Net::Process(R"({"PT":"G2C_wheel_spin","PK":3,"FC":70,"IB":5})");
  EXPECT_EQ(*info_rush::jackpot_rush_inbox_id, 5u);
  Net::Process(R"({"PT":"G2C_wheel_spin","PK":1,"FC":73,"IB":6})");
  EXPECT_EQ(wheel.result_picker, 73u);
  // Another player won, so the inbox id 5 from the player's own win must not remain.
  EXPECT_EQ(*info_rush::jackpot_rush_inbox_id, 0u);
}

TEST_F(RushPackets, ASilentSocketIsAskedThenClosed) {
  Net::InitTime();
  for (int seconds = 0; seconds < 61; ++seconds) {
    game.frame(1);
    // Only the lobby gets an answer, so its line must survive the same 61 seconds that close the
    // room's.
    if (seconds == 40) Net::Process(R"({"PT":"L2C_pong"})");
    Net::ProcPing();
  }
  EXPECT_EQ(lines[0].sent.size(), 2u);
  EXPECT_TRUE(info_rush::sock_lobby->is_connect);
  EXPECT_FALSE(info_rush::sock_game->is_connect);
  EXPECT_EQ(lines[1].closedWith, 1000);
}

}  // namespace
}  // namespace tessarine
