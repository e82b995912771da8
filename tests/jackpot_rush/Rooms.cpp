// The event's room list, its pages and the ranking, with a finger on them.
#include <gmock/gmock.h>

#include "foundation/ContainerProcess.h"
#include "foundation/ProcInput.h"
#include "jackpot_rush/ProcJrNetwork.h"
#include "jackpot_rush/ProcRushRank.h"
#include "jackpot_rush/info_rush.h"
#include "machines/MachineGame.h"
#include "protocol/Lines.h"
#include "shell/Lobby.h"
#include "shell/UILoading.h"
#include "slot/ProcRapidSpin.h"

namespace tessarine {
namespace {

using testing::AllOf, testing::ElementsAre, testing::HasSubstr;

class RushPopups : public LobbyTest {
 protected:
  // Init comes after enter, so each test finds the event's state fresh with the lobby already
  // there.
  RushPopups() {
    enter();
    info_rush::Init();
  }
  static void tell(const std::string& packet) { ProcJrNetwork::Process(packet); }
  // An empty string means that no notice is on the screen.
  static std::string notice() {
    const auto popup = info_obj::pn_modal->find("PopupOk");
    return popup->activeInScene() ? text(popup->find("BG/txt_contents")) : "";
  }

  // The finger goes down at from and moves in eight equal steps. From -200 to 500 that is 87.5 a
  // frame.
  void drag(engine::Vec2 from, engine::Vec2 to) {
    for (int i = 0; i <= 8; ++i) {
      engine::Input::feedPointer(from + (to - from) * (static_cast<float>(i) / 8), true);
      game.frame(0.02f);
    }
    game.run(0.5f);  // it rests before it lets go
    engine::Input::feedPointer(to, false);
    game.frame();
  }

