// The stamp card, the starter days, welcome back, bonus results and notices.
#include "engine/Animation.h"

#include "foundation/Balance.h"
#include "foundation/NoticeInfo.h"
#include "shell/CustomPopup.h"
#include "shell/Lobby.h"
#include "store/info_vip.h"

namespace tessarine {
namespace {

// Opens reward cards in the lobby and presses their buttons. The common rule is that a reward
// reaches the balance exactly once, whatever closes or replaces its card.
class CardTest : public LobbyTest {
 protected:
  CardTest() { enter(); }
  static bool isSeen(const char* name) { return seen(**info_obj::pn_popup, name); }
  // Reads a text only if it can be seen, so a hidden label fails a comparison with "(nothing)" and
  // not with its old text.
  static std::string shown(const char* name) {
    const auto* found = seen(**info_obj::pn_popup, name);
    return found ? found->get<engine::Text>()->text : "(nothing)";
  }
};

// Each case disturbs the card at a different moment. The press is followed by a tenth of a second:
// an answer of 0 seconds has arrived by then and its coins wait in the card, while one of 1 second
// is still on its way. All end at 50,000 + 900 + 100, with nothing owed and the card gone.
TEST_F(CardTest, AStampIsPaidOnceWhateverBecomesOfItsCard) {
  const struct {
    const char* name;
    float answer;  // seconds it takes
    std::function<void()> then;
  } cases[] = {
      {"collected", 0, [] {}},
      {"pressed twice", 1, [&] { press("btn_Collect"); }},
      {"closed before the answer", 1, [&] { press("btn_Close"); }},
      {"back key before the answer", 1, [&] { back(); }},
      {"another popup before the answer", 1, [] { ProcPopup::Insert("DownloadError"); }},
      {"another popup while the coins wait", 0, [] { ProcPopup::Insert("DownloadError"); }},
      {"everything is hidden", 0, [] { gui().HideGUINow(); }},
  };
  for (const auto& way : cases) {
    SCOPED_TRACE(way.name);
    game.forget("bonus.php");
    game.answer("bonus.php", {R"({"EC":0,"CH":51000,"BC":900,"VP":100,"DX":3,"DT":60})", way.answer});
    myInfo().Chip(50'000);
    myInfo().StampTime = 0;
    // Requests add up over the cases, so the check compares with the count before this one.
    // Exactly one more also proves that a second press asks nothing.
    const int asked = game.countRequests("bonus.php");
    show("DailyStamp_NEW2", {2, true, false});
    game.run(0.5f);
    press("btn_Collect");
    game.run(0.1f);
    way.then();
    game.run(4);
    EXPECT_EQ(myInfo().Chip(), 51'000);
    EXPECT_EQ(Balance::owed(), 0);
    EXPECT_EQ(game.countRequests("bonus.php"), asked + 1);
    EXPECT_EQ(myInfo().StampCount, 3);
    EXPECT_FALSE(gui().customPopup);
    ProcPopup::ClearPopup();
  }
}

TEST_F(CardTest, ACardOpenedEarlyIsReadyByItself) {
  info_vip::info->assign(1, {.prot_daily_stamp = 10});
  // Only day 7 is checked: 100,000,000 plus the VIP's 10 percent is 110,000,000.
  myInfo().arrStampBonus = {50'000, 1, 1, 1, 1, 1, 100'000'000, 1};
  myInfo().StampTime = Util::GetUnixEpochTime() + 5;
  show("DailyStamp_NEW2", {8, false, false});
  game.run(2);
  EXPECT_EQ(shown("Time"), "Next Stamp\n00:03");
  EXPECT_EQ(text(gui().customPopup->find("Card/Day7/Coins")), "110,000,000");
  EXPECT_TRUE(gui().customPopup->get<engine::Animator>()->isState("new_DailyStamp_7day_idle"));
  // Three seconds too early, so the press sends nothing. The open card then changes to COLLECT by
  // itself once the time has come.
  press("btn_Collect");
  EXPECT_EQ(game.countRequests("bonus.php"), 0);
  game.run(4);
  EXPECT_EQ(shown("Time"), "COLLECT");

  // Moves the due time while the card already offers COLLECT. The press must go by the current
  // StampTime, not by what the card was showing.
  myInfo().StampTime = Util::GetUnixEpochTime() + 60;  // an earlier card's answer
  game.run(0.1f);
  press("btn_Collect");
  EXPECT_EQ(game.countRequests("bonus.php"), 0) << "it would be refused";
}

// This card claims without a press: the coins are still out after a quarter of a second and in
// after two more. The second round puts another popup in its place in between, and the coins must
// arrive all the same.
TEST_F(CardTest, AStarterDayIsPaidOnceAndLeadsOn) {
  for (const bool isDisturbed : {false, true}) {
    game.forget("bonus.php");
    game.answer("bonus.php", {R"({"EC":0,"CH":51000,"BC":1000,"SX":3,"ST":86400})"});
    myInfo().Chip(50'000);
    myInfo().StartCount = 2;
    show("StarterBonus_NEW2");
    EXPECT_FALSE(isSeen("btn_OK"));
    game.run(0.25f);
    EXPECT_EQ(myInfo().Chip(), 50'000);
    if (isDisturbed) ProcPopup::Insert("DownloadError");
    game.run(2);
    EXPECT_EQ(myInfo().Chip(), 51'000);
    EXPECT_EQ(myInfo().StartCount, 3);
    EXPECT_FALSE(myInfo().IsStartBonus());
    // The starter card was replaced in this round, so its OK button isn't pressed.
    if (isDisturbed) break;
    press("btn_OK");
    game.run(1);
    EXPECT_FALSE(gui().customPopup);
  }
}

TEST_F(CardTest, WhoComesBackIsPaidOnce) {
  for (const int days : {99, 150}) {
    // The coins are booked as owed before the card opens; collecting moves them to the balance and
    // sets return_chip to 0, so the second press finds nothing to pay.
    Balance::owe(500);
    myInfo().Chip(50'000);
    myInfo().return_day = days;
    myInfo().return_chip = 500;
    show("WelcomeBack");
    // Two digits are the limit: 99 days show as they are, 150 as "+99".
    EXPECT_EQ(shown("txt_day"), days == 99 ? "99" : "+99");
    game.run(0.5f);
    press("btn_Collect");
    press("btn_Collect");
    EXPECT_EQ(myInfo().Chip(), 50'500);
    EXPECT_EQ(myInfo().return_chip, 0);
    game.run(2);
    EXPECT_EQ(popup(), "");
  }
}

// The bonus for signing in with the social network stays until it is taken.
TEST_F(CardTest, AResultLeavesTheSignInBonusAlone) {
  // The sign-in bonus of 700 is owed throughout. Collecting a result of 300 gives 50,300 and must
  // touch neither FacebookBonus nor its coins, although both use the same popup.
  Balance::owe(700);
  myInfo().FacebookBonus = 700;
  int told = 0;
  gui().ActionWinPopupClose = [&] { ++told; };
  show("BonusResult", {300, 0, "For you", 0});
  game.run(0.5f);
  press("btn_Collect");
  press("btn_Collect");
  EXPECT_EQ(told, 1) << "the machine that waited for the review goes on";
  EXPECT_EQ(myInfo().Chip(), 50'300);
  EXPECT_EQ(myInfo().FacebookBonus, 700);

  const auto open = [&] {
    // Opens the same popup as the sign-in bonus. No amount is passed, so the 700 shown comes from
    // the player's data.
    ProcPopup::obj_prefab = prototype("BonusResult")->copy(*info_obj::pn_popup);
    ProcPopup::FrontPopup("FacebookBonus", {});
    game.run(0.5f);
  };
  open();
  EXPECT_EQ(shown("Coin_TEXT"), "700");
  // Closing without a press pays nothing, so the bonus can be opened again. Only collecting adds
  // the 700, which makes 51,000, and clears it.
  ProcPopup::CloseHosted();
  EXPECT_EQ(myInfo().Chip(), 50'300);
  open();
  press("btn_Collect");
  EXPECT_EQ(myInfo().Chip(), 51'000);
  EXPECT_EQ(myInfo().FacebookBonus, 0);
  EXPECT_EQ(Balance::owed(), 0);
}

TEST_F(CardTest, ANoticeIsCollectedOrTickedOff) {
  NoticeInfo& notices = *DataManager::Instance().noticeInfo;
  const std::string nine = "1\n2\n3\n4\n5\n6\n7\n8\n9";
  // The lists run in parallel, one position for each notice. Only the third has a reward, 5000.
  notices.SetInfo({1, 2, 3}, {"Two\nlines", nine, "Coins"}, {0, 1, 0}, {0, 0, 0}, {0, 0, 5000});
  game.answer("notice.php", {R"({"EC":0,"CH":55000,"NS":3,"RT":0,"RN":5000})"});
  const auto open = [&] {
    ASSERT_TRUE(notices.isExistNotice());
    show("Admin_Notice",
         {RunPath::Lobby, notices.GetNoticeType(), notices.GetMessage(), notices.GetRewardNum()});
    game.run(0.5f);
  };
  open();
  // Two lines take a height of 100 and nine take 450, so 50 for each line. The long text makes the
  // view scroll.
  EXPECT_EQ(gui().customPopup->find("Scroll/textDesc")->size(), (engine::Vec2{520, 100}));
  press("btn_OK");
  game.run(1);
  // OK without the tick tells the server nothing, so this notice isn't skipped in future. With the
  // tick, one request goes out and the notice is marked.
  EXPECT_EQ(game.countRequests("notice.php"), 0);
  EXPECT_FALSE(notices.isSkipNotice(1)) << "it comes again";

  open();
  const auto text = gui().customPopup->find("Scroll/textDesc");
  EXPECT_EQ(text->size().y, 450);
  EXPECT_TRUE(gui().customPopup->find("Scroll")->get<engine::ScrollView>()->vertical);
  press("Checkbox");
  press("btn_OK");
  game.run(1);
  EXPECT_EQ(game.countRequests("notice.php"), 1);
  EXPECT_TRUE(notices.isSkipNotice(2));

  open();
  // A notice with a reward is ended by collecting it, so it offers no tick.
  EXPECT_FALSE(isSeen("Checkbox"));
  press("btn_Collect");
  // The popup that sent the request is gone when the answer comes; the 5000 must be paid and the
  // notice finished without it.
  ProcPopup::Insert("DownloadError");  // in its place, before the answer
  game.run(1);
  EXPECT_EQ(myInfo().Chip(), 55'000);
  EXPECT_FALSE(notices.isExistNotice());
}

}  // namespace
}  // namespace tessarine
