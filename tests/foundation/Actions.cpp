// What every screen asks of the shared checks.
#include "engine/Clock.h"
#include "engine/Device.h"

#include "Game.h"
#include "foundation/DataManager.h"
#include "foundation/Deployment.h"
#include "foundation/MyInfo.h"
#include "foundation/ProcMode.h"
#include "foundation/ProcUtil.h"
#include "foundation/Util.h"
#include "foundation/info_game.h"
#include "shell/ApplicationManager.h"
#include "shell/ProcPopup.h"
#include "slot/ModeSlot.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

// The check runs at 0, 1 and 2 seconds after the level-up flag is set, as the clock moves on after
// each call. By the last call the UserLvUp popup does the refusing.
TEST(SpinGuard, RefusesForTwoSecondsAfterALevelUpAndThenWhileAPopupShows) {
  Game game;
  game.stage();
  ModeSlot screen;
  EXPECT_FALSE(ProcUtil::ImpossibleSpin());
  info_game::lv_up_now = true;
  std::string refused;
  for (int second = 0; second < 3; ++second) {
    refused += ProcUtil::ImpossibleSpin() ? "yes " : "no ";
    game.run(1);
  }
  EXPECT_EQ(refused, "yes yes yes ");
  EXPECT_EQ(ProcPopup::lst->at(0).type, "UserLvUp") << "which ends the level-up";
  // Bonus games that remain let a spin through in a state that refused just before.
  slotInfo().IsRemainBonusGames(true);
  EXPECT_FALSE(ProcUtil::ImpossibleSpin());
}

TEST(Connection, TheDevelopersSwitchCountsOnlyForPopups) {
  Game game;
  game.stage();
  // The flag alone leaves IsDisConnect false, yet IsDisConnectPopup heeds it and queues the
  // ConnectionLost popup.
  info_game::is_disconnect = true;
  EXPECT_FALSE(ProcUtil::IsDisConnect());
  EXPECT_TRUE(ProcUtil::IsDisConnectPopup());
  EXPECT_EQ(ProcPopup::lst->at(0).type, "ConnectionLost");
  // The flag goes down first, so that the device's online fact alone decides what follows.
  info_game::is_disconnect = false;
  EXPECT_FALSE(ProcUtil::IsDisConnectCloseRetry());
  engine::Device::facts().online = false;
  EXPECT_TRUE(ProcUtil::IsDisConnect());
}

TEST(RateUs, AsksForTheBonusOnceWhenThePlayerComesBackFromTheBrowser) {
  Game game;
  auto& app = ApplicationManager::Instance();
  game.run(1);
  // Focus is gone before RateUs is called, so the first return belongs to an earlier absence and
  // must not earn the bonus.
  app.focused(false);
  Util::RateUs();
  const auto comesBack = [&] {
    app.focused(true);
    game.run(1);
    // The count is a running total, so a second 1 means that no further request went out.
    return game.countRequests("bonus.php");
  };
  EXPECT_EQ(comesBack(), 0) << "the browser has yet to open";
  app.focused(false);
  EXPECT_EQ(comesBack(), 1);
  app.focused(false);
  EXPECT_EQ(comesBack(), 1);
}

TEST(ClientLog, ReportsAnErrorAsTextInsideText) {
  Game game;
  Deployment::set("game", "https://game");
  myInfo().FriendCode = 77;
  ProcUtil::ClientLog("a \"b\"", "stack");
  ASSERT_EQ(game.requests().size(), 1u);
  EXPECT_EQ(game.requests()[0].url, "https://game/zTest/_client_log.php");
  const std::string body = game.requests()[0].body;
  EXPECT_EQ(body.substr(0, 7), "params=");
  // VL holds JSON as text inside JSON, hence the doubled escapes. The time differs from run to
  // run, so the body is matched in two pieces around it.
  EXPECT_NE(body.find(engine::urlEncoded(R"({"VL":"{\"ver\":\"0.0.0\",\"bcode\":0,\"fr\":77,\"time\":\")")),
            std::string::npos);
  EXPECT_NE(body.find(engine::urlEncoded(R"(\"err\":\"a \\\"b\\\"\",\"stack\":\"stack\"}"})")),
            std::string::npos);
}

}  // namespace
}  // namespace tessarine
