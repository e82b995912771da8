/*
 * Tests two popups that give a player one more reason to buy: a bonus that lasts for a limited
 * time, and an offer made when he leaves a machine. Each test first sets the player's state or the
 * offers, then shows the popup by name, lets time pass with game.run() and reads the labels below
 * ProcPopup::go_current. Which popup comes next is read from the log. The popups share global
 * state, so the loops close or clear them before the next case.
 */
#include "foundation/Config.h"
#include "foundation/ProcUtil.h"
#include "protocol/NetManager.h"
#include "shell/Lobby.h"
#include "slot/ModeSlot.h"
#include "store/popups/PopupRecoup.h"

// "ReBuyBonus" and "Recoup".
namespace tessarine {
namespace {

class RebuyTest : public LobbyTest {
 protected:
  // Takes the seconds that are left, which may exceed the one hour of rebuy_hour or be negative
  // for a bonus that is over. It enters the lobby anew with each call.
  void open(std::int64_t seconds) {
    enter();
    myInfo().rebuy_hour = 1;
    myInfo().rebuy_prot = 20;
    myInfo().rebuy_time = ProcUtil::GetUnixTimeUtc() + seconds;
    show("ReBuyBonus");
  }
  static std::string shown(const char* name) { return text(ProcPopup::go_current->find(name)); }
};

// 5000 seconds would be 01:23:20, but the window is one hour, so the clock starts at 01:00:00.
// Below an hour the hours are dropped: 90 seconds less 3 are 01:27.
TEST_F(RebuyTest, CountsItsWindowDownAndEndsWithIt) {
  open(5000);
  EXPECT_EQ(shown("txt_time"), "01:00:00") << "no longer than the window";
  EXPECT_EQ(shown("txt_extra_prot"), "+20%");
  ProcPopup::ClosePopup();
  open(90);
  game.run(3);
  EXPECT_EQ(shown("txt_time"), "01:27");
  ProcPopup::ClosePopup();
  open(1);
  game.run(3);
  EXPECT_EQ(popup(), "");
  open(-1);
  EXPECT_FALSE(ProcPopup::go_current && ProcPopup::go_current->active()) << "there is no bonus to tell of";
  game.frame();
  EXPECT_EQ(popup(), "");
  game.expectNoLog("Popup Insert");
}

TEST_F(RebuyTest, LeadsToTheStoreOrFirstToANewVipLevel) {
  struct {
    bool levelUp;
    const char *button, *next;
  } const cases[] = {{false, "btn_GoStore", "NewStore"},
                     {false, "btn_X", ""},
                     {true, "btn_Close", "VipLvUp"},
                     {true, "btn_X", "VipLvUp"}};
  for (const auto& [levelUp, button, next] : cases) {
    SCOPED_TRACE(button);
    open(90);
    // open() has shown the popup before the flag for the new level is set. It is closed and shown
    // again so that it starts with the flag in place.
    ProcPopup::ClosePopup();
    info_game::vip_lv_up_now = levelUp;
    show("ReBuyBonus");
    game.run(0.5f);
    press(button);
    // Stops at the first frame without a popup, and after eight at the latest. The one that
    // follows is looked for in the log, not on the screen.
    for (int i = 0; i < 8 && !popup().empty(); ++i) game.frame();
    if (*next) {
      game.expectLog(std::string("Popup Insert - ") + next);
    } else {
      game.expectNoLog("Popup Insert");
    }
    ProcPopup::ClearPopup();
  }
}

class RecoupTest : public LobbyTest {
 protected:
  // The fields ending in S fill the first button and those ending in D the second. The offers must
  // be set before open() shows the popup.
  RecoupTest() {
    Config::a().urlType = UrlType::LOCAL_QA_DEV;
    WebRecoup::Response offers;
    offers.PIS = "one", offers.PPS = 1.99f, offers.PCS = 1'234'567;
    offers.PID = "two", offers.PPD = 3, offers.PCD = 2'469'134;
    PopupRecoup::Set(offers);
  }
  // A player who leaves his machine.
  void open() {
    ProcMode::SetMode(Def::MODE_SLOT);
    ModeSlot::Instance()->is_lobby = true;
    // The exit is already under way when the offer appears: a purchase has to take it back, and
    // declining has to complete it.
    ModeSlot::Instance()->IsExitGameStart(true);
    show("Recoup");
    game.run(0.5f);
  }
  static std::string shown(const char* path) { return text(ProcPopup::go_current->find(path)); }
};

// The first request fails and the second succeeds. Pressing the notice away sends the purchase
// once more without another press on the offer. The 50,000 coins held before and the 2,469,134
// bought make 2,519,134.
TEST_F(RecoupTest, WhoBuysStaysAndPlaysOn) {
  open();
  EXPECT_EQ(shown("layout_2/btn_Recoup1/txt_coin"), "1,234,567");
  EXPECT_EQ(shown("layout_2/btn_Recoup2/txt_dollar"), "$3 <size=24>USD</size>");
  game.answer("purchase.php", {"", 0, "500 Internal Server Error"});
  game.answer("purchase.php", {R"({"EC":0,"CH":2519134,"PI":["two"],"PCL":[2469134],"PC":2469134})"});
  press("btn_Recoup2");
  game.run(8);
  back();
  game.run(1);
  ASSERT_EQ(popup(), "Recoup") << "what fails leaves the offer, and the notice over it takes no back key";
  press("First", *info_obj::pn_modal);
  game.run(1);
  EXPECT_NE(popup(), "Recoup");
  EXPECT_NE(game.lastBody("purchase.php").find("two"), std::string::npos);
  EXPECT_FALSE(ModeSlot::Instance()->IsExitGameStart());
  EXPECT_EQ(*ProcMode::mode, Def::MODE_SLOT);
  EXPECT_EQ(myInfo().Chip(), 2'519'134u);
  // A spin must go out again after the purchase, which shows that the player is really back at his
  // machine.
  NetManager::Instance().SpinREQ({}, {});
  game.run(0.5f);
  EXPECT_EQ(game.countRequests("slot_spin.php"), 1);
}

TEST_F(RecoupTest, WhoDeclinesLeaves) {
  open();
  press("btn_Close");
  game.run(2);
  EXPECT_EQ(*ProcMode::mode, Def::MODE_LOAD_LOBBY);
  EXPECT_TRUE(*info_game::is_recoup_out);
}

// Only the first case is complete; each of the others lacks one of the three and must fall back to
// the layout with a single button. The first offer is shown in both layouts.
TEST_F(RecoupTest, ASecondOfferNeedsAProductCoinsAndAPrice) {
  struct {
    const char* id;
    std::uint64_t coins;
    float price;
    const char* layout;
  } const cases[] = {{"two", 9, 3, "layout_2"},
                     {"", 9, 3, "layout_1"},
                     {"two", 0, 3, "layout_1"},
                     {"two", 9, 0, "layout_1"}};
  for (const auto& [id, coins, price, layout] : cases) {
    WebRecoup::Response offers;
    offers.PIS = "one", offers.PPS = 4.99f, offers.PCS = 700;
    offers.PID = id, offers.PCD = coins, offers.PPD = price;
    PopupRecoup::Set(offers);
    open();
    for (const char* name : {"layout_1", "layout_2"})
      EXPECT_EQ(ProcPopup::go_current->find(name)->active(), std::string(name) == layout)
          << id << coins << price;
    EXPECT_EQ(shown((std::string(layout) + "/btn_Recoup1/txt_dollar").c_str()), "$4.99 <size=24>USD</size>");
    ProcPopup::ClosePopup();
  }
}

}  // namespace
}  // namespace tessarine
