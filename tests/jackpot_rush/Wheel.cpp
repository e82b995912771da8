// The room's wheel over a machine, from the first pick to the coins.
#include <cmath>

#include "foundation/ContainerProcess.h"
#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcMode.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "jackpot_rush/JR_Wheel.h"
#include "jackpot_rush/JR_WheelPiece.h"
#include "jackpot_rush/ProcJrNetwork.h"
#include "jackpot_rush/ProcRushWheel.h"
#include "lobby/ProcShareFeed.h"
#include "lobby/SocialNetwork.h"
#include "lobby/social/ProcFacebookPic.h"
#include "machines/MachineGame.h"
#include "protocol/Lines.h"
#include "rewards/ProcBankroll.h"
#include "rewards/ProcCoin.h"
#include "shell/ApplicationManager.h"
#include "shell/ProcPopup.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

using States = JR_Wheel::States;

// Plays a room's server by hand: begin seats the players and starts the wheel, picks says who owns
// which slice, and lands names the result. Time passes only through until and what is built on it,
// or through the game's own frames.
class RushWheel : public testing::Test {
 protected:
  static constexpr std::uint64_t me = 500, host = 501, other = 502;
  static constexpr std::uint64_t prize = 3'000'000, balance = 1'000'000;

  RushWheel() {
    ApplicationManager::Instance().isOnLine = true;
    ProcMode::mode = Def::MODE_SLOT;
    myInfo().FriendCode = me;
    info_rush::Init();
    info_rush::sock_game->Connect("room", 1, {}, {});
    lines.last().events.opened();
    tell(R"({"PT":"G2C_room_enter","WP":30,"WS":10,"PE":300,"PA":240})");
  }

  static void tell(const std::string& packet) { ProcJrNetwork::Process(packet); }
  // The players in the order of their seats; the first is the host.
  void begin(const std::vector<std::uint64_t>& seats) {
    // PN gives the first seat 7 picks, the second 4 and the third 2.
    tell(fmt::format(R"({{"PT":"G2C_room_info","RS":"wheel_pick","JC":{},"FC":[{}],"PN":[7,4,2]}})", prize,
                     fmt::join(seats, ",")));
    // A test may begin several times, so the wheel before is ended and a frame passes before the
    // new one starts.
    ProcRushWheel::PickEnd();
    game.frame();
    // Set by hand after PickEnd; mode is back at 0 once a wheel is over.
    info_rush::wheel->mode = 1;
    info_rush::wheel->is_end_pick = false;
    ProcRushWheel::PickStart();
  }
  // Slices past the given owners get code 0, which means free. The list is taken by value because
  // it is resized here.
  static void picks(std::vector<std::uint64_t> owners, bool isOver) {
    owners.resize(rushSlices);
    tell(fmt::format(R"({{"PT":"G2C_wheel_pick","PC":{},"PL":[{}]}})", int(isOver), fmt::join(owners, ",")));
  }
  static void lands(int slice, std::uint64_t winner) {
    tell(fmt::format(R"({{"PT":"G2C_wheel_spin","PK":{},"FC":{},"IB":77}})", slice, winner));
  }
  // Looks at the condition before each frame and once more at the end, so one that already holds
  // costs no time. Each frame of the game is followed by one step of the wheel, which does not run
  // by itself here.
  bool until(const std::function<bool()>& condition, float seconds = 40, float frame = Game::frameTime) {
    for (float time = 0; time < seconds && !condition(); time += frame) {
      game.frame(frame);
      ProcRushWheel::Process();
    }
    return condition();
  }
  void wait(float seconds) {
    until([] { return false; }, seconds);
  }
  // The state is looked at once a frame, so the state asked for must last until the next look.
  bool comesTo(States state) {
    return until([=] { return wheel().state == state; });
  }
  static void turn() {  // without waiting for the picks
    wheel().get<engine::Animator>()->play("JackpotRush_ani_07_you_not_host_end");
  }
  static JR_Wheel& wheel() { return **JR_Wheel::Instance; }
  static std::string text(const char* path) { return wheel().find(path)->get<engine::Text>()->text; }
  void press(const char* path) { table.press(*wheel().find(path)); }
  // game refers into table, so table has to be declared first.
  MachineGame table{"S001", {}};
  Game& game = table.game;
  Lines lines;
};

TEST_F(RushWheel, EverySliceCanComeToRestUnderThePointer) {
  for (int slice = 0; slice < static_cast<int>(rushSlices); ++slice) {
    begin({host, me, other});
    picks({me, host, other}, true);
    turn();
    wait(0.5f);
    lands(slice, 0);
    // Odd slices run at 8 frames a second and even ones at 64, so the place of rest must not
    // depend on the frame's length.
    ASSERT_TRUE(until([] { return wheel().state == States::Result; }, 60, slice % 2 ? 0.125f : 1 / 64.0f));
    const auto& landed = *wheel().arrWheelPieces[slice];
    // The slice at rest points to 90 degrees. The remainder folds full turns away: 449.995 gives
    // -0.005, which is near enough to 0.
    EXPECT_NEAR(std::remainder(landed.object().worldAngle() - 90, 360), 0, 0.01) << slice;
    EXPECT_EQ(text("Box/Box_bg/Jackpot_winner/Text_nickname"), landed.nickName) << slice;
    // The packet named code 0 as winner, yet slice 0 counts as won: here the slice's owner
    // decides, and the player owns only that one.
    EXPECT_EQ(wheel().winner, slice == 0);
  }
}

