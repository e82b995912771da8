#include <gtest/gtest.h>

#include "engine/Storage.h"

#include "Answers.h"
#include "Screen.h"
#include "foundation/Balance.h"
#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "foundation/Util.h"
#include "foundation/info_game.h"
#include "lobby/SocialManager.h"
#include "lobby/SocialNetwork.h"
#include "protocol/LoginMessages.h"
#include "protocol/NetManager.h"
#include "protocol/ProcAccount.h"
#include "shell/ApplicationManager.h"
#include "shell/Lobby.h"
#include "shell/ProcPopup.h"
#include "store/ShopInfo.h"
#include "store/info_vip.h"

namespace tessarine {
namespace {

// The first deal ends at now and the second a minute later, so only the second is still running
// when the answer is read at that time. "VID" is a JSON document inside a string, hence its
// escaped quotes.
std::string login(std::int64_t now) {
  return fmt::format(
      R"({{"EC":0,"ID":42,"CK":"cert","AK":"access","CH":1000000,"LV":3,"XP":[5,500],"MC":100042,"NK":"Guest","CO":"US",
      "VLV":1,"VXP":[10,1000],"RV":50000,"FG":5000,"IM":9,"WL":7,"JRLIP":"127.0.0.1","JRLPO":9000,"IBWC":2,"STM":{0},
      "VID":"[{{\"V1\":0,\"V2\":1000,\"V3\":0,\"V4\":0,\"V5\":0,\"V6\":0.0,\"V7\":0,\"V8\":0,\"V9\":0,\"V10\":0,\"V11\":0,\"V12\":0,\"V13\":0}}]",
      "NIP":["coin_0499","coin_0999"],"NPE":[4.99],"NIR":[600000,1300000],"NAI":[0,2],"NVP":[5,10],
      "DII":[1,2],"DST":[0,0],"DET":[{0},{1}],"DAN":[4,5],"DIP":["ended","running"],"DBF":[10,20],
      "EIP":["a_1st_offer_2nd_offer","b_2nd_offer","c_spinagain"],"ETP":[0,0,1],"EAD":[0,0,3]}})",
      now, now + 60);
}

class LoginTest : public ::testing::Test {
 protected:
  // The members are built in the order of their declaration, so the game exists before the social
  // network is put in place. SocialManager is first asked for when both are there.
  LoginTest() : social(SocialNetwork::use()) { SocialManager::Instance(); }
  Game game;
  std::shared_ptr<SocialNetwork> social;
  Screen screen;
};

TEST_F(LoginTest, ASignInFillsPlayerCatalogueAndVipTable) {
  myInfo().CreateMode = 1;
  ASSERT_EQ(respond<WebLogin>(login(Util::GetUnixEpochTime())), "ok");
  const MyInfo& my = myInfo();
  EXPECT_EQ(my.Id(), 42u);
  EXPECT_EQ(my.CertKey(), "cert");
  EXPECT_EQ(my.AccessKey, "access");
  EXPECT_EQ(my.Chip(), 1000000u);
  EXPECT_EQ(my.FriendCode, 100042u);
  EXPECT_EQ(my.TutorialSlot, 7);
  EXPECT_EQ(my.CreateMode, 0);
  EXPECT_EQ(*info_game::jr_rush_port, 9000);
  EXPECT_TRUE(*info_game::first_contact);
  EXPECT_EQ(*info_vip::total_lv, 1);

  ShopInfo& shop = DataManager::Instance().GetShopInfo();
  ASSERT_EQ(shop.GetShopItemList().size(), 2u);
  EXPECT_EQ(shop.GetShopItemList()[1]->BaseChip, 1300000u);
  // Two products came with one price.
  EXPECT_EQ(shop.GetShopItemList()[1]->LocalPrice, 0) << "a list that is too short counts as 0";
  ASSERT_EQ(shop.GetDealShopItemList().size(), 1u);
  EXPECT_EQ(shop.GetDealShopItemList()[0]->ProductID, "running");
  // The number in "DAN" that stands beside the running deal.
  EXPECT_EQ(my.DealShopIndex, 5);
  // One product name holds both offer marks. It must land in the first list only, or the second
  // would have two entries.
  EXPECT_EQ(shop.GetOffer1ItemList().size(), 1u);
  EXPECT_EQ(shop.GetOffer2ItemList().size(), 1u);
  EXPECT_EQ(shop.GetExSpinAgainItem()->AddDayCount, 3);

  // An answer without shop lists empties the shop, so nothing is left over from the sign-in
  // before.
  ASSERT_EQ(respond<WebLogin>(R"({"EC":0,"ID":42,"VID":"broken"})"), "ok") << "a broken table stops nothing";
  EXPECT_TRUE(shop.GetShopItemList().empty());
  EXPECT_EQ(my.DealShopIndex, 5) << "no deals: the last window stays";
}

TEST_F(LoginTest, ARefusedSignInChangesNothing) {
  myInfo().Id(5);
  EXPECT_EQ(respond<WebLogin>(R"({"EC":-109,"ID":42})"), "ERR_LOGIN_INVALID");
  // This code calls neither callback, hence the empty outcome; the player is told by a popup.
  EXPECT_EQ(respond<WebLogin>(R"({"EC":-9999,"ID":42})"), "");
  EXPECT_EQ(myInfo().Id(), 5u);
  EXPECT_EQ(screen.popup(), PopupType::ServerOff);
  EXPECT_EQ(screen.text(), "The server is under maintenance.\n\nPlease try again later.");
}