  Lines lines;
};

class RushRooms : public RushPopups {
 protected:
  // One machine with 25 lines: least bets of 2,500, 50,000 and 500,000 a spin.
  RushRooms() {
    // The lobby must connect first: the tests find its line at lines[0], and a room's line at
    // last().
    info_rush::sock_lobby->Connect("lobby", 1, {}, {});
    lines[0].events.opened();
    tell(R"({"PT":"L2C_slot_list","DP":[1],"SL":[1],"LN":[25],"BTB":[100],"BTR":[2000],"BTH":[20000],)"
         R"("IP":["host"],"PO":[7]})");
    show("jr_machine");
    rooms(5);
    game.run(1);
  }
  // One room each for experts and regulars, the others for beginners. All have the same jackpot.
  void rooms(int number, const std::string& jackpot = "3000000") {
    // Beginners' rooms are numbered from 4, so rooms(5) lists 1, 2, 4, 5 and 6. The number must be
    // at least 2, for the expert's and the regular's room. Only the first beginners' room gets a
    // head count and a progress.
    std::vector<std::string> numbers, jackpots;
    for (int i = 0; i < number - 2; ++i) {
      numbers.push_back(std::to_string(i + 4));
      jackpots.push_back(jackpot);
    }
    // Doubled braces come out as single ones in the JSON. {0} is the one jackpot used for both the
    // expert's and the regular's room.
    tell(fmt::format(R"({{"PT":"L2C_room_list2","ERN":[1],"EJE":["GRAND"],"EJC":[{0}],"RRN":[2],"RJC":[{0}],)"
                     R"("BRN":[{1}],"BCN":[9],"BJR":[40],"BJC":[{2}]}})",
                     jackpot, fmt::join(numbers, ","), fmt::join(jackpots, ",")));
    game.run(0.5f);
  }
  // Rows count from 1, while the entry buttons count from 0: btn_1 is the second room, the regular
  // one.
  static engine::Ref<engine::Object> row(int number) {
    return (*ProcPopup::go_current)->find(fmt::format("area_scroll/Content/item_{}", number));
  }
  // The room's socket has to be the newest line, or the answer reaches the wrong one.
  void answerEntry(int code) {
    lines.last().events.text(fmt::format(R"({{"PT":"G2C_room_enter","EC":{}}})", code));
    game.run(0.5f);
  }
};

TEST_F(RushRooms, AreListedByLevelAndTheFirstWorthwhileOneIsMarked) {
  EXPECT_EQ(text(row(1)->find("txt_lv")), "EXPERT 1");
  EXPECT_TRUE(row(1)->find("Jackpot_Grade/txt_grand")->active());
  EXPECT_FALSE(row(1)->find("Jackpot_Grade/txt_jackpot")->active());
  EXPECT_EQ(text(row(3)->find("txt_lv")), "BEGINNER 4");
  EXPECT_EQ(text(row(3)->find("txt_num_person")), "9 / 10");
  EXPECT_EQ(text(row(3)->find("txt_prot_progress")), "40%");
  EXPECT_EQ(text(row(3)->find("txt_min_bet")), "Min Total Bet     2,500");
  for (int i = 1; i <= 5; ++i) EXPECT_FALSE(row(i)->find("most_badge")->active()) << "he is too poor for any";
  const auto list = row(1)->parent();
  EXPECT_EQ(list->position().y, -137.5f) << "the top";

  // 125,000 is fifty times the beginners' least bet of 2,500, so row 3 is the first he can afford.
  // The rows above it ask for more, and the later ones are left unmarked because only one badge is
  // given.
  myInfo().Chip(125'000);
  rooms(9);
  for (int i = 1; i <= 9; ++i) EXPECT_EQ(row(i)->find("most_badge")->active(), i == 3) << i;
  drag({0, -200}, {0, 500});
  const float scrolled = list->position().y;
  EXPECT_GT(scrolled, 0);
  // The same nine rooms come again with another jackpot. The rows must show it while the list
  // stays where the finger left it.
  rooms(9, "7000000");
  EXPECT_EQ(text(row(9)->find("txt_num_jackpot")), "7,000,000");
  EXPECT_EQ(list->position().y, scrolled) << "news don't move the list";
  press("btn_refresh");
  EXPECT_THAT(lines[0].sent.back(), HasSubstr("C2L_room_list2"));
}

TEST_F(RushRooms, APoorPlayerHearsWhatARoomAsksFor) {
  press("btn_1");
  EXPECT_THAT(notice(), HasSubstr("2,500,000</color> coins is required\nto join the <color=yellow>REGULAR<"));
  // Still only the lobby's line: he is turned down before a socket to the room is opened.
  EXPECT_EQ(lines.size(), 1u);
}

// While the way into the room opens, a new list comes and has other rooms in the same places. Once the room
// has let him in, his machine is being selected, and the lobby's line may break.
TEST_F(RushRooms, TheOneThatWasPickedIsEntered) {
  // Exactly what the regular room asks for, fifty times 50,000, so the limit itself lets him in.
  myInfo().Chip(2'500'000);
  game.answer("slot_select.php", {R"({"EC":0,"BT":[100],"BL":[1],"JD":[],"JC":[]})", 2});
  press("btn_1");
  // The address is put together from the machine's IP and PO in the slot list.
  ASSERT_EQ(lines.last().url, "wss://host:7");
  // After these two packets the second place holds beginners' room 9. The entry sent below must
  // still name level 2 and room 2, as they were when he pressed.
  rooms(3);
  tell(R"({"PT":"L2C_room_list2","BRN":[8,9]})");
  lines.last().events.opened();
  game.frame();
  EXPECT_THAT(lines.last().sent, ElementsAre(HasSubstr(R"("BK":2,"RN":2,"RC":0)")));
  answerEntry(0);
  // In the URL-encoded body these are ":2000,", the regular level's bet per line, and "JR":1.
  EXPECT_THAT(game.lastBody("slot_select.php"), AllOf(HasSubstr("%3A2000%2C"), HasSubstr("%22JR%22%3A1")));
  // 1006 is the WebSocket code for a line that broke without a goodbye. At this point it must not
  // stop the change to the machine, and the room's socket has to outlive it.
  lines[0].events.closed(1006);
  game.run(4);
  game.expectLog("set game mode 1 -> 3");
  EXPECT_EQ(myInfo().SlotIndex, 1);
  EXPECT_TRUE(info_rush::sock_game->is_connect);
  EXPECT_FALSE(info_rush::sock_lobby->is_connect);
}

TEST_F(RushRooms, ThatRefuseOrStaySilentLeaveTheListUsable) {
  myInfo().Chip(2'500'000);
  // Checks the notice and that the loading screen has gone, then closes the notice so that the
  // list can take the next press. Each attempt below relies on this.
  const auto expectNotice = [&](const char* part) {
    EXPECT_THAT(notice(), HasSubstr(part));
    EXPECT_FALSE(gui().uiLoading->goDataLoading->active()) << part;
    press("btn_close", *info_obj::pn_modal);
    game.run(1);
  };
  press("btn_1");
  // The line breaks before it has opened.
  lines.last().events.closed(1006);
  game.frame();
  expectNotice("You don't have access");
  press("btn_1");
  // This time the socket neither opens nor closes, so only the wait running out can end the
  // attempt. 31 seconds are enough for that.
  game.run(31);
  expectNotice("You don't have access");
  press("btn_1");
  // The attempt before was given up, so this press has made a new line that must be opened.
  lines.last().events.opened();
  answerEntry(-203);
  expectNotice("currently full");
  press("btn_1");
  // No opened event is needed here: the room refused the last entry, but its socket is still open
  // and is used again.
  answerEntry(-204);
  expectNotice("try again shortly");
  press("btn_1");
  game.run(31);  // the socket is open, the room says nothing
  expectNotice("You don't have access");
  EXPECT_EQ(popup(), "jr_machine");
}

TEST_F(RushRooms, WithoutTheLobbysLineTheListCloses) {
  myInfo().Chip(2'500'000);
  press("btn_1");
  // The lobby's line breaks while the room's socket is still connecting, which ends both the list
  // and the entry.
  lines[0].events.closed(1006);
  game.run(2);
  EXPECT_EQ(popup(), "");
  game.expectLog("Popup Insert - jr_connection_lost");
  EXPECT_FALSE(gui().uiLoading->goDataLoading->active());
  // The room's socket opens too late. The entry was dropped with the list, so it must not count as
  // connected.
  lines.last().events.opened();
  EXPECT_FALSE(info_rush::sock_game->is_connect);
}

TEST_F(RushPopups, ThePagesTurnByButtonsAndByFinger) {
  show("jr_info");
  game.run(1);
  // Waits for the turn to finish, then draws the three dots as text, "o" for a lit one. ".o." is
  // the second page; two lit dots would show up as a mismatch.
  const auto page = [&] {
    game.run(1.5f);
    std::string dots;
    for (int i = 1; i <= 3; ++i) {
      const auto dot = (*ProcPopup::go_current)->find("navi" + std::to_string(i));
      dots += dot->get<engine::Image>()->color.b > 0.5f ? 'o' : '.';
    }
    return dots;
  };
  EXPECT_EQ(page(), "o..");
  press("btn_next");
  EXPECT_EQ(page(), ".o.");
  // 450 to the left turns one page forward, as btn_next does.
  drag({200, 0}, {-250, 0});
  EXPECT_EQ(page(), "..o");
  // On the last page the button has nowhere to go and must not wrap round to the first.
  press("btn_next");
  EXPECT_EQ(page(), "..o");
  press("btn_back");
  EXPECT_EQ(page(), ".o.");
  press("btn_continue");
  game.run(1);
  EXPECT_EQ(popup(), "");
  show("jr_info");
  EXPECT_EQ(page(), "o..") << "from the beginning";
}

// The players of a room, beside its machine. The one who plays has the code 70.
class RushRanking : public testing::Test {
 protected:
  RushRanking() {
    myInfo().FriendCode = 70;
    ProcRushRank::tf_rank = rank;
  }
  // Only the codes vary; the other lists are for three seats at most, so later seats have no name,
  // picture or coins. Process stores the packet in info_rush, and ApplyData then brings it to the
  // panel.
  void seats(const std::string& codes) {
    ProcJrNetwork::Process(fmt::format(R"({{"PT":"G2C_room_info","JR":100,"FC":[{}],"TM":[5,0,7],)"
                                       R"("FB":["","F123",""],"NK":["Ann","Bo","Guest"],)"
                                       R"("WC":[12000000,500],"PN":[7,3,2]}})",
                                       codes));
    ProcRushRank::ApplyData();
  }
  // The ranking is driven by hand here, one Process before each frame, so changes on the panel
  // need this wait to show.
  void wait(float seconds = 0.5f) {
    for (float time = 0; time < seconds; time += Game::frameTime) {
      ProcRushRank::Process();
      ProcInput::Reset();
      table.game.frame();
    }
  }
  void press(const char* button) {
    table.press(*rank->findDeep(button));
    wait();
  }
  // Joins the names of what is visible in the folded panel, leaving out the detail button. One
  // place gives "num_ranking 9", two at once would give both names, and a closed panel gives
  // nothing.
  std::string place() const {
    std::string shown;
    for (const auto& child : rank->find("step_1")->children())
      if (child->activeInScene() && child->name() != "btn_detail") shown += child->name();
    return shown;
  }
  engine::Ref<engine::Object> line(int number) const {
    return rank->find(fmt::format("step_2/Scroll/Contents/Item_{}", number));
  }
  std::string text(int number, const char* path) const {
    return line(number)->find(path)->get<engine::Text>()->text;
  }

  // Must stay above rank: members are made in the order of declaration, and rank is looked up in
  // the scene the table has set up.
  MachineGame table{"S001", {}};
  const engine::Ref<engine::Object> rank = engine::Scene::find("Canvas2D")->find("Panel1_SlotJR/Rank");
};

TEST_F(RushRanking, OpensAtThePlayersLineAndFoldsAgain) {
  // His code 70 comes last of nine, far enough down that the list has to scroll to him.
  seats("71,72,73,74,75,76,77,78,70");
  ProcRushRank::SetMode(ProcRushRank::MODE_STEP_1);
  ProcRushRank::Show();
  wait();
  EXPECT_EQ(place(), "num_ranking 9");
  press("btn_detail");
  ASSERT_TRUE(line(9)->find("itsme")->activeInScene());
  EXPECT_FALSE(line(8)->find("itsme")->active());
  const auto view = rank->find("step_2/Scroll");
  const engine::Vec3 title = rank->find("step_2/txt_player")->worldPosition();
  // Dividing by the canvas unit turns the world position into the pointer's coordinates, which
  // IsButton takes.
  EXPECT_TRUE(ProcRapidSpin::IsButton(engine::Vec2{title.x, title.y} * (1 / engine::Canvas::unit)))
      << "a touch there would spin";
  // A line is 171 high. Its centre's distance from the middle of the view plus 85.5 must fit into
  // half the view, so that the whole line is seen.
  EXPECT_LE(std::abs(view->toLocal(line(9)->worldPosition()).y) + 171 / 2.0f, view->size().y / 2 + 0.1f);

  seats("70,71");  // he climbs, and looks at the others meanwhile
  const float scrolled = line(9)->worldPosition().y;
  wait();
  EXPECT_TRUE(line(1)->find("itsme")->active());
  EXPECT_EQ(line(9)->worldPosition().y, scrolled);
  press("btn_close");
  EXPECT_EQ(place(), "num_ranking 1");
  ProcRushRank::Close();
  wait();
  EXPECT_EQ(place(), "");
}

TEST_F(RushRanking, TellsWhoIsThereAndWhatTheyMayPick) {
  ProcRushRank::SetMode(ProcRushRank::MODE_STEP_2);  // before anything is known
  ProcRushRank::Show();
  wait();
  seats("71,72,70");
  wait();
  const auto list = rank->find("step_2");
  EXPECT_EQ(list->find("txt_player")->get<engine::Text>()->text, "PLAYER 3/10");
  EXPECT_EQ(list->find("Handle")->position().y, 244);
  EXPECT_EQ(text(1, "txt_name") + " " + text(1, "txt_win_num"), "Ann 12,000,000");
  // Nobody sits in seat 4: the name is empty and the coins are a plain 0.
  EXPECT_EQ(text(4, "txt_name") + " " + text(4, "txt_win_num"), " 0");
  EXPECT_TRUE(line(1)->find("icon_pick/icon_pick_7")->active());
  // Seat 2 has PN 3 and shows no icon, while seat 1 with PN 7 does.
  for (const auto& icon : line(2)->find("icon_pick")->children()) EXPECT_FALSE(icon->active()) << "of three";
  const auto photo = [&](int number) { return line(number)->find("photo_bg/Image")->get<engine::Image>(); };
  // Seat 3 has no social id, so its TM of 7 chooses the thumbnail. Seat 2 has one, and the guest's
  // picture stands in for it.
  EXPECT_EQ(photo(3)->picture, GUIManager::Instance().GetThumbnailSprite(7));
  EXPECT_EQ(photo(2)->picture, info_obj::cp->img_guest) << "until the social network's is here";
  EXPECT_FALSE(photo(4)->object().active());
}

}  // namespace
}  // namespace tessarine
