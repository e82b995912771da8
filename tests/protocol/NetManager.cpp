/*
 * Drives the request queue against scripted answers, without a network. A test scripts answers by
 * script name, queues requests through net, lets time pass with game.run and then looks at three
 * places: the callbacks noted in heard, the popup on screen and the bodies kept by game. Requests
 * leave one by one, so much of what is checked is what lets the next one go: an answer, a failure,
 * a player's tap or a machine that is left. Several tests call the queue's handlers directly and
 * run no frames at all.
 */
#include "protocol/NetManager.h"

#include <gtest/gtest.h>

#include "Game.h"
#include "Screen.h"
#include "foundation/DataManager.h"
#include "foundation/MyInfo.h"
#include "foundation/info_game.h"
#include "protocol/BonusMessages.h"
#include "protocol/ProcGameNetwork.h"
#include "protocol/WWWAgent.h"
#include "slot/SlotInfo.h"
#include "slot/SpinInfo.h"

namespace tessarine {
namespace {

class NetManagerTest : public ::testing::Test {
 protected:
  NetManagerTest() {
    myInfo().Id(7);
    myInfo().CertKey("cert");
    // The quote inside the key makes the body tests notice if the key is put into the JSON without
    // being escaped.
    myInfo().AccessKey = "k\"1";
    game.run(1);
  }
  // Leaves one word per callback in heard, such as "ok1 ", "error " or "retry ", so a single
  // string comparison checks which callbacks came, how often and in what order.
  void bonus(int kind) {
    net.BonusREQ(
        kind,
        [this, kind](IWebResponse& answer) { heard += "ok" + std::to_string(kind) + " ", (void)answer; },
        [this](ResponseType type) { heard += type == ResponseType::Error ? "error " : "retry "; });
  }
  // Undoes percent encoding: for "%7B" the two digits after the sign are read as hex and give "{",
  // and i skips them. Each percent sign must be followed by two hex digits, or stoi throws or
  // misreads. A plus sign is kept as it is.
  std::string body(int request) const {  // as the server reads it
    std::string text;
    const std::string& sent = game.requests().at(request).body;
    for (std::size_t i = 0; i < sent.size(); ++i) {
      if (sent[i] != '%') {
        text += sent[i];
      } else {
        text += static_cast<char>(std::stoi(sent.substr(i + 1, 2), nullptr, 16));
        i += 2;
      }
    }
    return text;
  }

  Game game;
  Screen screen;
  NetManager& net = NetManager::Instance();
  std::string heard;
};

TEST_F(NetManagerTest, OneRequestAtATimeWithTheAccountInFront) {
  game.answer("bonus.php", {R"({"EC":0,"BC":5})", 0.5f});
  bonus(1);
  bonus(2);
  // The answer takes half a second, so at this point the first request is still open and the
  // second must not have been sent.
  game.run(0.25f);
  EXPECT_EQ(game.countRequests("bonus.php"), 1);
  game.run(2);
  EXPECT_EQ(heard, "ok1 ok2 ");
  EXPECT_EQ(body(0), R"(params={"ID":7,"CK":"k\"1","BK":1})");
  EXPECT_EQ(game.requests()[0].headers.at("Access-Control-Allow-Methods"),
            "GET, POST, OPTIONS,PUT, DELETE, HEAD");
  // This is the key in its escaped form, as it stands in the JSON body, so a body logged unmasked
  // would be found.
  game.expectNoLog("k\\\"1");

  net.ClientIP({});
  net.LoginREQ({});
  game.run(0.25f);
  // Bodies 0 and 1 were the bonus requests. This one has no fields of its own, so the account pair
  // must stand alone with no trailing comma.
  EXPECT_EQ(body(2), R"(params={"ID":7,"CK":"k\"1"})");
}

