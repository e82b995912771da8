// Rewarded videos of two networks, and what is offered and paid for them.
#include <gmock/gmock.h>

#include "engine/Clock.h"

#include "foundation/Balance.h"
#include "foundation/Config.h"
#include "foundation/SoundManager.h"
#include "lobby/SocialNetwork.h"
#include "rewards/ProcAds.h"
#include "rewards/ProcSlotBanner.h"
#include "rewards/VideoCard.h"
#include "rewards/fbads.h"
#include "shell/Lobby.h"

namespace tessarine {
namespace {

using Order = VideoCard::Order;

// Both callbacks write into one string, so a test compares which were called, in which order and
// how often, in a single look: a second payment would read "paid paid ".
class VideoTest : public LobbyTest {
 protected:
  VideoTest() {
    // A row begins with the network's name and goes on with its ads. The video that finishes first
    // in these tests is one of FacebookAds, reported as "f0".
    ProcAds::Setting(
        R"([["VIDEO","v0","v1","v2","v3","v4","v5","seen"],["FacebookAds","f0","f1","seen too"]])");
    myInfo().SetRewardAds(10, 0);
    enter();
  }
  // The string is emptied first, so it tells of this video alone. With the default bonus type
  // nothing here waits for an answer of bonus.php; the tests about claims pass BONUS_TYPE_AD
  // instead.
  void watch(int placement = Def::TYPE_AD_BONUS, int bonus = Def::BONUS_TYPE_AD_DAILY_SPIN) {
    told.clear();
    ProcAds::ShowAd(
        placement, bonus, [this] { told += "paid "; }, [this] { told += "no "; });
  }
  // Of the last finished one.
  static std::string network() { return engine::Json::parse(ProcAds::GetAdsInfo()).at("type").asText(); }
  std::string told;
};

// The turn passes on when a video has finished: FacebookAds, VIDEO, FacebookAds. The two networks
// also end differently. FacebookAds calls one callback, "paid "; VIDEO calls the paying one and
// then the other, hence "paid no ".
TEST_F(VideoTest, FinishedOnesTakeTurnsAndTimeGoesOn) {
  watch();
  game.run(1);
  // Asserted, not expected: without the card the list of hits below might be empty, and front()
  // needs an element.
  ASSERT_TRUE(VideoCard::covers());
  EXPECT_EQ(engine::Clock::scale(), 0);
  EXPECT_FALSE(SoundManager::Instance().IsPlayingCurrentBGM());
  EXPECT_EQ(engine::Pointer::hits({120, -590}).front()->name(), "VideoCard") << "over the lobby's buttons";
  // The video must reach its end although the game's clock stands at 0, so its length can't be
  // measured in scaled time.
  game.run(VideoCard::length);
  EXPECT_EQ(told, "paid ");
  EXPECT_EQ(ProcAds::GetAdsInfo(), R"({"type":"FacebookAds","idx_ad":0,"ad_id":"f0"})");
  EXPECT_EQ(engine::Clock::scale(), 1);
  info_game::is_show_ad = false;  // whoever claims it does so

  watch();
  game.run(VideoCard::length + 1);
  EXPECT_EQ(told, "paid no ");
  EXPECT_EQ(network(), "VIDEO");
  watch();
  game.run(VideoCard::length + 1);
  EXPECT_EQ(network(), "FacebookAds");
}

// The social network comes first, and hands over to the other.
TEST_F(VideoTest, HoweverTheyEndTheGameGoesOn) {
  // The rows share one lobby, and whose turn it is carries over from row to row, so their order
  // matters. An order goes to one video started: {Fail, Skip} fails the first network and skips
  // the second. The seconds leave room for the waits: a network that stays silent is given up
  // after fbads::loads, a video without an end after fbads::plays.
  const struct {
    std::vector<Order> orders;
    float seconds;
    const char* told;
    const char* because;
  } cases[] = {
      {{Order::Fail}, 6, "paid no ", "the other plays instead"},
      {{Order::Silent}, fbads::loads + 6, "paid no ", "no word of the first"},
      {{Order::Fail, Order::Skip}, 4, "no ", "skipped"},
      {{Order::Fail, Order::Fail}, 1, "no ", "both fail"},
      {{Order::Fail, Order::Silent}, fbads::plays + 1, "no ", "no end comes"},
      {{Order::Skip}, 4, "paid ", "closed is closed for the social network, which then is not the next"},
      {{Order::None}, 1, "no ", "there are none"},
  };
  for (const auto& [orders, seconds, expected, because] : cases) {
    // Queued before watch(), because the second network may start its video within the same call
    // and needs its order by then.
    for (const Order order : orders) VideoCard::next(order);
    watch();
    game.run(seconds);
    EXPECT_EQ(told, expected) << because;
    info_game::is_show_ad = false;
    // Whichever way it ended, nothing may be left lying over the lobby and time must run again; a
    // failure that skipped this would freeze the game.
    EXPECT_FALSE(VideoCard::covers()) << because;
    EXPECT_EQ(engine::Clock::scale(), 1) << because;
    EXPECT_EQ(ProcAds::IsPossibleAds(0), orders[0] != Order::None);
  }
}

// The game stands still during a video of the social network: it must not do so for ever.
TEST_F(VideoTest, AVideoWithoutAnEndGivesWayToTheOtherNetwork) {
  // The card is destroyed after a second, so no end is ever reported. At plays - 1 seconds the
  // game still stands; at plays + 1 the other network's video is up. That one covers the screen
  // too, but leaves the clock at 1.
  watch();
  game.run(1);
  engine::Scene::find("Canvas2D/VideoCard")->destroy();
  game.run(fbads::plays - 2);
  EXPECT_EQ(engine::Clock::scale(), 0);
  game.run(2);
  EXPECT_TRUE(VideoCard::covers());
  EXPECT_EQ(engine::Clock::scale(), 1);
  game.run(VideoCard::length + 1);
  EXPECT_EQ(told, "paid no ");
  EXPECT_EQ(network(), "VIDEO");
}

// Entries that aren't a list, have no ads or have no text for a name are passed over, so the first
// row still finds VIDEO. Each call of Setting replaces what the one before it had set: the second
// row is impossible although the first was possible.
TEST_F(VideoTest, ABrokenNetworkIsLeftOut) {
  const struct {
    const char* settings;
    bool possible;
  } cases[] = {
      {R"([{"VIDEO":1},["FacebookAds"],[3,"a"],["VIDEO","v0","seen"]])", true},
      {R"([["unknown","a","b"],["VIDEO","v0","seen"]])", false},  // the first counts
      {R"({"VIDEO":"v0"})", false},
      {"[[", false},
      {"", false},
  };
  for (const auto& [settings, possible] : cases) {
    ProcAds::Setting(settings);
    EXPECT_EQ(ProcAds::IsPossibleAds(0), possible) << settings;
    // A placement beyond the ads listed is refused, not looked up.
    EXPECT_FALSE(ProcAds::IsPossibleAds(5)) << settings;
  }
}

// The claim is the game's own; its coins wait until they are collected.
TEST_F(VideoTest, FreeCoinsAreClaimedOnce) {
  // VN becomes the number of videos left and VT the seconds until the next. mayPlay heeds that
  // wait, IsPossibleAdsNoCondition doesn't. The request names "f1" and not "f0", as this placement
  // isn't the default one of watch().
  game.answer("bonus.php", {R"({"EC":0,"CH":60000,"BC":10000,"BM":1,"VN":9,"VT":60})"});
  watch(Def::TYPE_AD_ALLIN, Def::BONUS_TYPE_AD);
  game.run(VideoCard::length + 2);
  EXPECT_EQ(told, "paid ");
  EXPECT_EQ(myInfo().num_left_reward_ad, 9);
  EXPECT_FALSE(ProcAds::mayPlay(0)) << "the next in a minute";
  EXPECT_TRUE(ProcAds::IsPossibleAdsNoCondition(0));
  EXPECT_THAT(game.lastBody("bonus.php"), testing::HasSubstr("f1"));
}

// The server would refuse a second one, and that message ends the game.
TEST_F(VideoTest, TheNextVideoWaitsForTheAnswerToTheLast) {
  VideoCard::next(Order::Fail);
  watch(Def::TYPE_AD_BONUS, Def::BONUS_TYPE_AD);
  // Small steps stop at the very frame that pays, when the claim has no answer yet; a whole second
  // could run past that state. The bound of 1000 frames is ten seconds. At this point a video is
  // possible, yet may not play.
  for (int frame = 0; frame < 1000 && told.empty(); ++frame) game.frame(0.01f);
  EXPECT_FALSE(info_game::is_show_ad);
  EXPECT_TRUE(ProcAds::IsPossibleAds(0));
  EXPECT_FALSE(ProcAds::mayPlay(0));
  game.answer("bonus.php", {R"({"EC":0,"CH":60000,"BC":10000,"BM":1,"VN":9,"VT":0})"});
  game.run(2);
  EXPECT_TRUE(ProcAds::mayPlay(0));
}

// The offer's video leads back to the hub, so does its receipt; a multiplied sum is counted twice.
TEST_F(VideoTest, TheOfferPaysWithAReceipt) {
  // The answer brings the balance from 50,000 to 51,000. The receipt starts at the sum before
  // multiplying, 1,000 / 3 = 333, and counts up to 1,000.
  game.answer("bonus.php", {R"({"EC":0,"CH":51000,"BC":1000,"BM":3,"VN":9,"VT":0})"});
  show("FreeCoinsPopUp", {Def::TYPE_AD_SLOT});
  press("Btn_watch");
  game.run(VideoCard::length + 1);
  EXPECT_EQ(*info_game::watch_ad_type, Def::TYPE_AD_BONUS);
  // A copy, since the queue is emptied below and the arguments are needed afterwards to open the
  // receipt by hand. Emptying it keeps the receipt from opening by itself, so the closed offer can
  // be seen to leave nothing behind.
  const auto queued = *ProcPopup::lst;
  ASSERT_EQ(queued.size(), 1u);
  EXPECT_EQ(queued[0].type, "FreeCoinReceive");
  ProcPopup::lst->clear();
  game.run(1);
  EXPECT_EQ(popup(), "") << "the offer has gone";

  show("FreeCoinReceive", queued[0].args);
  const auto coins = ProcPopup::go_current->find("Text");
  press("Btn_collect");
  EXPECT_EQ(myInfo().Chip(), 50'000) << "not while it counts";
  game.run(1);
  EXPECT_EQ(text(coins), "333");
  game.run(1.5f);
  EXPECT_EQ(text(coins), "1,000");
  EXPECT_TRUE(ProcPopup::go_current->find("Reward_multiply/Times3")->active());
  // Pressed twice on purpose: the coins may be paid only once.
  press("Btn_collect");
  press("Btn_collect");
  EXPECT_EQ(myInfo().Chip(), 51'000);
  game.run(2);
  EXPECT_EQ(popup(), "");
}

// By the button and by the back key alike, nothing may be left open or queued.
TEST_F(VideoTest, ARefusedOfferGoesBackToWhereItCameFrom) {
  for (const bool key : {false, true}) {
    show("FreeCoinsPopUp", {Def::TYPE_AD_SHOPOUT});
    key ? back() : press("Btn_close");
    game.run(1);
    EXPECT_EQ(popup(), "");
    EXPECT_FALSE(ProcPopup::IsHavePopup());
  }
}

// In a machine: it waits, comes with a better offer each time, and leaves the stage to whatever else is up.
TEST_F(VideoTest, ABannerOffersMoreTheLongerItIsLeftAlone) {
  Config::a().urlType = UrlType::LOCAL_QA_LIVE;
  ProcMode::mode = Def::MODE_SLOT;
  const auto canvas = engine::Scene::find("Canvas2D");
  const auto banner = canvas->find("Watch_Now");
  // Tells the multiple whose icon is visible, or 1 if none is.
  const auto offer = [&] {
    int times = 1;
    for (const int more : {2, 3, 5, 7, 10}) {
      if (seen(*banner, "Icon_Multiply_" + std::to_string(more) + "x")) times = more;
    }
    return times;
  };
  // The mode is set anew before each frame, so the wait goes on as in a machine even if a frame
  // changes it.
  const auto wait = [&](float seconds) {
    for (float time = 0; time < seconds; time += 0.5f) {
      ProcMode::mode = Def::MODE_SLOT;
      game.frame(0.5f);
    }
  };
  // After 400 seconds a popup in progress interrupts. The waiting isn't lost: at 400 + 135 = 535
  // seconds the banner is still hidden, at 543 it is up. Had the count begun again, 143 seconds
  // would not do.
  wait(400);
  ProcPopup::is_process = true;
  ProcSlotBanner::Process();
  ProcPopup::is_process = false;
  wait(135);
  EXPECT_FALSE(banner->active());
  wait(8);
  EXPECT_TRUE(banner->active()) << "what it had waited counts";
  EXPECT_EQ(offer(), 1);
  for (int times = 0; times < 5; ++times) wait(602);
  EXPECT_GE(offer(), 5);

  game.answer("bonus.php", {R"({"EC":0,"CH":150000,"BC":100000,"BM":5})"});
  press("Btn_Watch_Now", canvas);
  game.run(VideoCard::length + 2);
  // The body is percent-encoded; this is "BK":11, the banner's kind in the server's tests.
  EXPECT_THAT(game.lastBody("bonus.php"), testing::HasSubstr("BK%22%3A11"));
  EXPECT_FALSE(banner->active());
  // Coins not yet handed to the balance count as owed, so only the sum of both is sure to match
  // the server's CH.
  EXPECT_EQ(myInfo().Chip() + Balance::owed(), 150'000);
}

}  // namespace
}  // namespace tessarine
