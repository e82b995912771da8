// Friends of the social network: who gets a gift, and who an invitation.
#include <gmock/gmock.h>

#include "lobby/SocialManager.h"
#include "lobby/SocialNetwork.h"
#include "lobby/social/FriendChoice.h"
#include "lobby/social/FriendsPopup.h"
#include "protocol/NetManager.h"
#include "shell/ApplicationManager.h"
#include "shell/CustomPopup.h"
#include "shell/Lobby.h"
#include "shell/ModeLobby.h"
#include "shell/UIDialog.h"
#include "shell/UIPopup.h"

namespace tessarine {
namespace {

constexpr const char* gift = "facebook_friends_chip_gift.php";

// Fixture for the lists of friends. A test first calls know() to set the friends and the server's
// answer about them, then opens a popup or dialog, and reads the choice back through chosen().
class Friends : public LobbyTest {
 protected:
  Friends() { enter(); }

  // Friends "00", "01", ... with the codes 100, 101, ...; the first ones got gifts so many hours ago.
  void know(int count, const std::vector<int>& hours = {}) {
    // Replaces a list from an earlier call, so a test may call know() again to change what the
    // server says next.
    auto& friends = SocialManager::Instance().Friends.emplace();
    engine::Json answer = engine::Json::object({{"EC", 0}});
    // The first three arrays get an entry for each friend, the last two one for each element of
    // hours: know(4, {5, 25}) gives lengths 4 and 2.
    for (const char* key : {"FB", "NK", "FC", "GC", "GT"}) answer[key] = engine::Json::array();
    for (int i = 0; i < count; ++i) {
      const std::string name = fmt::format("{:02}", i);
      friends.push_back(std::make_shared<SocialManager::Friend>("", name, ""));
      answer["FB"].push("F" + name);
      answer["NK"].push(name);
      answer["FC"].push(100 + i);
    }
    for (std::size_t i = 0; i < hours.size(); ++i) {
      answer["GC"].push(100 + static_cast<int>(i));
      answer["GT"].push(Util::GetUnixEpochTime() - hours[i] * 3600);
    }
    // The old answer has to go first, so that the next request gets the new one.
    game.forget("facebook_friends.php");
    game.answer("facebook_friends.php", {answer.write()});
  }
  void open(const char* name) {
    ProcPopup::Insert(name);
    game.run(1);
  }
  FriendChoice& choice() { return *gui().goPopup->getInChildren<FriendChoice>(); }
  std::string chosen() {  // "3: 00 01 02"
    std::string names = std::to_string(choice().sendList.size()) + ":";
    for (std::size_t i = 0; i < choice().sendList.size() && i < 3; ++i)
      names += " " + choice().sendList[i]->name;
    return names;
  }
  // Place 1 is the top of the list and 0 its bottom.
  void scrollTo(float place) {
    choice().object().getInChildren<engine::ScrollView>()->setPosition({0, place});
    game.run(10);
  }
  // Looks below Content only, so that short names such as "00" are matched among the rows.
  void pressRow(const char* name) { press(name, choice().object().findDeep("Content")); }
};

TEST_F(Friends, FiftyOfSixtyAreChosenAndTheNextOneIsRefused) {
  know(60);
  open("FriendsPopup");
  EXPECT_EQ(chosen(), "50: 00 01 02");
  // The check is on although ten friends are left out, because fifty is as far as the choice can
  // go.
  EXPECT_TRUE(choice().check->active());
  scrollTo(0);
  pressRow("59");
  EXPECT_EQ(chosen(), "50: 00 01 02");
  EXPECT_THAT(text(gui().uiPopup->find("Desc")),
              testing::StartsWith("You can only send gifts to 50 friends"));
  gui().HidePopup(true);
  scrollTo(1);
  pressRow("00");
  EXPECT_EQ(chosen(), "49: 01 02 03") << "one tap counts once, also on a row that was away";
  EXPECT_FALSE(choice().check->active());
  scrollTo(0);
  pressRow("59");
  // A friend chosen later goes to the end of the list, whatever the place of the row.
  EXPECT_EQ(choice().sendList.back()->name, "59");
}

TEST_F(Friends, WhoHadAGiftOfLateWaitsForTheNext) {
  know(4, {5, 25});
  open("FriendsPopup");
  EXPECT_EQ(chosen(), "2: 02 03");
  const auto list = choice().object().findDeep("Content");
  // Five hours gone and fifteen left make a wait of twenty hours. The gift of 25 hours ago is
  // beyond that and shows 00:00, not a negative time.
  EXPECT_EQ(text(list->find("00/obj_time/val_time")), "15:00");
  EXPECT_EQ(text(list->find("01/obj_time/val_time")), "00:00");
  pressRow("01");
  EXPECT_EQ(chosen(), "2: 02 03");
  // Takes one of the two out again, so that the first press of Everybody has something to complete
  // and the second one clears the choice.
  pressRow("03");
  press("Everybody");
  EXPECT_EQ(chosen(), "2: 02 03") << "completes the choice";
  press("Everybody");
  EXPECT_EQ(chosen(), "0:");
  EXPECT_FALSE(choice().SendButtonOn->active());
}

TEST_F(Friends, GiftsAreSentOnceAndTheListComesAnew) {
  // The half second of delay lets the second press below fall while the first request is still
  // under way.
  game.answer(gift, {R"({"EC":0})", 0.5f});
  int sent = 0;
  for (const char* name : {"FriendsPopup", "DCFriends_1", "DCSendGifts"}) {
    SCOPED_TRACE(name);
    know(3);
    // Dialogs are shown directly, popups go through the queue. The cast to void gives both
    // branches the same type.
    name[0] == 'D' ? void(gui().ShowDialog(name)) : ProcPopup::Insert(name);
    game.run(1);
    if (choice().sendList.empty()) press("Everybody");
    // Changes the server's answer before the gifts go out: the list fetched afterwards shows two
    // gifts just sent and leaves one friend without.
    know(3, {0, 0});
    const int asked = game.countRequests("facebook_friends.php");
    press("Btn_SendGift");
    press("Btn_SendGift");
    game.run(2);
    EXPECT_EQ(game.countRequests("facebook_friends.php"), asked + 1) << "by the list that follows";
    // Requests are counted over the whole test, so the expected number grows by one in each round.
    EXPECT_EQ(game.countRequests(gift), ++sent);
    EXPECT_THAT(game.lastBody(gift), testing::HasSubstr("100%2C101%2C102"));
    const auto& left = choice().friendList;
    EXPECT_EQ(std::count_if(left.begin(), left.end(), [](auto& person) { return !person->sendGift; }), 1);
    gui().HideGUINow();
    game.frame();
  }
}

TEST_F(Friends, ASilentNetworkIsAskedAgainAndTheLobbyLives) {
  const auto network = SocialNetwork::use();
  const auto ask = [&] { press("Btn_Friends", *info_obj::pn_lobby); };
  // While this is false the lobby takes no taps; asking the network closes it.
  const auto gate = [] -> bool& { return ApplicationManager::Instance().IsEscapePush; };
  network->signedIn = true;
  network->friends = {{"00", "Maya"}};
  ModeLobby::Instance()->MakeLobbyButton();
  network->next(SocialNetwork::Answer::Yes);  // to the permission
  network->next(SocialNetwork::Answer::Silence);
  ask();
  // Closed at 9 s and open at 11 s: the lobby gives up on the silent network in between.
  game.run(9);
  EXPECT_FALSE(gate());
  game.run(2);
  EXPECT_TRUE(gate());
  network->next(SocialNetwork::Answer::Silence);
  ask();
  game.run(5);
  gate() = true;  // another popup comes and goes,
  game.frame();
  gate() = false;  // and the player has chosen a machine
  // 5 + 6 = 11 s is past the same limit, but the gate now belongs to somebody else, so the end of
  // the old wait must not open it.
  game.run(6);
  EXPECT_FALSE(gate());
  gate() = true;
  know(1);
  // Drops the friends that know() has just set but keeps the server's answer, so the network has
  // to be asked again, and this time it answers.
  SocialManager::Instance().Friends.reset();
  ask();
  game.run(1);
  EXPECT_EQ(chosen(), "1: 00");
}

TEST_F(Friends, ARowOfItsOwnLeadsToTheProfile) {
  know(0);
  open("FriendsPopup");
  SocialManager::Friend someone("Maya", "", "");
  someone.friendID = 7;
  gui().goPopup->getInChildren<FriendsPopup>()->AddFriends(someone);
  game.run(1);
  press("InviteFriends_Profile");
  EXPECT_EQ(gui().UserInfoName, "Maya");
  EXPECT_EQ(gui().uiDialog->GetContentName(), "DCUserInfo");
  game.expectNoLog("Exception");
}

TEST_F(Friends, ClosedBeforeItsListHasComeThePopupLeavesALiveLobby) {
  NetManager::Instance().SendGiftREQ({}, {});           // never answered: the list's request waits behind it
  ApplicationManager::Instance().IsEscapePush = false;  // as the lobby's button leaves it
  // The popup is closed while its list is still held up, so closing alone has to open the gate
  // again.
  open("FriendsPopup");
  press("btn_close");
  game.run(1);
  EXPECT_FALSE(gui().customPopup);
  EXPECT_TRUE(ApplicationManager::Instance().IsEscapePush);
}

TEST_F(Friends, InvitationsLeaveTheList) {
  // A reference to the manager's own list, so the size checked at the end shows what sending has
  // removed there.
  auto& invited = SocialManager::Instance().InviteFriendList;
  for (const char* name : {"Zoë", "émile", "Adam", "zack"}) {
    invited.push_back(std::make_shared<InviteData>(InviteData{.name = name, .id = name}));
  }
  open("DCInviteFriends");
  pressRow("Adam");
  pressRow("zack");
  press("Btn_SendGift");
  game.run(1);
  std::string left;
  for (const auto& person : choice().friendList) left += person->name + " ";
  // Sorted without regard to accents or capitals: é comes before Z, though Zoë was put in first.
  EXPECT_EQ(left, "émile Zoë ");
  EXPECT_EQ(invited.size(), 2u);
  EXPECT_EQ(chosen(), "0:");
}

TEST_F(Friends, WhatWasSentIsToldOnce) {
  const auto gifts = engine::Resources::prototype("prefab/FriendsGifts")->copy(*info_obj::pn_popup);
  // The values are the sum, the number of friends and the chips for each: 50 times 5,000 is
  // 250,000.
  gui().CustomPopup(gifts, "FriendsGifts")->Init({250'000, 50, 5'000});
  game.run(1);
  EXPECT_EQ(text(gifts->findDeep("CoinNumber")), "250,000");
  EXPECT_EQ(text(gifts->find("Text1")), "<color=#FFF58BFF>50 </color> Friends Sent");
  EXPECT_EQ(text(gifts->find("Text2")), "( 5,000 Chips per Friend)");
  press("btn_ok");
  game.run(1);
  EXPECT_FALSE(gui().customPopup);
}

}  // namespace
}  // namespace tessarine