// The attempts column counts requests really sent. Only a host that was not reached and an answer
// that never comes in time are sent a second time; once something has come back, even an empty
// body, the failure is told after one attempt.
TEST_F(NetManagerTest, FailuresAreTriedAgainOnlyWhenTheLineWasNeverThere) {
  struct Case {
    const char* name;
    Game::Answer answer;
    int attempts;
    const char* code;
  };
  const Case cases[] = {
      {"never reached", {"", 0.1f, "couldn't connect to host"}, 2, "BONUS:ERR_CONNECTION_TIMEDOUT"},
      {"status", {"", 0.1f, "500 Internal Server Error"}, 1, "BONUS:ERR_HTTP_INTERNALERROR"},
      {"empty", {"", 0.1f}, 1, "BONUS:ERR_JSON_PARSINGERROR"},
      {"a page", {"<html></html>", 0.1f}, 1, "BONUS:ERR_JSON_PARSINGERROR"},
      {"wrong shape", {R"({"EC":0,"BC":[]})", 0.1f}, 1, "BONUS:ERR_JSON_PARSINGERROR"},
      {"a code", {R"({"EC":-5})", 0.1f}, 1, "BONUS:ERR_SERVER_ERROR"},
      {"silence", {"", 1000}, 2, "BONUS:ERR_CLIENT_TIMEDOUT"},
  };
  for (const Case& c : cases) {
    // The count runs on through all the cases, so each one compares against its own start.
    const int before = game.countRequests("bonus.php");
    heard.clear();
    game.forget("bonus.php");
    game.answer("bonus.php", c.answer);
    bonus(1);
    // Long enough for two attempts that both run into the timeout, with two seconds to spare for
    // the frames between them.
    game.run(WWWAgent::TIMEOUT * 2 + 2);
    EXPECT_EQ(game.countRequests("bonus.php") - before, c.attempts) << c.name;
    EXPECT_EQ(heard, "error ") << c.name;
    EXPECT_EQ(screen.popup(), PopupType::SystemMessage) << c.name;
    EXPECT_EQ(screen.code(), c.code) << c.name;
    // A failed request keeps its place at the front while the popup waits for the player. Without
    // this the next case's request would queue behind it and never be sent.
    net.AllClearRequest();
  }
}

TEST_F(NetManagerTest, RetrySendsTheSameAgainWithTheNewKey) {
  // The first answer fails the first request; the second one serves both its retry and the request
  // of kind 2.
  game.answer("bonus.php", {R"({"EC":-5})"});
  game.answer("bonus.php", {R"({"EC":0})"});
  bonus(1);
  bonus(2);
  game.run(1);
  EXPECT_EQ(heard, "error ");
  // Changed between the failure and the tap, so the new key in body(1) proves that the account
  // fields are added at sending time and not when the request is queued.
  myInfo().AccessKey = "new";
  screen.tapFirst();
  game.run(2);
  EXPECT_EQ(heard, "error retry ok1 ok2 ");
  EXPECT_EQ(body(1), R"(params={"ID":7,"CK":"new","BK":1})");
  EXPECT_EQ(screen.popup(), PopupType::None);
}

TEST_F(NetManagerTest, CloseEndsTheAppWhileRequestsWait) {
  game.answer("bonus.php", {R"({"EC":-5})"});
  bonus(1);
  game.run(1);
  screen.tapSecond();
  EXPECT_TRUE(*info_game::is_exit);
  EXPECT_TRUE(net.requestList.empty());
  // Resetting the flag shows that the same handler does nothing once no request is waiting.
  info_game::is_exit = false;
  net.OnClickCloseButton();
  EXPECT_FALSE(*info_game::is_exit);
}

