// How coins arrive: bursts, banner, celebrations, reward links; and what the outside hears of it.
#include <gmock/gmock.h>

#include "engine/Clock.h"
#include "engine/Device.h"
#include "engine/Json.h"
#include "engine/Storage.h"

#include "foundation/Balance.h"
#include "foundation/Config.h"
#include "foundation/ContainerProcess.h"
#include "foundation/ProcUtil.h"
#include "lobby/ProcShareFeed.h"
#include "lobby/SocialNetwork.h"
#include "protocol/Answers.h"
#include "protocol/SpinMessages.h"
#include "rewards/AnalyticsManager.h"
#include "rewards/AttributionSdk.h"
#include "rewards/ProcBankroll.h"
#include "rewards/ProcCoin.h"
#include "rewards/ProcJackpotInfo.h"
#include "rewards/ProcReward.h"
#include "rewards/PushManager.h"
#include "rewards/PushSdk.h"
#include "shell/Lobby.h"
#include "slot/SpinInfo.h"
#include "slot/WinType.h"
#include "store/ShopInfo.h"

namespace tessarine {
namespace {

// Plays rewards out in a lobby with scripted answers and checks three things: what is shown, when
// the chips change, and that the machine behind a win is released exactly once. celebrate() opens
// the win popup with a callback that raises told, which the tests compare with 1. ShareTest adds a
// signed-in network and the pages to share; pages() has to come before ProcShareFeed::Query(), and
// some time has to run before they count. The later tests cover the ways in and out of the game:
// links, notifications, events, other players' jackpots, restart and pause.
class RewardTest : public LobbyTest {
 protected:
  RewardTest() { enter(); }
  // Counts the effects as well as their coins, since both hang under coin_show while in use and
  // under coin_hide when idle.
  static int flying() { return info_obj::pn_dir->find("coin_show")->childCount(); }
  void celebrate(WinType kind, std::uint64_t coins) {
    // Set before the popup opens, so that even one that breaks off early finds the callback.
    gui().ActionWinPopupClose = tell();
    show("wins", {kind, coins, 2.0f, {}});
  }
  int told = 0;
  engine::Callback<> tell() {
    return [this] { ++told; };
  }
};

TEST_F(RewardTest, FourBurstsFlyAndTheFifthIsDropped) {
  const int before = info_obj::pn_dir->find("coin_hide")->childCount();
  for (int i = 0; i < 5; ++i) ProcCoin::Insert({0, 0, 0}, {-136, 601, 0});
  EXPECT_EQ(flying(), 4) << "their effects; the coins leave one by one";
  int most = 0;
  // 125 frames of 0.016 are two seconds, enough for the coins to leave and return; the highest
  // count shows that they flew at all.
  for (int i = 0; i < 125; ++i) {
    game.frame(0.016f);
    most = std::max(most, flying());
  }
  EXPECT_GT(most, 40);
  EXPECT_EQ(flying(), 4);
  // Only the four effects are still out. Had coins been created in flight and put away afterwards,
  // coin_hide would hold more.
  EXPECT_EQ(info_obj::pn_dir->find("coin_hide")->childCount(), before - 4) << "nothing is made in flight";
}

TEST_F(RewardTest, TheBannerComesStaysAndGoes) {
  const auto banner = info_obj::pn_dir->find("bankroll");
  // 0 stands for a hidden banner, which is how the last check tells that it has gone.
  const auto height = [&] { return banner->active() ? banner->find("bg")->position().y : 0; };
  // The checks fall at 0, 0.5, 2.875 and 3.5 seconds: above its place, arrived, still there, gone.
  ProcBankroll::Start(3, false);
  EXPECT_EQ(height(), 686);
  game.run(0.5f);
  EXPECT_EQ(height(), 594);
  EXPECT_EQ(text(banner->find("bg/txt")), "50,000");
  game.run(2.375f);
  EXPECT_EQ(height(), 594);
  game.run(0.625f);
  EXPECT_EQ(height(), 0);
}

TEST_F(RewardTest, ACelebrationCountsUpAndLetsTheMachineGoOnOnce) {
  celebrate(WinType::BigWin, 1'234'567);
  game.run(0.5f);
  const auto amount = ProcPopup::go_current->find("progressiveWin/top_object/prize_value/Text");
  // Half a second in, the count is still under way, so the press that follows really cuts it
  // short.
  EXPECT_NE(text(amount), "1.234M");
  press("btn_anywhere");
  game.frame();
  // Cut off, not rounded: 1,234,567 would round to 1.235M. The new text needs one frame after the
  // press.
  EXPECT_EQ(text(amount), "1.234M");
  press("btn_collect");
  press("btn_collect");
  game.run(2);
  // The second press falls on a popup that is already closing and must not release the machine
  // again.
  EXPECT_EQ(told, 1);
  EXPECT_EQ(popup(), "");
}

TEST_F(RewardTest, ACelebrationEndsByItselfAfterTwentySeconds) {
  celebrate(WinType::GrandJackpot, 1'234'567);
  // Nothing is pressed: the popup must still be open after 19 seconds and have closed itself by
  // 23.
  game.run(19);
  EXPECT_EQ(text(ProcPopup::go_current->find("NameJackpot/top_object/prize_ui/Text")), "1,234,567");
  EXPECT_EQ(told, 0);
  game.run(4);
  EXPECT_EQ(told, 1);
}

// The wheel that may follow multiplies the same sum.
TEST_F(RewardTest, ABoosterDoublesTheWinHoweverItsCountEnds) {
  // The booster needs both a shop item of Type 1 and the matching WinBoosterType.
  shopInfo().GetExShopItemList().push_back(std::make_shared<Item>(Item{.Type = 1}));
  SpinInfo::WinBoosterType = 1;
  // Holds back the popup that follows the win, so its arguments can be read from the list.
  info_game::is_show_ad = true;  // the queue waits
  struct Way {
    const char* name;
    float seconds;  // until COLLECT
    bool isSkipped;
  };
  // The moments lie on both sides of the doubling: in the first count, just before it, in the
  // middle and after it. The last way skips the count before collecting.
  for (const auto& [name, seconds, isSkipped] :
       {Way{"collected while it counts", 1.25f, false}, Way{"before it doubles", 2.6f, false},
        Way{"while it doubles", 3.5f, false}, Way{"after all", 6, false}, Way{"skipped", 1.25f, true}}) {
    // Filled up for each round, so that none depends on what the earlier ones used.
    myInfo().item_2xbooster_count(3);
    celebrate(WinType::BigWin, 1'000);
    const auto amount = ProcPopup::go_current->find("progressiveWin/top_object/prize_value/Text");
    game.run(seconds);
    if (isSkipped) press("btn_anywhere");
    press("btn_collect");
    // No time runs between the press and this check: the full 2 * 1,000 must be shown at once,
    // however far the count had come.
    EXPECT_EQ(text(amount), "2.000K") << name;
    game.run(1.25f);
    ASSERT_EQ(ProcPopup::lst->size(), 1u) << name;
    // The next popup gets the doubled sum, neither the plain 1,000 nor one doubled twice.
    EXPECT_EQ(ProcPopup::lst->front().args[1].as<std::uint64_t>(), 2'000u) << name;
    // The held popup would otherwise still be in the list when the next round expects a single
    // entry.
    ProcPopup::lst->clear();
  }
}

TEST_F(RewardTest, ACelebrationThatBreaksOffLetsTheMachineGoOn) {
  celebrate(WinType::BigWin, 1'000);
  info_game::is_sharing = true;
  int asked = 0;
  // The return type is spelled out because a body that only throws would be deduced as void.
  ProcPopup::popup_process = [&]() -> bool {
    ++asked;
    throw std::runtime_error("torn");
  };
  game.run(1);
  game.expectLog("wins: torn");
  // A popup that throws is not run a second time, yet its closing callback is still called, or the
  // machine would wait forever.
  EXPECT_EQ(asked, 1);
  EXPECT_EQ(told, 1);
  EXPECT_FALSE(ProcReward::IsPopup());
}

TEST_F(RewardTest, ALevelUpPaysOnceAndWaitsForThePlayerInTheLobby) {
  info_game::lv_up_now = true;
  info_game::lv_up_get_coin = 5'000;
  show("UserLvUp");
  // Longer than the 20 seconds after which a win closes itself: in the lobby the level-up stays
  // until it is collected.
  game.run(30);
  ASSERT_EQ(popup(), "UserLvUp");
  EXPECT_EQ(text(ProcPopup::go_current->find("BG/area_reward_2ea/txt_coin")), "5,000");
  press("btn_Collect");
  press("btn_Collect");
  game.run(3);
  // 50,000 + 5,000, in spite of two presses.
  EXPECT_EQ(myInfo().Chip(), 55'000u);
  EXPECT_EQ(popup(), "");
  EXPECT_FALSE(info_game::lv_up_now);
}

// ---- sharing ----

class ShareTest : public RewardTest {
 protected:
  ShareTest() {
    network->signedIn = true;
    info_game::num_win_share = 5;
  }
  void pages(const Game::Answer& file) {
    // An earlier file is forgotten first, so a test can replace a damaged one by a good one.
    game.forget("info_feed.json");
    game.answer("info_feed.json", file);
  }
  // Both the sharing area and its switch in the on position must be visible.
  bool offered() const {
    return seen(**info_obj::pn_popup, "area_share") && seen(**info_obj::pn_popup, "share_on");
  }

  const std::string allPages = R"({"lv_up":"l","vip_lv_up":"v","wins":["a","b","c","d"]})";
  // Initialised before the constructor's body, which already uses it, but after the base class has
  // entered the lobby.
  const std::shared_ptr<SocialNetwork> network = SocialNetwork::use();
};

TEST_F(ShareTest, TwoLevelUpsOfOneAnswerArePaidOnceEach) {
  pages({allPages});
  ProcShareFeed::Query();
  game.run(0.5f);
  ASSERT_EQ(respond<WebSpin>(R"({"EC":0,"DV":0,"SB":[1],"WL":[],"CH":500000,"LV":2,"XP":[0,500],"LC":[5000],
                                 "JC":[],"VLV":1,"VXP":[0,1000],"VLC":[400000]})"),
            "ok");
  // CH already contains both level-up rewards, which are held back until they are collected:
  // 500,000 - 5,000 - 400,000 = 95,000.
  EXPECT_EQ(myInfo().Chip(), 95'000u);
  game.answer("facebook_share_reward.php", {R"({"EC":0,"CH":530000,"RC":30000,"RN":1})"});
  show("UserLvUp");
  ASSERT_TRUE(offered());
  game.run(1);
  press("btn_Collect");
  game.run(0.5f);
  EXPECT_EQ(game.countRequests("facebook_share_reward.php"), 1);
  // The 5,000 of the level and the 30,000 for sharing have come: 95,000 + 5,000 + 30,000.
  EXPECT_EQ(myInfo().Chip(), 130'000u) << "the other one still waits";
  game.run(3);
  // The remaining 400,000 follow without another press, which brings the chips to the server's
  // 530,000.
  EXPECT_EQ(myInfo().Chip(), 530'000u);
  EXPECT_EQ(Balance::owed(), 0u);
}

TEST_F(ShareTest, WhoGivesAFailedBonusUpPlaysOn) {
  pages({allPages});
  ProcShareFeed::Query();
  game.run(0.5f);
  game.answer("facebook_share_reward.php", {"", 0, "500 Internal Server Error"});
  // Gives the failed request time to open the modal, declines with its second button and lets the
  // popup close.
  const auto close = [&] {
    game.run(3);
    press("Second", *info_obj::pn_modal);
    game.run(2);
  };
  celebrate(WinType::BigWin, 1'000);
  game.run(1);
  press("btn_collect");
  close();
  // The win is over for the machine although its bonus was never paid.
  EXPECT_EQ(told, 1);
  info_game::lv_up_get_coin = 5'000;
  show("UserLvUp");
  press("btn_Collect");
  close();
  // The level-up's own 5,000 do not depend on the sharing bonus.
  EXPECT_EQ(myInfo().Chip(), 55'000u);
  EXPECT_FALSE(ProcReward::IsPopup());
  // Declining gives up the bonus only; it must not end the game.
  EXPECT_FALSE(engine::Device::quits());
}

TEST_F(ShareTest, ASilentNetworkHoldsNothingUpAndALateWordBringsTheBonusOnce) {
  pages({allPages});
  ProcShareFeed::Query();
  game.run(0.5f);
  // Two answers for two shares, used in order: 55,000 + 30,000 = 85,000, then 115,000.
  game.answer("facebook_share_reward.php", {R"({"EC":0,"CH":85000,"RC":30000,"RN":1})"});
  game.answer("facebook_share_reward.php", {R"({"EC":0,"CH":115000,"RC":30000,"RN":1})"});
  const auto shareInVain = [&](const char* button) {
    // Set before the press, because the press starts the sharing. The popup is still waiting after
    // 9 seconds and has given up by 14.
    network->next(SocialNetwork::Answer::Silence);
    press(button);
    game.run(9);
    EXPECT_TRUE(ProcReward::IsPopup());
    game.run(5);
    EXPECT_FALSE(ProcReward::IsPopup());
  };
  info_game::lv_up_get_coin = 5'000;
  show("UserLvUp");
  shareInVain("btn_Collect");
  // The reward itself is paid even though the network has said nothing.
  EXPECT_EQ(myInfo().Chip(), 55'000u);
  // The late word arrives after the popup has closed and still brings the 30,000.
  network->speak();
  game.run(1);
  EXPECT_EQ(myInfo().Chip(), 85'000u);

  celebrate(WinType::BigWin, 1'000);
  game.run(1);
  shareInVain("btn_collect");
  EXPECT_EQ(told, 1);
  network->speak();
  game.run(1);
  EXPECT_EQ(myInfo().Chip(), 115'000u);
  // Two shares were made, but the one for the level-up is not counted here.
  EXPECT_EQ(*info_game::num_count_share, 1) << "of the wins";
  // The late word pays the bonus without calling the closing callback again.
  EXPECT_EQ(told, 1);
  EXPECT_EQ(popup(), "");
}

TEST_F(ShareTest, WithoutPagesNothingIsOffered) {
  show("UserLvUp");
  game.run(1);
  EXPECT_FALSE(offered());
  press("btn_Collect");
  // Lets the level-up close before the win is shown.
  game.run(2);
  celebrate(WinType::BigWin, 1'000);
  game.run(1);
  EXPECT_FALSE(offered());
  press("btn_collect");
  game.run(2);
  EXPECT_EQ(told, 1);
  // Without a page to point to, the link consists of its query alone.
  EXPECT_EQ(ProcShareFeed::MakeShareLink(3, "t"), "?Type=facebook_share&LinkToken=t");
}

TEST_F(ShareTest, ARetryOnTheTitleBringsTheDamagedPages) {
  ProcMode::SetMode(Def::MODE_TITLE);
  pages({"<html>\x01 {{{"});
  ProcShareFeed::Query();
  game.run(1);
  EXPECT_FALSE(ProcShareFeed::LoadShareCount(3));
  // Replaced before the press, because the retry loads the file again.
  pages({allPages});
  press("btn_ConnectionLostRetry");
  game.run(1);
  EXPECT_TRUE(ProcShareFeed::LoadShareCount(3));
}

TEST_F(ShareTest, PagesThatComeLateAndDamagedInterruptNobody) {
  pages({"<html>\x01 {{{"});
  ProcShareFeed::Query();
  game.run(1);
  // Away from the title a damaged file is passed over without a message, and the player is left
  // alone.
  EXPECT_FALSE(ProcReward::IsPopup());
}

TEST_F(ShareTest, AFailedDownloadRestsASecond) {
  pages({"", 0, "500 Internal Server Error"});
  // Entering the lobby may have asked for the file already, so only the difference counts.
  const int before = game.countRequests("info_feed.json");
  ProcShareFeed::Query();
  game.run(3);
  // One request at once and one after each second of rest; without the rest there would be far
  // more in three seconds.
  EXPECT_EQ(game.countRequests("info_feed.json") - before, 3);
}

// ---- links, pushes, events ----

TEST_F(RewardTest, LinksAreClaimedOneByOneInAQuietLobby) {
  ProcReward::ReceiveEvent("facebook_share", "early", std::nullopt);  // before the queue starts
  ProcReward::Init();
  // Init() must leave nothing of the early event in the settings.
  EXPECT_FALSE(engine::Settings::has(ProcReward::nameEventReward));
  ProcReward::ReceiveEvent("facebook_share", "early", std::nullopt);
  ProcReward::ReceiveEvent("facebook_share", "second", "3");
  game.answer("link_reward.php", {R"({"EC":0,"CH":50250,"RC":250,"LT":"facebook_share","LI":""})"});
  game.answer("link_reward.php", {R"({"EC":0,"CH":50500,"RC":250,"LT":"facebook_share","LI":""})"});
  // The lobby has to be quiet for a while: no claim after 0.75 seconds, the first by 1.25.
  game.run(0.75f);
  EXPECT_EQ(game.countRequests("link_reward.php"), 0);
  game.run(0.5f);
  EXPECT_EQ(game.countRequests("link_reward.php"), 1);
  game.run(3);
  EXPECT_EQ(game.countRequests("link_reward.php"), 1) << "the first is still being told of";
  // CH is known by now, but the 250 coins join the chips only when the modal is confirmed; the
  // second claim waits for that too.
  EXPECT_EQ(myInfo().Chip(), 50'000u);
  press("First", *info_obj::pn_modal);
  EXPECT_EQ(myInfo().Chip(), 50'250u);
  game.run(3);
  EXPECT_EQ(game.countRequests("link_reward.php"), 2);
  press("First", *info_obj::pn_modal);
  EXPECT_EQ(myInfo().Chip(), 50'500u);
  EXPECT_EQ(
      ProcReward::MakeJsonData({"t", "x", "3"}),
      R"({"host":"home","af_deeplink":"true","scheme":"vornslot","Type":"t","LinkToken":"x","Seq":"3"})");
}

TEST_F(RewardTest, ALinkWhoseSessionIsLostIsClaimedAgainBeforeTheOthers) {
  ProcReward::Init();
  for (const char* token : {"first", "second"}) ProcReward::ReceiveEvent("fan", token, std::nullopt);
  // This code ends the session, so the claim was sent but never fulfilled.
  game.answer("link_reward.php", {R"({"EC":-9999})"});
  game.run(3);
  ASSERT_EQ(game.countRequests("link_reward.php"), 1);
  press("First", *info_obj::pn_modal);  // rejoin
  EXPECT_EQ(*ProcMode::mode, Def::MODE_TITLE);
  // GetEvent() hands out "first" before "second": the failed claim went back to the front.
  // value_or() makes a missing one fail the check instead of throwing.
  for (const char* token : {"first", "second"})
    EXPECT_THAT(ProcReward::GetEvent().value_or(""), testing::HasSubstr(token));
}

TEST_F(RewardTest, ANotificationCountsWhenSeenOrOpened) {
  const auto push = std::make_shared<LocalPush>();
  // The service has to be set before Init(), which configures it.
  PushSdk::set(push);
  PushManager::Instance().Init();
  EXPECT_FALSE(push->showsInFocus) << "none is shown over the game";
  ProcReward::Init();
  const PushNotification reward{{{"Type", "push"}, {"LinkToken", "token"}}, false};
  push->onReceived(reward);
  // Receiving this one makes no claim; opening the very same notification does.
  EXPECT_EQ(ProcReward::GetEvent(), std::nullopt);
  push->onOpened(reward);
  EXPECT_THAT(ProcReward::GetEvent().value_or(""), testing::HasSubstr("token"));
  // Opened as well, but without a LinkToken there is nothing to claim.
  push->onOpened({{{"Type", "push"}}, true});
  EXPECT_EQ(ProcReward::GetEvent(), std::nullopt);
}

TEST_F(RewardTest, EventsKeepTheirOrderAndStayInTheHouseWhenTheyMust) {
  const auto service = std::make_shared<LocalAttribution>();
  AttributionSdk::set(service);
  AnalyticsManager::Instance().Init();
  EXPECT_TRUE(service->loadsConversions && service->logs);
  const auto network = SocialNetwork::use();
  // Returns the name of the first event the service gets for entering a slot on the given server,
  // or nothing when it gets none. The list is cleared each time, so earlier servers leave no
  // trace.
  const auto entered = [&](UrlType server) {
    service->events.clear();
    Config::a().urlType = server;
    AnalyticsManager::Instance().EnterSlot(2);
    return service->events.empty() ? "" : service->events[0].first;
  };
  EXPECT_EQ(entered(UrlType::LOCAL_QA_LIVE), "");
  EXPECT_EQ(entered(UrlType::AWS_BETA), "EnterSlot_Beta");
  EXPECT_EQ(entered(UrlType::AWS_LIVE), "EnterSlot");
  std::vector<std::string> names;
  for (const auto& [name, value] : service->events[0].second) names.push_back(name);
  // ElementsAre() compares the order too, and the index 2 used below relies on it.
  EXPECT_THAT(names, testing::ElementsAre("SlotNum", "Level", "Coin", "Friend_Count", "RunPath"));
  EXPECT_EQ(service->events[0].second[2].second, "50000");
  // The attribution service gets the coins as text, the social network without quotes.
  EXPECT_THAT(network->calls.back().detail, testing::HasSubstr(R"("Coin":50000,)")) << "a number here";
}

TEST_F(RewardTest, OthersJackpotsSlideInAndAPopupSendsThemAway) {
  const auto banner = info_obj::pn_infos->find("JackpotUser");
  const auto win = [](const char* name) {
    ProcJackpotInfo::Insert(0, "Maya", "Neon Nights", "f1", 101, 9'000, 37, name);
  };
  // Two at once: the first is shown, the second waits behind it. With an empty name the banner
  // makes its title from the kind, here 101.
  win("");
  win("");
  game.run(1.5f);
  ASSERT_TRUE(banner->active());
  EXPECT_EQ(text(banner->find("NickName/Jackpot")), "MAJOR JACKPOT");
  press("btn_jackpotinfo", *info_obj::pn_infos);
  game.run(0.75f);
  EXPECT_FALSE(banner->active());
  // Comes while the second win still waits, and must drop it rather than merely delay it.
  ProcPopup::Insert("DownloadError");
  game.run(1);
  press("btn_DownloadError");
  game.run(3);
  EXPECT_FALSE(banner->active()) << "the second one is forgotten";

  win("");
  game.run(1.5f);
  ASSERT_TRUE(banner->active());
  // Hidden while on screen; the loop then runs to the first frame in which the banner is active
  // again.
  ProcJackpotInfo::Hide();  // as another screen does
  while (!banner->active()) game.frame(0.01f);
  // The left edge, centre minus half the width, must lie at 360 or beyond, or the banner would
  // appear in the middle of its way.
  EXPECT_GE(banner->position().x - banner->size().x / 2, 360) << "it comes from outside again";
  game.run(1);
  ASSERT_TRUE(gui().ShowDialog("DCLogin"));
  win("");
  // Checked twice, so the banner neither slides over the open dialog nor is merely late.
  game.run(0.75f);
  EXPECT_FALSE(banner->active()) << "it would cover the dialog's buttons";
  game.run(3);
  EXPECT_FALSE(banner->active());
}

TEST_F(RewardTest, TheFeedGoesOnAfterAQuestionWithoutAnswer) {
  // Asked at 20 seconds, given up at 35, asked again at 55; the third question would come at 90.
  game.run(62);  // nobody answers: 20 seconds, 15 of patience, and again
  EXPECT_EQ(game.countRequests("check_info.php"), 2);
}

TEST_F(RewardTest, ARestartLeavesNothingThatBlocksOrPaysLater) {
  // Leaves sharing, a level-up with 900 coins and a popup unfinished, so the restart has something
  // of each to clear.
  info_game::is_sharing = true;
  info_game::lv_up_now = true;
  info_game::lv_up_get_coin = 900;
  ProcPopup::Insert("DownloadError");
  ProcJackpotInfo::Restart();
  EXPECT_EQ(*ProcMode::mode, Def::MODE_TITLE);
  EXPECT_FALSE(ProcPopup::IsHavePopup());
  EXPECT_FALSE(ProcReward::IsPopup());
  // Otherwise the 900 could still be paid after the player has come back in.
  EXPECT_EQ(*info_game::lv_up_get_coin, 0u);
  EXPECT_TRUE(info_obj::pn_title->active());
}

TEST_F(RewardTest, FiveMinutesAwayEndTheGame) {
  // Moves the clock between Pause() and Resume() and tells whether the game is still on: 299
  // seconds are forgiven, 300 are not.
  const auto comesBackAfter = [&](int seconds) {
    ProcJackpotInfo::Pause();
    engine::Clock::setUtc(engine::Clock::utcNow() + seconds);
    ProcJackpotInfo::Resume();
    return !engine::Device::quits();
  };
  EXPECT_TRUE(comesBackAfter(299));
  engine::Clock::setUtc(engine::Clock::utcNow() + 1000);
  // No Pause() came before this one. The last pause ended with its own Resume(), so the 1,000
  // seconds since then must not count as absence.
  ProcJackpotInfo::Resume();
  EXPECT_FALSE(engine::Device::quits()) << "it has long been back";
  EXPECT_FALSE(comesBackAfter(300));
}

}  // namespace
}  // namespace tessarine
