// The rankings, and the cards of other players.
#include "lobby/SocialNetwork.h"
#include "lobby/dialogs/DCFriends.h"
#include "lobby/dialogs/DCLeader.h"
#include "protocol/NetManager.h"
#include "shell/Lobby.h"
#include "shell/UIDialog.h"

namespace tessarine {
namespace {

class Rankings : public LobbyTest {
 protected:
  // Members without their braces, for answer() to wrap. The third player has RK 0, so no place,
  // and no entry in FC, so no code. The first has more coins than 32 bits hold, and a Facebook
  // number behind an F.
  static constexpr const char* three =
      R"("RK":[1,2,0],"CH":[5000000000,900,30],"LV":[9,5,1],"FB":["F100001","",""],"FC":[11,12],"TM":[0,4],
         "NK":["Bea","Wilhelmina Montgomery","Cid"])";

  Rankings() {
    myInfo().NickName = "Ann";
    myInfo().FriendCode = 77;
  }
  // What the server says to all questions from now on.
  void answer(int kind, int place, std::uint64_t value, const std::string& rows = three) {
    // Without this the new answer would wait behind the earlier one.
    game.forget("rank.php");
    // The page compares KD with the kind it asked for; MK is the player's own place and MC his own
    // value.
    game.answer("rank.php",
                {fmt::format(R"({{"EC":0,"KD":{},"MK":{},"MC":{},{}}})", kind, place, value, rows)});
  }
  void open(int kind) {
    // The page is chosen before the dialog is shown, as it opens on this position.
    DCLeader::LeaderboardPosition = kind;
    gui().ShowDialog<DCLeader>();
    game.run(1);
  }
  static engine::Ref<engine::Object> part(const std::string& path) {
    return gui().uiDialog->GetContent()->find(path);
  }
  static std::string shown(const std::string& path) { return text(part(path)); }
  static engine::Ref<engine::Object> row(int index) {
    return part("DCLeaderMore/Scroll View/Viewport/Content")->child(index);
  }
  static int rows() { return part("DCLeaderMore/Scroll View/Viewport/Content")->childCount(); }
  // Searches from the dialog's parent, wider than part(), which starts at the content.
  void touch(const char* name) { press(name, gui().uiDialog->object().parent()); }