// No frame runs here, so nothing is sent: the error is handed straight to the queue, which applies
// it to the request in front. The left column tells what follows from the script: 2 keeps the
// failed request for a retry, 1 drops it and lets the notice behind it remain, 0 empties the whole
// queue.
TEST_F(NetManagerTest, FailuresShowWhatTheirScriptSays) {
  struct Case {
    const char* script;
    const char* error;
    PopupType popup;
    const char* code;
    std::size_t left;  // requests
  };
  const Case cases[] = {
      {Protocol::spinex, "ERR_SERVER_ERROR", PopupType::SystemMessage, "SLOT_SPIN:ERR_SERVER_ERROR", 2},
      {Protocol::deal, "ERR_DATA_ERROR", PopupType::SystemMessage, "TABLE_GAME/POKER/DEAL:ERR_DATA_ERROR", 2},
      {Protocol::spin, "ERR_REJOIN", PopupType::ReJoin, "", 2},
      {Protocol::spin, "ERR_LOGIN_INVALID", PopupType::LoginInvalid, "", 2},
      {Protocol::purchase, "ERR_VALID_PURCHASE", PopupType::ValidPurchase, "", 2},
      {Protocol::purchase, "ERR_DATA_ERROR", PopupType::SystemMessage, "PURCHASE:ERR_DATA_ERROR", 2},
      {Protocol::InBoxlist, "ERR_DATA_ERROR", PopupType::SystemMessage, "INBOX_LIST:ERR_DATA_ERROR", 2},
      {Protocol::ping, "ERR_DATA_ERROR", PopupType::None, "", 1},
      {Protocol::recoup, "", PopupType::None, "", 1},
      {Protocol::resume, "ERR_DATA_ERROR", PopupType::None, "", 0},
      {"no_such_script.php", "ERR_DATA_ERROR", PopupType::None, "", 1},
  };
  for (const Case& c : cases) {
    screen.gui.uiPopup->setActive(false);
    heard.clear();
    net.AllClearRequest();
    net.ShowLoading();
    net.AddRequestList(c.script, "{}", true, {}, [this](ResponseType) { heard += "error "; });
    net.AddRequestList(Protocol::notice, "{}", true, {}, {});
    net.OnResponseError(c.error);
    EXPECT_EQ(screen.popup(), c.popup) << c.script << c.error;
    EXPECT_EQ(c.popup == PopupType::None ? "" : screen.code(), c.code) << c.script;
    EXPECT_EQ(net.requestList.size(), c.left) << c.script;
    EXPECT_FALSE(screen.loading()) << c.script;
    // A failed purchase runs its error callback only when it ends in the ValidPurchase popup. With
    // ERR_DATA_ERROR it shows a message and heard stays empty.
    const bool told = c.script != Protocol::purchase || c.popup == PopupType::ValidPurchase;
    EXPECT_EQ(heard, told ? "error " : "") << c.script;
  }
}

TEST_F(NetManagerTest, AFailedRoundEndsWithItsMachine) {
  game.answer("slot_spin.php", {R"({"EC":-5})", 0.5f});
  game.answer("bonus.php", {R"({"EC":0})"});
  // The failure arrives after 0.5 seconds, so 0.25 leaves while the spin is open and 1.0 leaves
  // when its popup is already up. Either way the popup must be gone and the bonus behind it must
  // go through.
  for (const float leaves : {0.25f, 1.0f}) {  // before and after it is known
    heard.clear();
    net.AddRequestList(Protocol::spin, "{}", true, {}, {});
    bonus(1);
    game.run(leaves);
    net.LeaveMachine();
    game.run(2);
    EXPECT_EQ(screen.popup(), PopupType::None) << leaves;
    EXPECT_EQ(heard, "ok1 ") << leaves;
  }
}

TEST_F(NetManagerTest, ALeftRoundIsNotAskedForAgainOnceAMachineIsChosen) {
  // The answer takes 100 seconds, longer than the whole test, so the spin stays open throughout.
  game.answer("slot_spin.php", {R"({"EC":0})", 100});
  game.answer("bonus.php", {R"({"EC":0})"});
  net.AddRequestList(Protocol::spin, "{}", true, {}, {});
  bonus(1);
  game.run(1);
  net.LeaveMachine();
  game.run(1);
  EXPECT_EQ(heard, "") << "its answer may still come";
  // Choosing a machine is what gives up the old spin and frees the queue. The count of 1 after
  // another minute shows that no timeout sends it again.
  ProcGameNetwork::QrySelectSlot();
  game.run(60);
  EXPECT_EQ(game.countRequests("slot_spin.php"), 1);
  EXPECT_EQ(heard, "ok1 ");
}

TEST_F(NetManagerTest, AnAbandonedRequestsAnswerChangesNothing) {
  game.answer("bonus.php", {R"({"EC":0,"IBWC":9})", 0.5f});
  bonus(1);
  game.run(0.25f);
  net.AllClearRequest();
  bonus(2);
  game.run(0.5f);
  // By now 0.75 seconds have passed and the first answer was due at 0.5. It must neither call its
  // callback nor take the second request out of the list.
  EXPECT_EQ(heard, "");
  EXPECT_EQ(net.requestList.size(), 1u);
  game.run(1);
  EXPECT_EQ(heard, "ok2 ");
  // The queue is empty here, so moving on or reporting an error must find no request and call
  // nothing.
  net.Next();
  net.OnResponseError("late");
  EXPECT_EQ(heard, "ok2 ");
}

