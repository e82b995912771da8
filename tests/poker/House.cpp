// The way to the poker tables, and their developers' console.
#include <gmock/gmock.h>

#include "engine/Storage.h"

#include "foundation/Config.h"
#include "lobby/UILobby.h"
#include "lobby/UISlot.h"
#include "poker/VideoPokerPopup.h"
#include "poker/console/AdminManager.h"
#include "poker/console/CommandHistory.h"
#include "poker/console/CommandList.h"
#include "poker/console/CommandModule.h"
#include "poker/console/IPInputPopup.h"
#include "protocol/NetManager.h"
#include "shell/Lobby.h"

namespace tessarine {
namespace {

class PokerChoice : public LobbyTest {
 protected:
  // The catalogue is set before the lobby is entered. Entry n of the list is machine 900 + n, so
  // 903 opens with 3, 904 with 2 and 905 with 0, which the banners show as hot, new and still to
  // come.
  PokerChoice() {
    std::vector<SlotListInfo> machines = {
        {.disPlayX = 1, .disPlayY = 1, .opens = 1, .indexes = 900, .icons = 2, .minBets = 100}};
    for (int table = 901; table <= 909; ++table) machines.push_back({.opens = 1, .indexes = table});
    machines[3].opens = 3;
    machines[4].opens = 2;
    machines[5].opens = 0;
    catalogue(machines);
    enter();
    UILobby::Instance()->uiSlotList.at(0)->SetSlotBannerState(UISlot::MODE_NORMAL);
  }
  void press(const char* name) { LobbyTest::press(name, info_obj::pn_lobby); }
  // Table 901 has the first banner; at throws for a number outside the row.
  const cPokerBanner& banner(int table) { return choice->m_arrBanner.at(table - 901); }
  const engine::Ref<VideoPokerPopup> choice = UILobby::Instance()->m_oVideoPokerDlg;
};

TEST_F(PokerChoice, TheTileOpensAChoiceThatLeadsToATable) {
  press("Slot900");
  game.run(0.5f);
  press("Table905");
  // 905 is still to come, so pressing it must leave the 900 that the tile has chosen.
  EXPECT_EQ(myInfo().SlotIndex, 900) << "it comes soon";
  press("Table903");
  EXPECT_EQ(myInfo().SlotIndex, 903);
  // Of the list above, just the entry of 900 sets a smallest bet, and the table has to end up with
  // that one.
  EXPECT_EQ(myInfo().MinBet, 100u);
  EXPECT_FALSE(choice->object().active());
  EXPECT_FALSE(choice->m_oBackImg->active());
  game.run(0.5f);
  EXPECT_THAT(game.lastBody("slot_select.php"), testing::HasSubstr("\"SI\":903"));
}

TEST_F(PokerChoice, BannersTellWhatIsHotNewOrStillToCome) {
  const auto badges = [&](int table) {
    const cPokerBanner& shown = banner(table);
    // In the order hot, new, still to come, and whether the button can be pressed.
    return std::vector{shown.oHot->active(), shown.oNew->active(), shown.Comming->active(),
                       shown.oBtn->enabled()};
  };
  EXPECT_THAT(badges(901), testing::ElementsAre(false, false, false, true));
  EXPECT_THAT(badges(903), testing::ElementsAre(true, false, false, true));
  EXPECT_THAT(badges(904), testing::ElementsAre(false, true, false, true));
  EXPECT_THAT(badges(905), testing::ElementsAre(false, false, true, false));
  EXPECT_LT(banner(905).oBannerImg->color.r, 0.5f);
}

TEST_F(PokerChoice, ClosedItLeavesTheLobbyFreeAndOpensAgain) {
  press("Slot900");
  game.run(0.5f);
  press("Close");
  game.run(0.5f);
  EXPECT_FALSE(choice->m_oBackImg->active());
  // A background left active or a dialog not properly closed would show at this second opening.
  press("Slot900");
  game.run(0.5f);
  EXPECT_TRUE(choice->m_oBackImg->active());
  press("Table901");
  EXPECT_EQ(myInfo().SlotIndex, 901);
}

class Console : public LobbyTest {
 protected:
  // The member console is found before this body runs, so CommandoPup must already be below
  // pn_slot by then.
  Console() {
    AdminManager::init();
    AdminManager::ShowCheatPopup();
    game.frame();
  }
  void press(const char* name) { LobbyTest::press(name, info_obj::pn_slot); }
  // Down and up get a frame each, so that the same key counts as a new press next time.
  void key(engine::Key key) {
    engine::Input::feedKey(key, true);
    game.frame();
    engine::Input::feedKey(key, false);
    game.frame();
  }
  void type(const std::string& text) {
    engine::Input::feedText(text);
    game.frame();
  }
  static std::vector<std::string> lines() {  // that have a row
    std::vector<std::string> shown;
    for (const auto& row : info_obj::pn_slot->all<CommandListItem>()) {
      if (row->object().activeInScene()) shown.push_back(row->_label->text);
    }
    return shown;
  }
  const engine::Ref<CommandModule> console = info_obj::pn_slot->find("CommandoPup")->get<CommandModule>();
};

TEST_F(Console, TheLastLineGoesWithOneDeal) {
  press("Line");
  type("  cards 1 ");
  key(engine::Key::Return);
  type("second\nline");
  press("btn_send");
  type("   ");
  press("btn_send");
  EXPECT_EQ(console->_commandInput->text(), "   ");
  // Blanks around a line are dropped, a line break inside it is shown as a space, and a line of
  // nothing but blanks isn't sent and stays in the field.
  EXPECT_THAT(lines(), testing::ElementsAre("> cards 1", "> second line"));

  myInfo().SlotIndex = 901;
  const auto command = [&] {
    NetManager::Instance().DealREQ({}, {});
    game.answer(
        "deal.php",
        {R"({"EC":0,"HL":[{"HD":[],"WP":[],"WK":0,"WC":0,"NM":1,"CM":1}],"LV":1,"XP":[0,9],"LC":[],"VXP":[0,9],"VLC":[]})"});
    game.run(1);
    // The key is CH":" as it looks percent-encoded in the body; the command reaches from there to
    // the next encoded quote.
    const std::string body = game.lastBody("deal.php"), key = "CH%22%3A%22";
    const auto from = body.find(key) + key.size();
    return body.substr(from, body.find("%22", from) - from);
  };
  // The earlier "cards 1" has been replaced by the later line. The break that the row shows as a
  // space travels as a backslash and n.
  EXPECT_EQ(command(), "second%5Cnline");
  // A command goes with one deal and is then used up.
  EXPECT_EQ(command(), "");
  console->sendCommand("third");
  // With this address type a waiting command must not go out at all.
  Config::a().urlType = UrlType::AWS_LIVE;
  EXPECT_EQ(command(), "");
}

TEST_F(Console, KeysBringBackWhatWasTyped) {
  press("Line");
  for (const char* line : {"one", "two", "two", "three"}) {
    type(line);
    key(engine::Key::Return);
  }
  std::string seen;
  for (int i = 0; i < 4; ++i) {
    key(engine::Key::Up);
    seen += console->_commandInput->text() + " ";
  }
  // The repeated "two" is kept once, and after the oldest line Up begins again at the latest.
  EXPECT_EQ(seen, "three two one three ");
  press("btn_down");
  EXPECT_EQ(console->_commandInput->text(), "one");
  for (int i = 0; i < 9; ++i) console->sendCommand(std::to_string(i));
  EXPECT_THAT(lines(), testing::Contains("> 8")) << "the latest one is in view";
  CommandHistory next;  // of the next run
  // Three different words and nine numbers make twelve lines, of which the two oldest, "one" and
  // "two", have been dropped.
  EXPECT_EQ(next.peekDown(), "three") << "ten are kept";
  EXPECT_EQ(next.peekDown(), "0");
}

TEST_F(Console, TheLogGoesToAnAddressThatCanBeOne) {
  const std::pair<const char*, bool> addresses[] = {
      {"192.168.0.12", true}, {"1.2.3.4", true},           {"1.2.3", false},
      {"1.2.3.4.5", false},   {"1.2.3.4000", false},       {"1.2.3.a", false},
      {"1.2..4", false},      {"192.168.100.1000", false}, {"", false}};
  // Four groups of one to three digits pass; a group too few or too many, a fourth digit, a letter
  // or an empty group doesn't.
  for (const auto& [address, is] : addresses) EXPECT_EQ(IPInputPopup::IsAvailableIP(address), is) << address;

  press("btn_log");
  press("btn_confirm");
  EXPECT_FALSE(engine::Settings::has("userIP")) << "nothing has been entered";
  info_obj::pn_slot->all<IPInputPopup>().at(0)->ipInputField->set("127.0.0.1");
  press("Always");
  press("btn_confirm");
  EXPECT_EQ(engine::Settings::text("userIP"), "127.0.0.1");
  EXPECT_EQ(engine::Settings::number("useDebug"), 1);
  EXPECT_TRUE(info_obj::pn_slot->all<IPInputPopup>().empty());
  press("btn_exit");
  EXPECT_FALSE(console->object().active());
}

TEST_F(LobbyTest, SixTouchesOnTheOptionsTitleAskADeveloperForTheRemoteLog) {
  enter();
  gui().ShowDialog("DCSetting");
  game.run(1);
  // The popup isn't closed in between, so the round without a developer has to come first.
  for (const bool isDeveloper : {false, true}) {
    info_game::is_developper = isDeveloper;
    for (int touch = 0; touch < 6; ++touch) press("Touch");
    EXPECT_EQ(info_obj::pn_popup->all<IPInputPopup>().size(), isDeveloper ? 1u : 0u);
  }
}

}  // namespace
}  // namespace tessarine