  const std::string own = "DCLeaderMore/RankPerson/Rank/";
};

TEST_F(Rankings, TheFrontHasTheThreeBestOfTwoBoards) {
  answer(DCLeader::Friends, 2, 900);
  open(DCLeader::Front);
  for (const std::string board : {"LeaderFront/Leader0/", "LeaderFront/Leader1/"}) {
    EXPECT_EQ(shown(board + "Profile0/PersonIcon/chip(Text)"), "5B");
    // The front cuts the name to six letters and dots; the list shows it whole.
    EXPECT_EQ(shown(board + "Profile1/PersonIcon/name(Text)"), "Wilhel...");
    EXPECT_FALSE(part(board + "Profile2/PersonIcon/trophy(Rank)")->active()) << "he has no place";
    EXPECT_EQ(shown(board + "UserRank(Text)"), "2nd");
  }
  // One player and no other members: the cards of the earlier answer must go, leaving one in
  // Profile0 and none in Profile1. Place 0 reads as over 1,000th.
  answer(DCLeader::Friends, 0, 0, R"("CH":[70])");
  touch("Jackpots");
  touch("Return");
  game.run(1);
  EXPECT_EQ(part("LeaderFront/Leader0/Profile0")->childCount(), 1);
  EXPECT_EQ(part("LeaderFront/Leader0/Profile1")->childCount(), 0);
  EXPECT_EQ(shown("LeaderFront/Leader0/UserRank(Text)"), "over 1,000th");
}

TEST_F(Rankings, APageListsItsPlayersOnceAndShowsTheOwnPlace) {
  answer(DCLeader::Jackpots, 2, 900);
  open(DCLeader::Front);
  // The page is entered twice with no run of the game between, and still must hold three rows, not
  // six.
  touch("Jackpots");
  touch("Return");
  touch("Jackpots");
  game.run(1);
  ASSERT_EQ(rows(), 3);
  EXPECT_TRUE(row(0)->find("trophy1")->active());
  EXPECT_EQ(text(row(0)->find("Rank/chip(Text)")), "5,000,000,000");
  EXPECT_FALSE(row(0)->find("Rank/Chip(Icon)")->active()) << "jackpots are no coins";
  EXPECT_EQ(text(row(1)->find("Rank/name(Text)")), "Wilhelmina Montgomery");
  EXPECT_EQ(text(row(2)->find("Rank/rank(Text)")), "+1,000th");
  EXPECT_EQ(shown(own + "rank(Text)"), "2nd");
  touch("Return");

  // Place 5 with value 0: the value decides, so no place is shown.
  answer(DCLeader::Yesterday, 5, 0);
  touch("Yesterday");
  game.run(1);
  EXPECT_EQ(shown(own + "rank(Text)"), "---th") << "who has won nothing has no place";
  EXPECT_TRUE(row(0)->find("Rank/Chip(Icon)")->active());
  const std::string tabs = "DCLeaderMore/Leader_More_Tab/toggle/";
  EXPECT_TRUE(part(tabs + "Yesterday/Text_Yesterday01")->active());
  EXPECT_FALSE(part(tabs + "Today/Text_Today01")->active());
}

TEST_F(Rankings, AnAnswerForAnotherPageIsDropped) {
  // The answer is of another kind than the page that is open, so it must add no rows and leave the
  // own place blank.
  answer(DCLeader::BiggestWin, 2, 900);
  open(DCLeader::Richest);
  EXPECT_EQ(rows(), 0);
  EXPECT_EQ(shown(own + "rank(Text)"), "---th");
}

TEST_F(Rankings, WithoutAnAnswerAPageCanBeLeftAndOtherRequestsStay) {
  open(DCLeader::Front);
  touch("BiggestWin");
  EXPECT_EQ(shown(own + "rank(Text)"), "---th");
  // Queued while the page still waits. Closing may take back the dialog's own requests, but this
  // one has to remain last in the list.
  NetManager::Instance().LinkRewardREQ("token", {});
  touch("CloseBtn(Bg)");
  game.run(1);
  EXPECT_FALSE(gui().uiDialog->GetContent());
  const auto& waiting = NetManager::Instance().requestList;
  ASSERT_EQ(waiting.size(), 2u);
  EXPECT_EQ(waiting.back().protocol, Protocol::linkReward);
}

TEST_F(Rankings, ACardLeadsToItsPlayerAsSoonAsHisFaceIsThereOrLate) {
  const auto network = SocialNetwork::use();
  // The face never arrives, so a card that needs one stays closed to taps.
  network->next(SocialNetwork::Answer::Silence);
  answer(DCLeader::Richest, 2, 900);
  open(DCLeader::Richest);
  // The F of F100001 is dropped before the number is asked for.
  EXPECT_EQ(network->calls.back().what, "graph 100001/picture?type=square&height=200&width=200");
  const auto tapped = [&](const engine::Ref<engine::Object>& card) {
    // Reset before each click, so that 0 afterwards means the card opened nobody.
    gui().UserInfoCode = 0;
    card->get<engine::Button>()->click();
    return gui().UserInfoCode;
  };
  // Bea has code 11, but her face is still awaited; the second player has no Facebook number and
  // opens at once.
  EXPECT_EQ(tapped(row(0)), 0u);
  EXPECT_EQ(tapped(row(2)), 0u) << "nobody to be opened";
  EXPECT_EQ(tapped(row(1)), 12u);
  EXPECT_EQ(gui().UserInfoPreState, "DCLeader");
}

TEST_F(Rankings, FriendsStandAsCards) {
  const auto friendOf = [](const char* name, std::uint64_t code) {
    auto someone = std::make_shared<SocialManager::Friend>(name, "", "");
    someone->friendID = code;
    return someone;
  };
  // The empty entry must be skipped: three entries give two cards.
  SocialManager::Instance().Friends = {friendOf("Bea", 11), nullptr, friendOf("Cid", 12)};
  gui().ShowDialog<DCFriends>();
  game.run(1);
  ASSERT_EQ(part("Scroll View/Content")->childCount(), 2);
  touch("FriendCard");
  EXPECT_EQ(gui().UserInfoName, "Bea");
  EXPECT_EQ(gui().UserInfoPreState, "DCFriends");
}

}  // namespace
}  // namespace tessarine