TEST_F(NetManagerTest, ACallbackThatFailsDoesNotBringTheRequestBack) {
  game.answer("bonus.php", {R"({"EC":0})"});
  // The answer itself was good, so an exception from the callback is logged and the request still
  // counts as done. Two requests in total means one for each bonus call.
  net.BonusREQ(1, [](IWebResponse&) { throw std::runtime_error("a popup has gone"); });
  bonus(2);
  game.run(2);
  EXPECT_EQ(game.countRequests("bonus.php"), 2);
  EXPECT_EQ(heard, "ok2 ");
  game.expectLog("a popup has gone");
}

// The three answers fail in different ways: too few symbols for the callback, missing fields, and
// a text where the list of symbols belongs. Each must still take over the chips, show a plain OK
// popup with no retry, and let the bonus behind it go.
TEST_F(NetManagerTest, ARoundThatCantBeShownIsToldAndNotAskedForAgain) {
  const char* answers[] = {R"({"EC":0,"SB":[1],"WL":[],"LC":[],"JC":[],"XP":[0,9],"VXP":[0,9],"CH":70})",
                           R"({"EC":0,"SB":[1,2,3],"CH":70})", R"({"EC":0,"SB":"none","CH":70})"};
  game.answer("bonus.php", {R"({"EC":0,"CH":70})"});
  int asked = 0;
  for (const char* answer : answers) {
    heard.clear();
    myInfo().Chip(0);
    std::vector<int>& window = DataManager::Instance().GetFirstSpinInfo().symbolList;
    window = {7, 7, 7};  // of the round before
    game.forget("slot_spin.php");
    game.answer("slot_spin.php", {answer});
    net.SpinREQ(
        [&](IWebResponse&) {
          if (window.size() != 3) throw std::runtime_error("json: too short");
        },
        [&](ResponseType type) {
          heard += type == ResponseType::Error ? "error " : "retry ";
          EXPECT_EQ(myInfo().Chip(), 70u) << answer;  // before the next answer tells it, too
        });
    bonus(1);
    game.run(2);
    EXPECT_EQ(heard, "error ok1 ") << answer;
    EXPECT_EQ(screen.popup(), PopupType::POPUP_OK) << answer;
    screen.tapFirst();
    game.run(1);
    EXPECT_EQ(screen.popup(), PopupType::None);
    EXPECT_EQ(game.countRequests("slot_spin.php"), ++asked);
    EXPECT_FALSE(*info_game::is_exit);
  }
}

TEST_F(NetManagerTest, AUsedShareLinkLetsTheNextRequestGo) {
  game.answer("facebook_share_reward.php", {R"({"EC":-207,"RC":5,"RN":1})"});
  game.answer("bonus.php", {R"({"EC":0})"});
  // The callback waits for the tap on OK, while the queue moves on at once, which is why "ok1 "
  // comes first. It then sees an RN of 0 although the answer carried 1.
  net.FacebookShareReward("t", 7, [this](IWebResponse& answer) {
    heard += "share" + std::to_string(answer.as<WebFacebookShareReward::Response>().RN) + " ";
  });
  bonus(1);
  game.run(2);
  EXPECT_EQ(heard, "ok1 ");
  EXPECT_EQ(screen.popup(), PopupType::POPUP_OK);
  screen.tapFirst();
  EXPECT_EQ(heard, "ok1 share0 ");
}

// Places count from one, so held cards at indexes 1 and 3 are sent as [2,4], and no held card is
// sent as null. The parameters are read from the queue because no frame runs to send them.
TEST_F(NetManagerTest, HeldCardsTravelByPlace) {
  slotInfo().m_arrHeldCheck = {};
  net.DrawREQ({}, {});
  slotInfo().m_arrHeldCheck = {false, true, false, true, false};
  net.DrawREQ({}, {});
  EXPECT_EQ(net.requestList[0].param, R"({"SI":1,"HI":null})");
  EXPECT_EQ(net.requestList[1].param, R"({"SI":1,"HI":[2,4]})");
}

TEST_F(NetManagerTest, ReportsGoBesideTheQueue) {
  net.SendShopLog(1, 2);
  // A report leaves at once, without a frame and without entering the list. Unlike queued requests
  // it sends all values as texts, puts the account last and uses CertKey instead of AccessKey.
  EXPECT_EQ(game.requests().back().body, R"(params={"SK":"1","EN":"2","ID":"7","CK":"cert"})");
  EXPECT_TRUE(net.requestList.empty());
}

}  // namespace
}  // namespace tessarine
