/*
 * Checks how friends, permissions, invitations and page pictures pass between the social manager,
 * the network and the game's server. The fixture signs the network in, gives it four friends and
 * grants the friends permission, so a test changes just what it needs to differ. Replies come back
 * only as game time runs: a test scripts the answers, calls the manager, advances the clock and
 * then looks at what its callbacks counted or wrote down.
 */
#include "lobby/SocialManager.h"

#include <gtest/gtest.h>

#include "engine/Clock.h"
#include "engine/Template.h"

#include "Game.h"
#include "Screen.h"
#include "foundation/MyInfo.h"
#include "foundation/info_game.h"
#include "lobby/SocialNetwork.h"

namespace tessarine {
namespace {

class SocialManagerTest : public ::testing::Test {
 protected:
  SocialManagerTest() : network(SocialNetwork::use()), social(SocialManager::Instance()) {
    network->signedIn = true;
    network->friends = {{"100001", "Maya"}, {"100002", "Jonas"}, {"100003", "Priya"}, {"200001", "Noor"}};
    info_game::is_permission_friend = true;
  }
  int calls = 0;
  Game game;
  Screen screen;
  std::shared_ptr<SocialNetwork> network;
  SocialManager& social;
};

// The list is filled twice. After half a second it holds the network's four friends and the
// callback has run; the server's answer, half a second slower, then replaces it. Entries match by
// position: F100002 is the network's 100002, takes the name Jo in place of Jonas and gets the
// second CH value, 4000. F999 matches nobody and leaves a null entry, so users of the list must
// expect nulls.
TEST_F(SocialManagerTest, FriendsAreThoseOfTheServerWithItsNames) {
  EXPECT_FALSE(social.FriendFacebookIDs());
  game.answer("facebook_friends.php",
              {R"({"EC":0,"FB":["F999","F100002"],"NK":["?","Jo"],"FC":[1,2],"CH":[3,4000]})", 0.5f});
  social.GetFriendsList([this] { ++calls; });
  game.run(0.5f);
  EXPECT_EQ(calls, 1) << "before the server has answered";
  EXPECT_EQ(social.Friends->size(), 4u);
  game.run(1);
  ASSERT_EQ(social.Friends->size(), 2u);
  EXPECT_FALSE(social.Friends->at(0)) << "nobody the network knows";
  EXPECT_EQ(social.Friends->at(1)->name, "Jo");
  EXPECT_EQ(social.Friends->at(1)->chips, 4000u);
}

TEST_F(SocialManagerTest, WhoeverWaitsForFriendsHearsOfEveryEnd) {
  // A failed network request still runs the callback, with an empty list. Without the permission
  // the callback stays silent, so the count remains 1.
  network->next(SocialNetwork::Answer::Fail);
  social.GetFriendsList([this] { ++calls; });
  game.run(1);
  EXPECT_EQ(calls, 1);
  EXPECT_TRUE(social.Friends->empty());
  info_game::is_permission_friend = false;
  social.GetFriendsList([this] { ++calls; });
  game.run(1);
  EXPECT_EQ(calls, 1) << "without permission nobody is asked";
  EXPECT_EQ(game.countRequests("facebook_friends.php"), 0);
}

TEST_F(SocialManagerTest, OnlyAGrantedPermissionCounts) {
  std::string heard;
  const auto hear = [&](bool granted) { heard += granted ? "yes " : "no "; };
  social.HasPermission("user_friends", hear);
  game.run(0.5f);
  social.LoginFriend(hear);
  game.run(0.5f);
  social.HasPermission("user_friends", hear);
  // Set after the second check was sent, so the refusal falls on the next login and that check
  // still hears yes.
  network->next(SocialNetwork::Answer::Refuse);
  game.run(0.5f);
  social.LoginFriend(hear);
  game.run(0.5f);
  EXPECT_EQ(heard, "no yes yes no ");
}

TEST_F(SocialManagerTest, InvitationsSkipEmptyIds) {
  game.answer("facebook_friends_invite.php", {R"({"EC":0})"});
  social.AppRequest({"", "1002", ""});
  game.run(1);
  ASSERT_EQ(game.countRequests("facebook_friends_invite.php"), 1);
  // The percent-encoded form of "FL":["1002"]: the two empty ids are gone and the remaining one is
  // sent as text.
  EXPECT_NE(game.requests()[0].body.find("%22FL%22%3A%5B%221002%22%5D"), std::string::npos);
  // With nothing but empty ids no request goes out, and the count stays at 1.
  social.AppRequest({"", ""});
  game.run(1);
  EXPECT_EQ(game.countRequests("facebook_friends_invite.php"), 1);
}

TEST_F(SocialManagerTest, ThePageHasTwoGiftsOfTodayAndAllHavePictures) {
  engine::Resources::open("build/content/resources.pack");
  std::vector<std::string> pictures{"100003/picture?type=square&height=200&width=200"};
  network->get("page/feed?fields=id,created_time,link,object_id", [&](const SocialResult& page) {
    const std::string today = engine::Clock::text("yyyy-MM-dd", engine::Clock::utcNow());
    EXPECT_EQ(page.tree->at("data").size(), 4);
    for (const engine::Json& post : page.tree->at("data").entries())
      if (post.has("object_id") && post.at("created_time").asText().starts_with(today))
        pictures.push_back(post.at("object_id").asText() + "/picture");
  });
  game.run(0.5f);
  // One friend's picture plus two posts of today that have an object_id. It also fails if the
  // feed's callback never ran.
  ASSERT_EQ(pictures.size(), 3u);
  for (const std::string& path : pictures)
    network->get(path, [&](const SocialResult& result) { calls += result.texture != nullptr; });
  game.run(0.5f);
  EXPECT_EQ(calls, 3);
}

}  // namespace
}  // namespace tessarine
