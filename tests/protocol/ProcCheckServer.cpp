/*
 * Runs the start of the client and its maintenance timer under a clock that the tests control.
 * Init asks for the balance file, and Process, called after each frame, moves the mode on until it
 * waits. A maintenance window is written to the balance data and registered, then time is run up
 * to its start. The last tests cover the command list and the file queries on their own.
 */
#include "protocol/ProcCheckServer.h"

#include <gtest/gtest.h>

#include "engine/Clock.h"

#include "Game.h"
#include "Screen.h"
#include "foundation/Config.h"
#include "foundation/Deployment.h"
#include "foundation/ProcUtil.h"
#include "foundation/VersionSetter.h"
#include "foundation/info_balance.h"
#include "foundation/info_game.h"
#include "protocol/ProcCommander.h"
#include "protocol/ProcQuery.h"

namespace tessarine {
namespace {

// The smallest file that loads. The version in forced is what makes the live client turn to the
// beta server in the test below.
std::string balance(const std::string& forced = "") {
  return R"({"num_spin_product_popup":30,"product_ids":[],"attribution_ads_event_name":"ad","ForceAndroid":")" +
         forced + "\"}";
}

class ProcCheckServerTest : public ::testing::Test {
 protected:
  void run(float seconds) {
    for (float time = 0; time < seconds; time += Game::frameTime) {
      game.frame();
      ProcCheckServer::Process();
    }
  }
  // Takes seconds relative to now and writes them as Korean times. The list must be filled before
  // RegistTimer, which works from it.
  void window(std::int64_t from, std::int64_t to) {
    const auto now = static_cast<std::int64_t>(engine::Clock::utcNow());
    *info_balance::arrServerCheck = {Game::korean(now + from), Game::korean(now + to), "Off", "Soon back"};
    ProcCheckServer::RegistTimer();
  }
  Game game;
  Screen screen;
};

TEST_F(ProcCheckServerTest, TheFileSwitchesToTheBetaServerOnce) {
  VersionSetter::instance = engine::Object::create("Version")->add<VersionSetter>();
  Config::a().urlType = UrlType::AWS_LIVE;
  Deployment::set("game.live", "https://live/");
  Deployment::set("game.beta", "https://beta/");
  EXPECT_FALSE(ProcUtil::IsDisConnect()) << "asked before the file is there";
  game.answer("info_live.json", {balance("1.0.0")});
  // The beta file names the same version, so a switch that was not limited to once would keep
  // asking. Exactly two requests are expected.
  game.answer("info_beta.json", {balance("1.0.0")});
  ProcCheckServer::Init();
  run(3);
  EXPECT_EQ(ProcCheckServer::mode(), ProcCheckServer::MODE_WAIT);
  EXPECT_EQ(Config::a().urlType, UrlType::AWS_BETA);
  EXPECT_EQ(game.countRequests("json/info_"), 2);
  EXPECT_TRUE(*info_balance::is_load);
  EXPECT_EQ(Config::API_URL(), "https://beta/Beta");
}

TEST_F(ProcCheckServerTest, ABrokenFileIsNotReadForEver) {
  // Empty, not JSON, a list instead of an object, and a field of the wrong type: each must still
  // reach the waiting mode.
  for (const char* text : {"", "<html></html>", "[]", "{\"product_ids\":1}"}) {
    game.forget("json/info_");
    game.answer("json/info_", {text});
    ProcCheckServer::Init();
    run(1);
    EXPECT_EQ(ProcCheckServer::mode(), ProcCheckServer::MODE_WAIT) << text;
  }
}

TEST_F(ProcCheckServerTest, MaintenanceIsAnnouncedThenStarts) {
  engine::Clock::setUtc(1893553200);  // not near noon or midnight
  window(-100, -1);
  EXPECT_EQ(ProcCheckServer::mode(), ProcCheckServer::MODE_GET_DATA) << "over";
  window(20 * 60, 60 * 60);
  // Stops one second before the start, where nothing may show yet; the two seconds that follow
  // carry the clock past it.
  run(20 * 60 - 1);
  EXPECT_EQ(screen.popup(), PopupType::None);
  run(2);
  EXPECT_EQ(screen.popup(), PopupType::ServerOff);
  EXPECT_EQ(screen.text(), "Off\n\nSoon back");
  EXPECT_EQ(ProcCheckServer::mode(), ProcCheckServer::MODE_CHECK_SERVER);
}

TEST_F(ProcCheckServerTest, AMaintenanceThatWasCalledOffIsForgotten) {
  engine::Clock::setUtc(1893553200);
  window(60, 600);
  // Registering again must replace the first timer. That one would fire after 60 seconds, and the
  // run of 61 passes it.
  window(-600, -60);
  run(61);
  EXPECT_EQ(screen.popup(), PopupType::None);
}

TEST(ProcCommander, ExitEndsAndANoticeStays) {
  Game game;
  *ProcCommander::lst = {{{"Exit"}}, {{"BandNotice", "5", "hello"}}, {{"Exit"}}};
  // The first Exit is carried out and the position moves to 1. The notice there holds the list, so
  // even ten calls do not reach the second Exit.
  for (int i = 0; i < 10; ++i) ProcCommander::Process();
  EXPECT_TRUE(*info_game::is_exit);
  EXPECT_EQ(*ProcCommander::pos, 1);
}

TEST(ProcQuery, AResultIsTakenOnce) {
  Game game;
  game.answer("file", {"text"});
  const int idx = ProcQuery::LoadQuery("http://x/file");
  EXPECT_FALSE(ProcQuery::IsComplete(idx));
  game.run(1);
  EXPECT_FALSE(ProcQuery::IsError(idx));
  EXPECT_TRUE(ProcQuery::IsComplete(idx));
  EXPECT_EQ(ProcQuery::GetProtage(idx), "100");
  EXPECT_EQ(ProcQuery::GetResultUtf8(idx), "text");
  // Reading the result took it away, so the second read is empty.
  EXPECT_FALSE(ProcQuery::GetResultUtf8(idx));

  info_game::is_server_down = true;
  ProcQuery::LoadQuery("http://x/file");
  // While the server counts as down, 222 is added to the address.
  EXPECT_EQ(game.requests().back().url, "http://x/file222");
  info_game::is_disconnect = true;
  // A lost connection turns even this query, which had finished without an error, into a failed
  // one.
  EXPECT_TRUE(ProcQuery::IsError(idx));
}

}  // namespace
}  // namespace tessarine
