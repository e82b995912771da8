// The hub of free coins, the time bonus, the hourly coin and the gift posts.
#include "engine/Clock.h"

#include "foundation/Balance.h"
#include "foundation/info_balance.h"
#include "lobby/SocialNetwork.h"
#include "rewards/ProcFreebies.h"
#include "shell/ApplicationManager.h"
#include "shell/CustomPopup.h"
#include "shell/Lobby.h"
#include "shell/ModeLobby.h"
#include "store/info_vip.h"

namespace tessarine {
namespace {

// Starts each test in the lobby. Popups are followed through the shared queue, whose front entry
// names what opens next, and through the flag that tells whether the escape key is accepted.
class HubTest : public LobbyTest {
 protected:
  HubTest() { enter(); }
  static std::string next() { return ProcPopup::lst->empty() ? "" : ProcPopup::lst->front().type; }
  // Looks before the first frame too, so a popup that is already at the front passes without time
  // going by.
  bool comes(const std::string& popup) {  // within three seconds
    for (int i = 0; i < 24 && next() != popup; ++i) game.frame();
    return next() == popup;
  }
  static bool isOpen() { return ApplicationManager::Instance().IsEscapePush; }
};

TEST_F(HubTest, TheTimeBonusGrowsAndIsPaidOnce) {
  info_vip::info->assign(1, {.prot_time_bonus = 10});
  myInfo().time_bonus_total_sec = 100;
  myInfo().time_bonus_total_chip = 1000;
  // Starts ten seconds ahead, so the tag reads 0 at first. After 60 seconds 50 of the 100 have
  // passed: half of 1000 is 500, and the VIP's 10 percent makes it 550.
  myInfo().time_bonus_start = Util::GetUnixEpochTime() + 10;
  const struct {
    const char* name;
    std::function<void()> then;
  } cases[] = {
      {"taken", [] {}},
      {"hub closed before the answer", [&] { press("btn_X"); }},
      {"another popup before the answer", [] { ProcPopup::Insert("DownloadError"); }},
  };
  // BC 500 and VP 50 are the 550 on the tag, and CH is 50,000 plus that. The answer takes a
  // second, which leaves room for each case to disturb the hub before it arrives.
  game.answer("bonus.php", {R"({"EC":0,"CH":50550,"BC":500,"VP":50,"BT":1})", 1});
  show("New_Bonus_coin");
  EXPECT_EQ(text(gui().customPopup->find("TimeBonus/CoinTag/Text")), "0");
  game.run(60);
  EXPECT_EQ(text(gui().customPopup->find("TimeBonus/CoinTag/Text")), "550");
  for (const auto& way : cases) {
    SCOPED_TRACE(way.name);
    myInfo().Chip(50'000);
    ProcPopup::ClearPopup();
    show("New_Bonus_coin");
    game.run(0.5f);
    press("TimeBonus");
    // The second press must not ask again; the three requests counted at the end are one for each
    // case.
    press("TimeBonus");
    way.then();
    ASSERT_TRUE(comes("Time_Bonus"));
    // Copied before the queue is cleared, because the popup is then shown by hand with the same
    // arguments. The balance must stay at 50,000 until the coins are collected.
    const auto request = ProcPopup::lst->front();
    ProcPopup::ClearPopup();
    EXPECT_EQ(myInfo().Chip(), 50'000);
    show("Time_Bonus", request.args);
    EXPECT_TRUE(isOpen());
    EXPECT_EQ(text(gui().customPopup->find("Coin_TEXT")), "550");
    EXPECT_EQ(text(gui().customPopup->find("vip_on/txt_vip_bonus")), "VIP0 Benefits(+10%)");
    EXPECT_EQ(text(gui().customPopup->find("vip_on/txt_up_coin")), "Up to 1,100 Coins");
    game.run(0.5f);
    press("Click_Check");
    // A second press on the open popup pays nothing more, and no coins remain owed.
    press("Click_Check");
    EXPECT_EQ(myInfo().Chip(), 50'550);
    EXPECT_EQ(Balance::owed(), 0);
    EXPECT_TRUE(comes("New_Bonus_coin"));
  }
  EXPECT_EQ(game.countRequests("bonus.php"), 3);
}

TEST_F(HubTest, AnEntryLeadsOnOnceAndTheHubCanBeLeft) {
  show("New_Bonus_coin");
  game.run(0.5f);
  // Holds the queue still, so the entry made by the press can be counted before anything opens it.
  ProcPopup::is_process = true;  // the queue waits
  press("Stamp");
  EXPECT_EQ(next(), "DailyStamp_NEW2");
  EXPECT_EQ(ProcPopup::lst->size(), 1U);
  EXPECT_FALSE(gui().customPopup);
  ProcPopup::ClearPopup();

  show("New_Bonus_coin");
  game.run(0.5f);
  back();
  game.run(1);
  EXPECT_FALSE(gui().IsShowPopup());
  EXPECT_TRUE(isOpen());
}

// The coin stays hidden at 5.5 seconds and shows by 6.5. A press hides it at once, and the store
// button does nothing while the claim runs. The escape key is accepted again only when the store
// follows. SH gives the next wait, so the coin is back after another 61 seconds, still with a
// single request made.
TEST_F(HubTest, TheHourlyCoinShowsWhenDueAndLeadsToTheStore) {
  const auto top = *info_obj::pn_lobbytop;
  const auto isSeen = [&] { return seen(*top, "BonusHour") != nullptr; };
  game.answer("bonus.php", {R"({"EC":0,"CH":50900,"BC":800,"VP":100,"SH":60})", 0.5f});
  myInfo().HourBonusTime = 5;
  game.run(5.5f);
  EXPECT_FALSE(isSeen());
  game.run(1);
  ASSERT_TRUE(isSeen());
  press("BonusHour", top);
  EXPECT_FALSE(isSeen());
  press("Btn_Buycoins", top);  // nothing else opens meanwhile
  EXPECT_EQ(next(), "");
  game.run(1);
  EXPECT_EQ(myInfo().Chip(), 50'900);
  game.run(2);
  EXPECT_FALSE(isOpen());
  EXPECT_TRUE(comes("NewStore"));
  EXPECT_TRUE(isOpen());
  game.run(61);
  EXPECT_TRUE(isSeen());
  EXPECT_EQ(game.countRequests("bonus.php"), 1);

  myInfo().HourBonusTime = 1'000'000;
  // 300 frames of 1/60 second are 5 seconds. Time lost to rounding in single frames would add up
  // and miss the tolerance of 0.1.
  for (int i = 0; i < 300; ++i) game.frame(1 / 60.0f);
  EXPECT_NEAR(myInfo().HourBonusTime, 999'995, 0.1) << "short frames count in full";
}

// ---- gift posts ----

class Page : public SocialNetwork {
 public:
  Page() { signedIn = true; }
  void get(const std::string& path, SocialReply reply) override {
    // Only the feed is answered here, and at once, inside the call; other paths go to the base
    // class.
    if (!path.ends_with("object_id")) return SocialNetwork::get(path, std::move(reply));
    SocialResult result;
    result.raw = feed;
    reply(result);
  }
  std::string feed;
};

// A post counts as a gift if it is of today, has an object_id and hasn't been used. The test walks
// through choosing, sharing, a new start and a new day, in that order, as each part relies on the
// ids used before it.
TEST_F(HubTest, AGiftPostOfTodayIsUsedOnce) {
  const auto page = std::make_shared<Page>();
  SocialSdk::set(page);
  const std::string today = engine::Clock::text("yyyy-MM-dd", engine::Clock::utcNow());
  const auto post = [&](const char* id, const std::string& date, const char* more = R"(,"object_id":"o")") {
    return fmt::format(
        R"({{"id":"{0}","created_time":"{1}T08:00:00+0000","link":"http://page.example/{0}"{2}}})", id, date,
        more);
  };
  // Hands in a feed and returns the id of the chosen post, or an empty text. The reply comes
  // inside Freebies(), so the result can be read without a frame. The saved id must be empty
  // exactly when there is no gift.
  const auto found = [&](const std::string& feed) {
    page->feed = feed;
    ModeLobby::Instance()->Freebies();
    const auto& one = ProcFreebies::Get();
    EXPECT_EQ(info_game::freebies_id->empty(), !one);
    return one ? one->id : "";
  };
  // Broken or unexpected feeds must give no gift and must not throw.
  for (const char* rubbish : {"", "<html>", "[]", "{}", R"({"data":7})", R"({"data":[{"id":1}]})"}) {
    EXPECT_EQ(found(rubbish), "") << rubbish;
  }
  const std::string feed = R"({"data":[)" + post("old", "2001-01-01") + "," + post("bare", today, "") + "," +
                           post("a", today) + "," + post("b", today) + "]}";
  // "old" has the wrong date and "bare" lacks an object_id, so "a" is the first that qualifies.
  EXPECT_EQ(found(feed), "a");

  info_balance::info_freebies = std::array{true, true, true};
  game.answer("facebook_share_reward.php", {R"({"EC":0,"RN":1,"RC":700})", 0.5f});
  show("Freebies");
  game.run(0.5f);
  press("btn_share");
  // The gift moves on with the press itself, before the server's half second is over, so two quick
  // presses share two different posts.
  EXPECT_EQ(ProcFreebies::Get()->id, "b") << "the next gift";
  press("btn_share");
  EXPECT_FALSE(ProcFreebies::Get());
  game.run(3);
  EXPECT_EQ(game.countRequests("facebook_share_reward.php"), 2);
  // Two shares of 700 on top of 50,000.
  EXPECT_EQ(myInfo().Chip(), 51'400);
  EXPECT_EQ(page->calls.back().detail, "http://page.example/b");
  EXPECT_TRUE(seen(**info_obj::pn_popup, "EventNone"));

  ProcFreebies::Init();  // the next start
  // Used ids outlast the restart, so neither "a" nor "b" is offered again.
  EXPECT_EQ(found(feed), "");
  // One day on, in seconds. The same id "a" is accepted again, so what was used counts for its day
  // only.
  engine::Clock::setUtc(engine::Clock::utcNow() + 86'400);
  ProcFreebies::Init();
  EXPECT_EQ(
      found(R"({"data":[)" + post("a", engine::Clock::text("yyyy-MM-dd", engine::Clock::utcNow())) + "]}"),
      "a")
      << "another day";

  game.frame();
  press("btn_close");
  EXPECT_TRUE(comes("New_Bonus_coin"));
  EXPECT_TRUE(isOpen());
}

}  // namespace
}  // namespace tessarine
