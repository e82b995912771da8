// The event from its start in the lobby to the machine of a room, over scripted lines.
#include "engine/Clock.h"

#include "foundation/Def.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcMode.h"
#include "foundation/VersionSetter.h"
#include "foundation/info_game.h"
#include "foundation/info_obj.h"
#include "jackpot_rush/JR_Wheel.h"
#include "jackpot_rush/ProcJrNetwork.h"
#include "jackpot_rush/ProcJrRush.h"
#include "jackpot_rush/ProcRushConnect.h"
#include "jackpot_rush/ProcRushRank.h"
#include "jackpot_rush/RoomEntry.h"
#include "jackpot_rush/RushEvent.h"
#include "jackpot_rush/info_rush.h"
#include "machines/MachineGame.h"
#include "protocol/Lines.h"
#include "rewards/ProcJackpotInfo.h"
#include "shell/GUIManager.h"
#include "shell/ProcCmmPopup.h"
#include "shell/ProcPopup.h"
#include "slot/SlotInfo.h"
#include "slot/UIButton.h"

namespace tessarine {
namespace {

// Starts in the lobby with the event running and its first line open. The mode is set before
// RushEvent::Start, and the tests then play the server by feeding packets to the newest line.
class RushEventTest : public testing::Test {
 protected:
  static constexpr std::uint64_t me = 500;

