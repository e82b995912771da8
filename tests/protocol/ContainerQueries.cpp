/*
 * Sends the queries that a waiting screen makes and checks what comes back to it. The fixture sets
 * up the player, select() starts the slot selection, and run() does a screen's part in each frame:
 * it moves the tasks on, collects a finished one and notes errors. The tests then read the
 * counters, the requests that went out and the popups. TaskQuery and NetManager are shared by the
 * whole program, so cases in a loop reset them in between.
 */
#include <gtest/gtest.h>

#include "Game.h"
#include "Screen.h"
#include "foundation/MyInfo.h"
#include "protocol/NetManager.h"
#include "protocol/ProcGameNetwork.h"
#include "protocol/ProcGameQuery.h"
#include "protocol/TaskQuery.h"
#include "slot/SlotInfo.h"

namespace tessarine {
namespace {

// Two bets and one "PD" entry, which are the sizes that the first test expects in betList and
// paddleList.
constexpr const char* selection =
    R"({"EC":0,"AV":1,"BT":[100,200],"BL":[1,2],"JD":[5000.0],"JC":[1.0],"PD":[7],"BW":[625,1250]})";

class ContainerQueries : public ::testing::Test {
 protected:
  // These values come back in the request body that the first test compares as text.
  ContainerQueries() {
    myInfo().Id(7);
    myInfo().AccessKey = "k1";
    myInfo().SlotIndex = 2;
    myInfo().MinBet = 5000;
  }
  // What a screen does each frame with the query it waits for.
  void run(float seconds, const std::string& protocol = Protocol::slotselect) {
    // An error is looked for in every frame and kept in failed, so one that lasts a single frame
    // is not lost. Nothing here resets failed; a test that runs several cases does so itself.
    for (float time = 0; time < seconds; time += Game::frameTime) {
      game.frame();
      TaskQuery::Process();
      if (TaskQuery::IsComplete(protocol)) TaskQuery::ProcComplete(protocol);
      failed |= TaskQuery::IsError(protocol);
    }
  }
  void select() {
    // The callback belongs to the query begun by the first call, and EndQuery sends it, so the
    // three calls must stay in this order.
    TaskQuery::StartQeury(Protocol::slotselect);
    TaskQuery::InsertCallBack([this](IWebResponse&) { ++answered; });
    TaskQuery::EndQuery();
  }

  Game game;
  Screen screen;
  int answered = 0;
  bool failed = false;
};

TEST_F(ContainerQueries, TheSelectionFillsThePlayState) {
  game.answer("slot_select.php", {selection});
  select();
  // The request is there before the first frame has run.
  EXPECT_EQ(game.requests().back().body,
            R"(params={"ID":7,"CK":"k1","SI":2,"BT":5000.0,"OS":2,"WS":0,"JR":0})");
  run(1);
  EXPECT_EQ(answered, 1);
  EXPECT_FALSE(failed);
  EXPECT_EQ(slotInfo().betList.size(), 2u);
  EXPECT_EQ(slotInfo().paddleList.size(), 1u);
  // Once ProcComplete has handled the answer, the query no longer counts as complete, so a screen
  // will not collect it twice.
  EXPECT_FALSE(TaskQuery::IsComplete(Protocol::slotselect));
}

TEST_F(ContainerQueries, WhatCannotBeUsedReachesTheScreenThatWaits) {
  struct Case {
    const char* name;
    Game::Answer answer;
  };
  // The last case is a good answer that comes after 1000, far later than the time limit, and so
  // must count as a failure too.
  const Case cases[] = {
      {"a code", {R"({"EC":-5})"}},
      {"no list", {R"({"EC":0,"BT":[1],"BL":[],"JD":[],"JC":[]})"}},
      {"no code", {"{}"}},
      {"a page", {"<html></html>"}},
      {"wrong shape", {R"({"EC":0,"BT":5})"}},
      {"status", {"", 0, "404 Not Found"}},
      {"silence", {selection, 1000}},
  };
  for (const Case& c : cases) {
    TaskQuery::Init();
    game.forget("slot_select.php");
    game.answer("slot_select.php", c.answer);
    failed = false;
    // A spin of the other queue waits during the query. The failed query must neither call its
    // callback nor take it off the list.
    NetManager::Instance().AddRequestList(Protocol::spin, "{}", true, {}, [](ResponseType) { FAIL(); });
    select();
    // One more than TimeRetry, because the silent case fails only when that time is over.
    run(ProcGameQuery::TimeRetry + 1);
    EXPECT_TRUE(failed) << c.name;
    EXPECT_EQ(NetManager::Instance().requestList.size(), 1u)
        << c.name << ": the queue's spin is not to blame";
    NetManager::Instance().AllClearRequest();
  }
  EXPECT_EQ(answered, 0);

  game.forget("slot_select.php");
  game.answer("slot_select.php", {selection});
  TaskQuery::Init();
  select();
  run(1);
  EXPECT_EQ(answered, 1) << "the silent query no longer blocks its script";
}

TEST_F(ContainerQueries, AskingAgainSendsAgain) {
  // The first answer would come far too late and the second at once. Clear() drops the waiting
  // query before its time is up, so the one callback heard is that of the second query.
  game.answer("slot_select.php", {selection, 1000});
  game.answer("slot_select.php", {selection});
  select();
  run(ProcGameQuery::TimeRetry / 2);
  TaskQuery::Clear();
  select();
  run(1);
  EXPECT_EQ(answered, 1);
}

TEST_F(ContainerQueries, SomeCodesConcernTheWholeGame) {
  const std::pair<int, PopupType> cases[] = {{-109, PopupType::LoginInvalid},
                                             {-200, PopupType::LoginInvalid},
                                             {-9999, PopupType::ReJoin},
                                             {-999, PopupType::None}};
  for (const auto& [code, popup] : cases) {
    // Hides the popup of the case before, which would otherwise be taken for this one's.
    screen.gui.uiPopup->setActive(false);
    const std::string answer = R"({"EC":)" + std::to_string(code) + "}";
    EXPECT_EQ(ProcGameNetwork::Process(Protocol::slotlist, answer), "") << code;
    EXPECT_EQ(screen.popup(), popup) << code;
  }
  game.expectLog("Popup Insert - Update");
}

TEST_F(ContainerQueries, LinksGoOutOneAfterTheOther) {
  game.answer("link_reward.php", {"{}", 0.5f});
  ProcGameNetwork::QryLinkReward("a&b");
  ProcGameNetwork::QryLinkReward("c");
  // The first reply takes 0.5, so halfway through it the second link must still be waiting. Its
  // request follows when the reply is in.
  run(0.25f);
  EXPECT_EQ(game.countRequests("link_reward.php"), 1);
  EXPECT_EQ(game.requests().back().body, R"(params={"ID":7,"CK":"k1","LI":"a\u0026b"})");
  run(1);
  EXPECT_EQ(game.countRequests("link_reward.php"), 2);
}

TEST_F(ContainerQueries, ACallbackMayClearTheTasks) {
  game.answer("slot_select.php", {selection});
  TaskQuery::Send(Protocol::slotselect, {}, [this](IWebResponse&) {
    // The callback drops the tasks while one of them is being completed and starts a new query.
    // answered counts only that second query, as the first has a callback of its own.
    TaskQuery::Clear();
    select();
  });
  run(2);
  EXPECT_EQ(answered, 1);
}

}  // namespace
}  // namespace tessarine