TEST_F(LoginTest, TheGuestOfATakenOrUnknownSocialAccount) {
  myInfo().Id(5);
  // The code -303 counts as an answer and not as an error. It clears the account and sets
  // CreateMode, so the next sign-in asks for a new account.
  EXPECT_EQ(respond<WebFacebookLogin>(R"({"EC":-303})"), "ok");
  EXPECT_EQ(myInfo().Id(), 0u);
  EXPECT_EQ(myInfo().CreateMode, 1);
  // The answer's "CH" of 77 is not taken over here.
  EXPECT_EQ(respond<WebFacebookLogin>(R"({"EC":0,"ID":6,"CK":"c","NK":"","CH":77,"BC":5000})"), "ok");
  EXPECT_EQ(myInfo().Id(), 6u);
  EXPECT_EQ(myInfo().Chip(), 0u) << "only the title takes the balance";
  // 5077 less the bonus of 5000 from "BC" leaves 77.
  Balance::take(5077);
  EXPECT_EQ(myInfo().Chip(), 77u) << "the bonus waits for its popup";

  std::string heard;
  game.answer("facebook_login.php", {R"({"EC":-301,"NK":"Ann","CH":9,"LV":4})"});
  NetManager::Instance().FacebookLogin("1", "t", 0, 2,
                                       [&](IWebResponse& answer) { heard += std::to_string(answer.EC); });
  // Too early for the callback, which must come later and just once. The code -301 reaches the
  // caller as an answer, and the popup gets the name of the account found.
  game.run(0.4f);
  EXPECT_EQ(heard, "");
  game.run(1);
  EXPECT_EQ(heard, "-301");
  ASSERT_TRUE(ProcPopup::IsHavePopup());
  EXPECT_EQ(ProcPopup::lst->front().type, "FacebookAccount");
  EXPECT_EQ(ProcPopup::lst->front().args.at(1).as<std::string>(), "Ann");
}

// Four requests in a row: a guest sign-in, a social one that finds no account, a guest sign-in
// that creates one, and the social one again.
TEST_F(LoginTest, ASocialIdWithoutAccountGetsANewOne) {
  game.answer("/login.php", {login(0)});
  game.answer("facebook_login.php", {R"({"EC":-303})"});
  game.answer("facebook_login.php", {R"({"EC":0,"ID":43,"CK":"c2"})"});
  ProcAccount::SignTitle();
  game.run(5);
  EXPECT_EQ(game.countRequests("/login.php"), 2);
  EXPECT_EQ(game.countRequests("facebook_login.php"), 2);
  // The third request is the second guest sign-in. Its body is URL-encoded, and the text looked
  // for is "CM":1, the wish for a new account.
  EXPECT_NE(game.requests()[2].body.find("%22CM%22%3A1"), std::string::npos);
  EXPECT_EQ(myInfo().Id(), 43u);
  // The last answer has no name, so the one from the social network stays.
  EXPECT_EQ(myInfo().NickName, social->player.name);
}

TEST_F(LoginTest, ARefusedSocialSignInLeavesTheAccount) {
  myInfo().Id(5);
  game.answer("facebook_login.php", {R"({"EC":-302})"});
  ProcAccount::Sign();
  game.run(2);
  // Unlike -303, the code -302 starts no second attempt.
  EXPECT_EQ(game.countRequests("facebook_login.php"), 1);
  EXPECT_EQ(myInfo().Id(), 5u);
  EXPECT_TRUE(ApplicationManager::Instance().IsEscapePush);
}

TEST_F(LobbyTest, ASignInWhoseNameFailsIsOneAllTheSame) {
  const auto social = SocialNetwork::use();
  game.answer("facebook_login.php", {R"({"EC":0,"ID":6,"CK":"c","NK":"Ann"})"});
  enter();
  for (const auto answer : {SocialNetwork::Answer::Fail, SocialNetwork::Answer::Refuse}) {
    press("Btn_FB_connect", *info_obj::pn_lobby);
    game.run(1);
    // The first answer is for the sign-in window and the second for the question about the
    // player's name. With no name from there, the one in the server's answer is used.
    social->next(SocialNetwork::Answer::Yes);
    social->next(answer);
    press("btn_login");
    game.run(2);
    EXPECT_EQ(myInfo().NickName, "Ann");
    EXPECT_TRUE(seen(**info_obj::pn_lobby, "Btn_Friends"));
    // Signs out and enters the lobby again, so the second round finds the connect button once
    // more.
    social->logOut();
    enter();
  }
}

TEST_F(LoginTest, DecliningTheSocialNetworkAsksAgain) {
  game.answer("/login.php", {login(0)});
  social->next(SocialNetwork::Answer::Refuse);
  ProcAccount::SignTitle();
  game.run(2);
  // Without the player's consent there is nothing to send, so the server must not hear of it.
  EXPECT_EQ(game.countRequests("facebook_login.php"), 0);
  game.expectLog("Popup Insert - ConnectWindow");
}

// An automatic sign-in needs both the setting and a known account. Either alone is not enough, and
// logging out takes the permission back.
TEST_F(LoginTest, TheNextStartSignsInOnlyWhenItKnowsAnAccountAndMay) {
  ProcAccount::EnableAutoLogin();
  EXPECT_FALSE(ProcAccount::IsAutoLogin()) << "a first run";
  myInfo().Id(5);
  EXPECT_TRUE(ProcAccount::IsAutoLogin());
  ProcAccount::LogoutNoTitle();
  EXPECT_FALSE(ProcAccount::IsAutoLogin());
}

}  // namespace
}  // namespace tessarine