TEST_F(RushWheel, TheHostPicksAndTurns) {
  begin({me, other});
  // Tries a bet button and the exit key while the wheel is up. Neither may change the bet or open
  // a popup.
  const int bet = slotInfo().BetIndex;
  table.slot->OnClickBetDownButton();
  table.screen.ExitPopup();
  EXPECT_EQ(slotInfo().BetIndex, bet) << "the machine is deaf to keys";
  EXPECT_FALSE(ProcPopup::IsHavePopup());
  ASSERT_TRUE(comesTo(States::Pick));
  table.press(wheel().arrWheelPieces[3]->object());
  EXPECT_EQ(lines.last().count(R"("PT":"C2G_wheel_pick","PK":3)"), 1);
  EXPECT_FALSE(wheel().arrWheelPieces[3]->IsSelect) << "the server has not said so";
  picks({other, 0, 0, me}, false);
  wait(1);
  EXPECT_TRUE(wheel().arrWheelPieces[3]->IsSelect);
  // The first seat has 7 picks and the server has confirmed one, so 6 are left.
  EXPECT_EQ(text("Box/Box_bg/Picking/bg_pick_left/Text_picks_left_number"), "6");
  table.press(wheel().arrWheelPieces[0]->object());
  for (int times = 0; times < 2; ++times) press("Box/Box_bg/Picking/btn_green");
  EXPECT_EQ(lines.last().count("C2G_wheel_pick"), 2)
      << "a taken slice, and a second press before the first is answered";
  // The green button asks with 99 in place of a slice. With the tap on slice 3 that makes two
  // requests; the tap on slice 0, which the other player owns, sent nothing.
  EXPECT_EQ(lines.last().count(R"("PK":99)"), 1);

  // The other player's slice and all seven of his own. Slice 9 stays without an owner and so reads
  // "Next Chance".
  picks({other, me, me, me, me, me, me, me}, true);
  ASSERT_TRUE(comesTo(States::SpinReady));
  EXPECT_EQ(wheel().arrWheelPieces[9]->nickName_Text->text, "Next Chance");
  wait(2);
  // The second press comes before any result and must not ask again.
  for (int times = 0; times < 2; ++times) press("wheel_base/zoom_in_layer/spin_folder/btn_spin");
  EXPECT_EQ(lines.last().count("C2G_wheel_spin"), 1);
  lands(5, me);
  ASSERT_TRUE(comesTo(States::Result));
  EXPECT_TRUE(wheel().winner);
}

TEST_F(RushWheel, AGuestsPictureStandsInUntilTheSocialNetworksIsThere) {
  const auto network = SocialNetwork::use();
  ProcFacebookPic::Init();
  begin({host, me});
  // Comes after begin to give the host's seat a social id. The F in front is dropped, so the
  // picture is looked up as 100001.
  tell(R"({"PT":"G2C_room_info","FC":[501,500],"FB":["F100001"]})");
  ASSERT_TRUE(comesTo(States::Pick));
  picks({host}, false);
  wait(0.25f);
  const JR_WheelPiece& slice = *wheel().arrWheelPieces[0];
  EXPECT_EQ(slice.thumbnail, info_obj::cp->img_guest);
  // The network and the picture loader need turns of their own. Eight rounds of a quarter second
  // give the picture time to arrive and replace the guest's.
  for (int frame = 0; frame < 8; ++frame) {
    network->step();
    ProcFacebookPic::Process();
    wait(0.25f);
  }
  EXPECT_TRUE(slice.IsImage);
  EXPECT_EQ(slice.thumbnail, ProcFacebookPic::GetSprite("100001"));
}

TEST_F(RushWheel, ItTurnsByItselfWhenTheHostWaits) {
  begin({me, other});
  picks({me, other}, true);
  ASSERT_TRUE(comesTo(States::SpinReady));
  // He is the host but presses nothing; the request has to go out within 8 seconds all the same,
  // and only once.
  EXPECT_TRUE(until([&] { return lines.last().count("C2G_wheel_spin") == 1; }, 8));
}