  RushEventTest() {
    ProcPopup::Init();
    myInfo().FriendCode = me;
    ProcMode::mode = Def::MODE_LOBBY;
    RushEvent::Start();
    lines[0].events.opened();
  }
  // Does the main loop's part for the event. The lobby's processing depends on a mode that can
  // change under way, so it's checked at each frame. Tests that count seconds pass a frame of 1.
  void run(float seconds, float frame = 0.5f) {
    for (float time = 0; time < seconds; time += frame) {
      game.frame(frame);
      if (ProcMode::mode == Def::MODE_LOBBY) ProcRushConnect::Process();
      RushEvent::Process();
    }
  }
  // The event is given a second to notice the new screen. Going through the load mode first
  // matters, as a real change of screen does so too.
  void show(int screen) {
    ProcMode::mode = screen;
    run(1);
  }
  void say(const std::string& packet) {
    lines.last().events.text(packet);
    run(0.5f);
  }
  // Follows a player's way in: the request is sent when the line opens, the answer is handled, and
  // isInRoom is set before the machine loads, so that arriving there counts as joining. PE and PA
  // are the idle limits in seconds that the later tests run against. The popups are emptied twice,
  // for those of the entry and for those shown on arrival.
  void enterRoom() {
    RoomEntry::ConnectRoom([] { ProcJrNetwork::RoomEnter(1, 2); }, {});
    lines.last().events.opened();
    ProcJrNetwork::Process(R"({"PT":"G2C_room_enter","WP":30,"WS":10,"PE":300,"PA":240})");
    RoomEntry::End();
    ProcPopup::lst->clear();
    RushEvent::isInRoom = true;
    show(Def::MODE_LOAD_SLOT);
    show(Def::MODE_SLOT);
    run(4);
    ProcPopup::lst->clear();  // what greets a newcomer
  }
  // The player's own code is always among those in the room.
  void room(const std::string& state) {
    say(fmt::format(R"({{"PT":"G2C_room_info","RS":"{}","FC":[1,{}],"PN":[7,4]}})", state, me));
  }
  // A button of a notice; false when it isn't to be seen.
  bool press(const std::string& button) {
    const auto shown = info_obj::pn_modal->find(button);
    if (!shown->activeInScene()) return false;
    table.press(*shown);
    run(1);
    return true;
  }
  // An empty text means that the popup isn't on show.
  std::string notice(const char* popup) {
    const auto shown = info_obj::pn_modal->find(popup);
    return shown->activeInScene() ? shown->find("BG/txt_contents")->get<engine::Text>()->text : "";
  }
  // Whether the strip of other players' jackpots comes in.
  bool tellsOfAJackpot() {
    // Waits up to ten seconds, in twenty steps of half a second, and stops early once the strip is
    // there. A false answer therefore costs the whole wait.
    ProcJackpotInfo::Init();
    ProcJackpotInfo::Insert(0, "Maya", "Neon Nights", "f1", 101, 9'000, 37, "");
    const auto strip = info_obj::pn_infos->find("JackpotUser");
    for (int i = 0; i < 20 && !strip->active(); ++i) {
      run(0.5f);
      ProcJackpotInfo::Process();
    }
    return strip->active();
  }
  bool retry() { return press("PopupChoose/BG/btn_positive"); }

  // The table is declared before the lines and so is built first and destroyed last.
  MachineGame table{"S001", {}};
  Game& game = table.game;
  Lines lines;
};

// The offer waits behind a notice that is already up and comes in the frame after it's gone. A
// second list in the same visit offers nothing; leaving for a machine and coming back over a new
// line makes the offer due again.
TEST_F(RushEventTest, OffersItsRoomsOnceALobbyVisit) {
  ASSERT_EQ(lines[0].count("C2L_slot_list"), 1);
  const std::string machines = R"({"PT":"L2C_slot_list","DP":[1],"SL":[1]})";
  ProcPopup::Insert("Admin_Notice");
  say(machines);
  EXPECT_EQ(ProcPopup::lst->size(), 1u) << "the notice is read first";
  ProcPopup::lst->clear();
  run(0.5f);
  EXPECT_TRUE(ProcPopup::IsHavePopup());
  EXPECT_EQ(ProcPopup::lst->front().type, "jr_machine");
  ProcPopup::lst->clear();
  say(machines);
  EXPECT_FALSE(ProcPopup::IsHavePopup());

  show(Def::MODE_LOAD_SLOT);
  show(Def::MODE_SLOT);  // by its tile
  EXPECT_FALSE(ProcJrRush::go_welcome->active());
  show(Def::MODE_LOAD_LOBBY);
  show(Def::MODE_LOBBY);
  lines.last().events.opened();
  say(machines);
  EXPECT_TRUE(ProcPopup::IsHavePopup());
}

TEST_F(RushEventTest, TheWheelComesBetweenRoundsAndNeverTooLate) {
  enterRoom();
  EXPECT_FALSE(ProcRushRank::tf_rank->active());
  room("betting");
  EXPECT_TRUE(ProcRushRank::tf_rank->active());

  // With free games left the wheel has to wait. By the time they are over the picking has ended,
  // so the late state opens nothing and the machine spins on instead.
  slotInfo().IsRemainFreeGames(true);
  room("wheel_pick");
  EXPECT_FALSE(*JR_Wheel::Instance);
  say(R"({"PT":"G2C_wheel_pick","PC":1,"PL":[]})");
  slotInfo().IsRemainFreeGames(false);
  room("wheel_pick");
  EXPECT_FALSE(*JR_Wheel::Instance) << "the picking is over";
  EXPECT_EQ(lines.last().count("C2G_spin"), 1);

  // A new betting round clears the missed picking, so the next wheel opens.
  room("betting");
  room("wheel_pick");
  ASSERT_TRUE(*JR_Wheel::Instance);
  EXPECT_TRUE(table.slot->JackpotWheel);
  EXPECT_FALSE(tellsOfAJackpot()) << "over the wheel";
  // While the wheel is open the popups are moved far off to the side, and ResumeBetting brings
  // them back to 0.
  EXPECT_LT(info_obj::pn_popup->position().x, -5000);
  ProcJrRush::ResumeBetting();
  EXPECT_EQ(info_obj::pn_popup->position().x, 0);
  EXPECT_FALSE(table.slot->JackpotWheel);
  EXPECT_TRUE(tellsOfAJackpot());
}

// Each attempt has two chances to fail, by never opening and by opening without an answer, and the
// player is asked again within 31 seconds in either case.
TEST_F(RushEventTest, ALostLineIsAskedAboutUntilTheRoomAnswers) {
  enterRoom();
  lines.last().events.closed(1006);
  run(1);
  ASSERT_TRUE(retry());
  const std::size_t slow = lines.size() - 1;
  run(31);
  ASSERT_TRUE(retry()) << "it never opened";
  ASSERT_EQ(lines.size(), slow + 2);
  // The line given up on opens and closes late. Neither may touch the newer attempt, which goes on
  // to send its request, marked as a return by RC 1.
  lines[slow].events.opened();
  lines[slow].events.closed(1000);
  lines.last().events.opened();
  EXPECT_EQ(lines.last().count(R"("RC":1)"), 1);
  run(31);
  ASSERT_TRUE(retry()) << "it opened, and nobody answered";
  lines.last().events.opened();
  say(R"({"PT":"G2C_room_enter","EC":0,"PE":300,"PA":240})");
  run(31);
  EXPECT_EQ(notice("PopupChoose"), "");

  lines.last().events.closed(1006);
  run(1);
  ASSERT_TRUE(retry());
  lines.last().events.opened();
  // A full room ends the attempts. The player leaves only after closing the notice, so the reason
  // can be read first.
  say(R"({"PT":"G2C_room_enter","EC":-203})");
  EXPECT_EQ(notice("PopupOk"), "The selected room is\ncurrently full");
  EXPECT_FALSE(table.screen.is_exit);
  ASSERT_TRUE(press("PopupOk/BG/btn_close"));
  EXPECT_TRUE(table.screen.is_exit);
  run(2);
  EXPECT_EQ(*ProcMode::mode, Def::MODE_LOAD_LOBBY);
}

// Both questions share a panel, and no request goes on before the failed one is answered.
TEST_F(RushEventTest, AFailedRequestAndALostLineAreBothAskedAbout) {
  enterRoom();
  const auto fail = [] { GUIManager::Instance().ShowRoundError(); };
  // The failed request is up first, so the question about the line has to wait until it's
  // answered.
  fail();
  lines.last().events.closed(1006);
  run(1);
  EXPECT_EQ(notice("PopupChoose"), "");
  ASSERT_TRUE(press("UIPopup/Answers/First"));
  ASSERT_NE(notice("PopupChoose"), "");
  // Now the failed request comes on top of the question about the line, which must still be there
  // to answer afterwards.
  fail();
  ASSERT_TRUE(press("UIPopup/Answers/First"));
  ASSERT_TRUE(retry());
  lines.last().events.closed(1006);
  run(0.5f);
  fail();
  // The choice to leave is made while the failed request is unanswered, so the exit is held back
  // until that answer comes.
  ProcCmmPopup::ClickButton(2);
  run(1);
  EXPECT_FALSE(table.screen.is_exit);
  ASSERT_TRUE(press("UIPopup/Answers/First"));
  EXPECT_TRUE(table.screen.is_exit);
}

// No line was ever opened to the room here, so the loss happens before the machine is there. It
// must not be forgotten on the way.
TEST_F(RushEventTest, ALineLostOnTheWayToTheMachineIsAskedAboutThere) {
  RushEvent::isInRoom = true;
  show(Def::MODE_LOAD_SLOT);
  show(Def::MODE_SLOT);
  EXPECT_TRUE(retry());
}

// The popups are out of sight under the wheel, so a question couldn't be answered. The player is
// taken out without one.
TEST_F(RushEventTest, ALineLostUnderTheWheelEndsInTheLobby) {
  enterRoom();
  room("wheel_pick");
  ASSERT_TRUE(table.slot->JackpotWheel);
  lines.last().events.closed(1006);
  run(0.5f);
  EXPECT_EQ(notice("PopupChoose"), "");
  EXPECT_TRUE(table.screen.is_exit);
  run(2);
  EXPECT_EQ(*ProcMode::mode, Def::MODE_LOAD_LOBBY);
  game.expectNoErrors();
}

// The limits are the room's: a warning after 240 idle seconds and the cut at 300, which leaves the
// minute shown.
TEST_F(RushEventTest, AnIdlePlayerIsWarnedThenCut) {
  enterRoom();
  // Answering each second keeps a silent line from ending the stay, so that idleness alone is
  // tested.
  const auto pong = [this] { lines.last().events.text(R"({"PT":"G2C_pong"})"); };
  const auto idle = [&](int seconds) {
    for (int i = 0; i < seconds; ++i) pong(), run(1, 1);
  };
  // These 250 seconds pass the warning limit but don't count. The 230 that follow stay below it,
  // which they wouldn't if the earlier time had been added.
  table.slot->uiButton->InteractableSpinBtn(false);  // nobody is idle who can't press spin
  idle(250);
  EXPECT_FALSE(ProcJrRush::go_still_playing->active());
  table.slot->uiButton->InteractableSpinBtn(true);
  idle(230);
  EXPECT_FALSE(ProcJrRush::go_still_playing->active());
  // The count isn't set back to zero by this: the warning is up after 150 more seconds, not 240.
  // From there 58 seconds keep the player and 3 more cut him.
  ProcJrRush::CutFront();
  idle(150);
  ASSERT_TRUE(ProcJrRush::go_still_playing->active());
  EXPECT_EQ(ProcJrRush::left_time->text, "Limit Time 01:00");
  idle(58);
  EXPECT_FALSE(table.screen.is_exit);
  const std::uint64_t before = myInfo().Chip();
  // Coins still waiting in the popup have to be credited on the way out, or they would be lost
  // with it.
  info_game::lv_up_get_coin = 500;  // its popup is open, and goes with him
  idle(3);
  EXPECT_TRUE(table.screen.is_exit);
  EXPECT_EQ(myInfo().Chip(), before + 500);
  EXPECT_EQ(lines.last().closedWith, 1000);
  EXPECT_EQ(notice("PopupChoose"), "");
}

// Without PE and PA there is no limit; a missing value must not be taken as a limit of zero
// seconds already reached.
TEST_F(RushEventTest, ARoomWithoutALimitCutsNobody) {
  enterRoom();
  say(R"({"PT":"G2C_room_enter"})");
  run(20);
  EXPECT_FALSE(ProcJrRush::go_still_playing->active());
  EXPECT_FALSE(table.screen.is_exit);
}

// ---- its servers' maintenance ----

class RushMaintenance : public RushEventTest {
 protected:
  // Replaces the earlier schedule with one relative to now, written in the server's Korean form.
  // Popups and log are cleared before the download, so that what a test finds comes from this
  // schedule.
  void schedule(int from, int to, const char* version = "1.0.0") {
    const auto now = static_cast<std::int64_t>(engine::Clock::utcNow());
    game.forget("json/check_jr_");
    game.answer("json/check_jr_", {fmt::format(R"({{"start":"{}","end":"{}","version":"{}"}})",
                                               Game::korean(now + from), Game::korean(now + to), version)});
    ProcPopup::lst->clear();
    game.clearLog();
    ProcRushConnect::Download();
    run(1);
  }
};

// With 20 minutes to go the 30-minute warning is already past and must not be said late. The line
// opened shortly before the start stays up until then and is closed normally, with 1000.
TEST_F(RushMaintenance, IsWarnedOfThenClosesTheLines) {
  schedule(20 * 60, 60 * 60);
  run(20 * 60 - 20, 1);
  info_rush::sock_lobby->Connect("lobby", 1, {}, {});
  lines.last().events.opened();
  run(19, 1);
  EXPECT_EQ(lines.last().closedWith, 0);
  run(2, 1);
  EXPECT_EQ(lines.last().closedWith, 1000);
  game.expectNoLog("in 30 minutes");
  game.expectLogs({"in 15 minutes", "in 1 minutes", "shut down in 10", "shut down in 1", "KickJrRush"});
}

TEST_F(RushMaintenance, UnderWayItIsSaidAtOnce) {
  schedule(-60, 60);
  ASSERT_TRUE(ProcPopup::IsHavePopup());
  EXPECT_EQ(ProcPopup::lst->front().type, "jr_Maintenance");
  // A window that is over, or one whose version doesn't concern this client, gives no popup though
  // it has begun.
  for (const auto& [from, to, version] : {std::tuple(-60, -30, "1.0.0"), std::tuple(-60, 60, "99.0.0")}) {
    schedule(from, to, version);
    EXPECT_FALSE(ProcPopup::IsHavePopup()) << version;
  }
}

// Joining and the wait take about 21 seconds, so the start passes while the wheel is open. The
// line is held for it, and ResumeBetting closes it at once, before another frame runs; leaving the
// machine follows within a second.
TEST_F(RushMaintenance, WaitsUntilTheWheelHasClosed) {
  schedule(20, 600);
  enterRoom();
  room("wheel_pick");
  ASSERT_TRUE(table.slot->JackpotWheel);
  run(14);
  game.expectLog("shut down in 1");
  EXPECT_TRUE(info_rush::sock_game->is_connect);
  ProcJrRush::ResumeBetting();
  EXPECT_FALSE(info_rush::sock_game->is_connect);
  run(1);
  EXPECT_TRUE(table.screen.is_exit);
}

}  // namespace
}  // namespace tessarine
