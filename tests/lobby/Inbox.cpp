/*
 * Opens the inbox popup against scripted server answers and checks the rows, the balance, the
 * badge and the popups that follow. holds() prepares the list and inbox.php answers the
 * collecting; a second of delay there leaves room for repeated presses or for closing the popup
 * meanwhile. Coins from a single gift are booked when the answer comes, those of Btn_CollectAll
 * when the player takes the result.
 */
#include <gmock/gmock.h>

#include "foundation/Balance.h"
#include "lobby/InboxList.h"
#include "protocol/NetManager.h"
#include "shell/CustomPopup.h"
#include "shell/Lobby.h"
#include "store/info_vip.h"

namespace tessarine {
namespace {

class InboxTest : public LobbyTest {
 protected:
  InboxTest() {
    // One level with a share of 15 percent, so a friend's gift of 1,000 is shown as 1,150. The
    // second row, of another kind, stays at 1,000.
    info_vip::info->assign(1, {.prot_friend_bonus = 15});
    enter();
  }
  void holds(float seconds, const std::string& numbers = "1,2,3") {
    game.forget("inbox_list.php");
    // Three ends: a little over an hour away, 90,000 s or one day and an hour away, and five
    // seconds ago. The second shows "1 day", the last shows no day text.
    const std::int64_t now = Util::GetUnixEpochTime();
    game.answer("inbox_list.php",
                {fmt::format(R"({{"EC":0,"IB":[{}],"NK":["Maya","House","Old"],"IK":[1,3,2],)"
                             R"("IC":[1000,1000,200],"IT":[{},{},{}]}})",
                             numbers, now + 3700, now + 90'000, now - 5),
                 seconds});
  }
  void open() { press("Btn_Giftbox", *info_obj::pn_lobby); }
  std::string row(int index, const char* part) {
    return text(gui().customPopup->find("Card/List/Content/" + std::to_string(index) + "/" + part));
  }
  static bool isNew() { return seen(**info_obj::pn_lobby, "Icon_New"); }
  static bool shows(const char* name) { return seen(**info_obj::pn_popup, name); }
  static std::vector<std::string> queue() {
    std::vector<std::string> names;
    for (const auto& request : *ProcPopup::lst) names.push_back(request.type);
    return names;
  }
};

TEST_F(InboxTest, OneGiftThenAllTheOthersComeInOnce) {
  holds(0);
  // The two answers are used in turn: 50,000 + 1,150 = 51,150, then + 1,230 = 52,380.
  game.answer("inbox.php", {R"({"EC":0,"CH":51150,"IC":1150,"IN":1})", 1});
  game.answer("inbox.php", {R"({"EC":0,"CH":52380,"IC":1230,"IN":2})", 1});
  open();
  game.run(1);
  EXPECT_EQ(row(0, "Text_UserId"), "Maya");
  EXPECT_EQ(row(0, "Text_Info"), "Sent you 1,150 Coins") << "with the VIP level's share";
  EXPECT_EQ(row(1, "Text_Info"), "Sent you 1,000 Coins");
  EXPECT_EQ(row(1, "Text_Day"), "1 day");
  EXPECT_FALSE(gui().customPopup->find("Card/List/Content/2/Text_Day")->active());
  EXPECT_TRUE(isNew());

  press("Btn_Collect");
  press("Btn_Collect");
  game.run(2);
  EXPECT_EQ(game.countRequests("inbox.php"), 1);
  EXPECT_EQ(myInfo().Chip(), 51'150);
  EXPECT_TRUE(gui().customPopup->find("Card/List/Content/0/Btn_Collected")->active());

  // Three presses while one answer is pending make a single request, also when they are on
  // different buttons.
  press("Btn_CollectAll");
  press("Btn_CollectAll");
  press("Btn_Collect");
  game.run(1);
  EXPECT_EQ(game.countRequests("inbox.php"), 2);
  EXPECT_THAT(queue(), testing::ElementsAre("BonusResult", "Inbox"));
  EXPECT_FALSE(isNew());
  EXPECT_EQ(myInfo().Chip(), 51'150) << "until he takes them";
  // A copy, because the queue is emptied on the next line before the arguments are used.
  const auto result = ProcPopup::lst->front();
  ProcPopup::ClearPopup();
  show("BonusResult", result.args);
  EXPECT_EQ(text(gui().customPopup->find("Description")), "You Have Won 2 gifts");
  game.run(0.5f);
  press("btn_Collect");
  EXPECT_EQ(myInfo().Chip(), 52'380);
  EXPECT_EQ(Balance::owed(), 0);
}

TEST_F(InboxTest, TheLastGiftTurnsButtonAndBadgeOff) {
  holds(0, "7");
  game.answer("inbox.php", {R"({"EC":0,"CH":50000,"IC":0,"IN":0})"});
  open();
  game.run(1);
  press("Btn_Collect");
  game.run(1);
  EXPECT_TRUE(shows("Btn_CollectAllOff"));
  EXPECT_FALSE(isNew());
  EXPECT_EQ(myInfo().Chip(), 50'000) << "another device was faster";
  press("btn_Close");
  game.run(1);

  holds(0, "");
  open();
  game.run(1);
  EXPECT_TRUE(shows("NoGift"));
  EXPECT_FALSE(shows("Btn_CollectAll"));
  // The number of the last gift is remembered even when the list that came later holds none.
  EXPECT_EQ(myInfo().inboxList->LastNumber(), 7);
}

TEST_F(InboxTest, ClosedBeforeItsListCameItLeavesALobbyThatTakesTaps) {
  holds(0);
  // Five seconds of waiting keep the list away while the popup is opened and closed twice, once by
  // the key and once by its button.
  game.answer("notice.php", {R"({"EC":0,"CH":50000})", 5});
  NetManager::Instance().NoticeREQ(1, {});  // the lists wait behind it
  for (const bool key : {true, false}) {
    open();
    game.run(0.5f);
    key ? back() : press("btn_Close");
    game.run(1);
    ASSERT_FALSE(gui().IsShowPopup());
  }
  open();
  game.run(5);
  // Each opening has sent its own request, and each answer brings the same three gifts; they must
  // not add up to nine.
  EXPECT_EQ(game.countRequests("inbox_list.php"), 3);
  EXPECT_EQ(myInfo().inboxList->Number.size(), 3) << "each gift once";
  EXPECT_TRUE(shows("Btn_Collect"));
}

TEST_F(InboxTest, CoinsComeAfterItWasClosedToo) {
  holds(0);
  game.answer("inbox.php", {R"({"EC":0,"CH":51150,"IC":1150,"IN":1})", 1});
  game.answer("inbox.php", {R"({"EC":0,"CH":52380,"IC":1230,"IN":2})", 1});
  open();
  game.run(1);
  game.clearLog();
  press("Btn_Collect");
  // Closes the popup with the request still under way; the answer must be booked without it.
  ProcPopup::CloseHosted();
  game.run(2);
  EXPECT_EQ(myInfo().Chip(), 51'150);
  open();
  game.run(1);
  press("Btn_CollectAll");
  // Cleared so that the checks below see only what is inserted after the closing: the result, but
  // not the inbox that the player has left.
  game.clearLog();
  ProcPopup::CloseHosted();
  game.run(3);
  game.expectLog("Popup Insert - BonusResult");
  game.expectNoLog("Popup Insert - Inbox");
  EXPECT_EQ(myInfo().Chip(), 52'380) << "also when the result has nothing to show it with";
}

}  // namespace
}  // namespace tessarine