TEST_F(RushWheel, AGuestSeesItTurnOnceTheResultIsThere) {
  begin({host, me});
  picks({me, host}, true);
  ASSERT_TRUE(comesTo(States::SpinReady));
  wait(2);
  // A guest has no say in the start: two seconds on, the wheel still waits for the server's
  // result.
  EXPECT_EQ(wheel().state, States::SpinReady);
  lands(1, host);
  ASSERT_TRUE(comesTo(States::Result));
  EXPECT_EQ(lines.last().count("C2G_wheel_spin"), 0);
  wait(1);
  press("Box/Box_bg/Jackpot_winner/btn_Continue");
  EXPECT_TRUE(until([] { return info_rush::wheel->mode == 0; }, 5)) << "the machine goes on";
  // The host won, so there is no prize for the player to claim.
  EXPECT_EQ(game.countRequests("inbox.php"), 0);
  game.expectNoErrors();
}

TEST_F(RushWheel, ARoomThatSaysNothingMoreIsGivenUp) {
  const auto ends = [&](States silent) {
    // For the silent spin the player must be the host, because his own wheel then turns without a
    // result. In the other two cases he is a guest waiting for the room.
    begin({silent == States::Spin ? me : host, silent == States::Spin ? host : me});
    if (silent != States::Pick) picks({me, host}, true);
    // The flag would still be set from the round before, and that round may have ended the socket
    // too, so both are renewed before the wait.
    info_rush::is_force_close = false;
    info_rush::sock_game->Connect("room", 1, {}, {});
    lines.last().events.opened();
    return until([] { return *info_rush::is_force_close; }, 90);
  };
  for (const States silent : {States::Pick, States::SpinReady, States::Spin}) {
    EXPECT_TRUE(ends(silent)) << static_cast<int>(silent);
  }
}

// ---- the prize ----

TEST_F(RushWheel, ThePrizeComesInOnce) {
  constexpr std::uint64_t bonus = 20'000;
  ProcBankroll::Init();
  ProcCoin::Init();
  const auto network = SocialNetwork::use();
  game.answer("info_feed.json", {R"({"jr_rush":"j","wins":["a","b","c","d"]})"});
  ProcShareFeed::Init();
  game.run(0.5f);
  ProcShareFeed::Process();
  // CH is the whole balance after the payment and not an amount to add. Being shared pays prize
  // and bonus in one answer, 3,020,000, so the inbox must then be left alone.
  const std::string collected = fmt::format(R"({{"EC":0,"CH":{},"IC":{},"IN":1}})", balance + prize, prize);
  const std::string shared =
      fmt::format(R"({{"EC":0,"CH":{},"RC":{},"RN":1}})", balance + prize + bonus, prize + bonus);
  // An empty reward on a signed-in player who presses means that the network stays silent. claims
  // counts the requests to inbox.php, and coins is what the balance must gain.
  const struct {
    const char* end;
    bool isSignedIn, presses, leaves;
    std::string reward;
    int claims;
    std::uint64_t coins;
  } cases[] = {
      {"the player closes", false, true, false, "", 1, prize},
      {"the countdown does", true, false, false, "", 1, prize},
      {"the wheel has gone", false, true, true, "", 1, prize},
      {"shared", true, true, false, shared, 0, prize + bonus},
      {"shared for nothing", true, true, false, R"({"EC":-210})", 1, prize},
      {"the network never answers", true, true, false, "", 1, prize},
  };
  for (const auto& end : cases) {
    SCOPED_TRACE(end.end);
    network->signedIn = end.isSignedIn;
    myInfo().Chip(balance);
    myInfo().OldChip = balance;
    // Answers left from the case before would otherwise be given in this one.
    for (const char* script : {"inbox.php", "facebook_share_reward.php"}) game.forget(script);
    game.answer("inbox.php", {collected, 0.5f});
    if (!end.reward.empty()) game.answer("facebook_share_reward.php", {end.reward, 0.5f});
    // The count runs on through all cases, so only the difference belongs to this one.
    const int before = game.countRequests("inbox.php");

    begin({me, other});
    picks({me}, true);
    turn();
    lands(0, me);
    ASSERT_TRUE(comesTo(States::Result));
    wait(3);
    if (end.presses && end.isSignedIn && end.reward.empty()) network->next(SocialNetwork::Answer::Silence);
    // Pressed twice, since a second press must not bring a second payment.
    for (int times = 0; end.presses && times < 2; ++times) press("Box/Box_bg/Jackpot_winner/btn_Collect");
    // The wheel goes before the inbox has answered, and the prize must arrive nevertheless.
    if (end.leaves) ProcRushWheel::PickEnd();
    wait(15);
    // Starting from 1,000,000 he ends with 4,020,000 if the sharing was rewarded and with
    // 4,000,000 in all the other cases.
    EXPECT_EQ(myInfo().Chip(), balance + end.coins);
    EXPECT_EQ(game.countRequests("inbox.php") - before, end.claims);
    EXPECT_FALSE(info_game::is_sharing);
    EXPECT_FALSE(table.slot->JackpotWheel) << "the machine goes on";
  }
  game.expectNoErrors();
  // 77 is the inbox id that came with the result, and the claim has to name it.
  EXPECT_NE(game.lastBody("inbox.php").find("77"), std::string::npos);
}

}  // namespace
}  // namespace tessarine
