/*
 * Checks the rules that server messages share: how a new balance is worked out, which error a
 * result code becomes, and how requests are written as JSON. Most tests give a short answer to one
 * message type through respond() and look at the outcome or at the player's balance. The last one
 * goes through the Script table, which finds the reader by script name.
 */
#include <gtest/gtest.h>

#include "Answers.h"
#include "foundation/Balance.h"
#include "foundation/MyInfo.h"
#include "foundation/info_game.h"
#include "poker/PokerMessages.h"
#include "protocol/BonusMessages.h"
#include "protocol/HousekeepingMessages.h"
#include "protocol/InboxMessages.h"
#include "protocol/LoginMessages.h"
#include "protocol/PickMessages.h"
#include "protocol/Protocol.h"
#include "protocol/PurchaseMessages.h"
#include "protocol/Scripts.h"
#include "protocol/SlotMessages.h"
#include "protocol/SocialMessages.h"
#include "protocol/SpinMessages.h"

namespace tessarine {
namespace {

// ---- the balance ----

template <class Web>
std::uint64_t balanceOf(const std::string& answer) {
  // Starts from 0, so a balance left by the message before cannot pass for a new one.
  myInfo().Chip(0);
  EXPECT_EQ(respond<Web>(answer), "ok") << answer;
  return myInfo().Chip();
}

TEST(Messages, EveryBalanceLeavesOutWhatPopupsStillOwe) {
  Game game;
  // 100 + 20 + 3 = 123 coins are still owed by popups, so a server balance of 2000 is shown as
  // 1877.
  info_game::SetLevelUp(100);
  info_game::SetVipLevelUp(20);
  Balance::owe(3);
  EXPECT_EQ(balanceOf<WebFreeSpin>(R"({"EC":0,"CH":2000})"), 1877u);
  EXPECT_EQ(balanceOf<WebPick>(R"({"EC":0,"CH":2000,"DV":[1]})"), 1877u);
  EXPECT_EQ(balanceOf<WebDraw>(R"({"EC":0,"CH":2000})"), 1877u);
  EXPECT_EQ(balanceOf<WebStatistics>(R"({"EC":0,"CH":2000})"), 1877u);
  // The 500 in "RN" are not taken off here, and neither are the 500 in "RC" of the next line,
  // where "RN" is 0.
  EXPECT_EQ(balanceOf<WebNotice>(R"({"EC":0,"CH":2000,"RN":500})"), 1877u);
  EXPECT_EQ(balanceOf<WebFacebookShareReward>(R"({"EC":0,"CH":2000,"RC":500,"RN":0})"), 1877u);
  // Whoever asked for these adds their coins.
  EXPECT_EQ(balanceOf<WebFacebookShareReward>(R"({"EC":0,"CH":2000,"RC":500,"RN":1})"), 1377u);
  // 2000 - 123 - 500 = 1377. The reward is already in the server's balance and would be counted
  // twice when its coins are added. For the bonus the 500 are made up of 400 and 100.
  EXPECT_EQ(balanceOf<WebLinkReward>(R"({"EC":0,"CH":2000,"RC":500})"), 1377u);
  EXPECT_EQ(balanceOf<WebInBox>(R"({"EC":0,"CH":2000,"IC":500})"), 1377u);
  EXPECT_EQ(balanceOf<WebBonus>(R"({"EC":0,"CH":2000,"BC":400,"VP":100})"), 1377u);

  // 20 is less than the 123 owed. In an unsigned number the difference would be huge, so it stops
  // at 0.
  EXPECT_EQ(balanceOf<WebFreeSpin>(R"({"EC":0,"CH":20})"), 0u) << "a balance never wraps round";
  // With 3 paid, 120 are still owed and 2000 becomes 1880.
  Balance::pay(3);
  EXPECT_EQ(balanceOf<WebFreeSpin>(R"({"EC":0,"CH":2000})"), 1880u);
  respond<WebInBox>(R"({"EC":0,"IC":500})");
  EXPECT_EQ(myInfo().Chip(), 1880u) << "an answer without a balance leaves it";
}

// ---- result codes, by rule ----

template <class Web>
std::string outcome(int code) {
  // The answer holds nothing but its code, so a message must be able to refuse before it needs any
  // other member.
  return respond<Web>(R"({"EC":)" + std::to_string(code) + "}");
}

TEST(Messages, CodesBecomeTheErrorsOfTheirRule) {
  Game game;
  // One message type with the error it must give for each of the four codes named beside the
  // fields.
  struct Case {
    std::string (*outcome)(int);
    const char *rejoin, *login, *data, *other;  // -9999, -109, -100, -1
  };
  constexpr const char *rejoin = "ERR_REJOIN", *login = "ERR_LOGIN_INVALID", *data = "ERR_DATA_ERROR",
                       *server = "ERR_SERVER_ERROR";
  // The rows fall into groups: some messages know the codes for a new join and an invalid login,
  // some also the one for bad data, and others turn them into a plain server error. The client log
  // takes any code as a success.
  const Case cases[] = {
      {outcome<WebSpin>, rejoin, login, server, server},
      {outcome<WebPickEx2>, rejoin, login, server, server},
      {outcome<WebBonus>, rejoin, login, server, server},
      {outcome<WebInBoxList>, rejoin, login, server, server},
      {outcome<WebRank>, rejoin, login, server, server},
      {outcome<WebNotice>, rejoin, login, data, server},
      {outcome<WebLinkReward>, rejoin, login, data, server},
      {outcome<WebFacebookShareReward>, rejoin, login, data, server},
      {outcome<WebStatistics>, server, login, server, server},
      {outcome<WebClientIP>, server, login, server, server},
      {outcome<WebInBox>, server, server, server, server},
      {outcome<WebFriendInvite>, server, server, server, server},
      {outcome<WebSlotList>, server, server, data, server},
      {outcome<WebPurchase>, rejoin, login, server, server},
      {outcome<WebCheckInfo>, server, server, server, server},
      {outcome<WebPing>, server, server, server, server},
      {outcome<WebClientLog>, "ok", "ok", "ok", "ok"},
  };
  for (const Case& c : cases) {
    // The row's place in the array, which tells in a failure message which type was wrong.
    const int index = static_cast<int>(&c - cases);
    EXPECT_EQ(c.outcome(-9999), c.rejoin) << index;
    EXPECT_EQ(c.outcome(-109), c.login) << index;
    EXPECT_EQ(c.outcome(-100), c.data) << index;
    EXPECT_EQ(c.outcome(-1), c.other) << index;
  }
  // Codes that have a meaning of their own in one message, beyond the shared rule. A refused
  // recoup calls nobody at all.
  EXPECT_EQ(outcome<WebPurchase>(-108), "ERR_VALID_PURCHASE");
  EXPECT_EQ(outcome<WebPurchase>(-904), data);
  EXPECT_EQ(outcome<WebLogin>(-999), "ERR_VERSION_MISMATCH");
  EXPECT_EQ(outcome<WebLogin>(-200), login);
  EXPECT_EQ(outcome<WebRecoup>(-1), "");
  // Both lines are written by the calls above.
  game.expectLog("WebPurchase.Response.OnResponse()::Response Error.(EC=-904)");
  game.expectLog("[PACKET_RECV] WebCheckInfo.Response.OnResponse()::Response Error.(EC=-1)");
}

// ---- what goes over the wire ----

TEST(Messages, RequestsKeepTheirKeysInOrder) {
  Game game;
  // The texts are compared as a whole, so a key that is renamed, moved or left out shows up here.
  EXPECT_EQ(engine::writeJson(WebBonus::Request2{10, "p0", 2, 1}), R"({"BK":10,"VI":"p0","SI":2,"BM":1})");
  EXPECT_EQ(engine::writeJson(WebRank::Request{2, {}}), R"({"RK":2,"FL":[]})");
  EXPECT_EQ(engine::writeJson(WebPurchaseLog::Request{"t", 2, "id", 0, {}}),
            R"({"PK":"t","SI":2,"PI":"id","ST":0,"EM":null})");
  // The largest 64-bit number is sent as a string. A reader that keeps numbers as doubles could
  // not hold all its digits.
  EXPECT_EQ(engine::writeJson(WebPlayerInfo::Request{18446744073709551615u}),
            R"({"FC":"18446744073709551615"})");
  EXPECT_EQ(engine::writeJson(NoKeys()), "{}");
  EXPECT_EQ(engine::writeJson(WebFacebookLogin::Request{"1", "t", 0}), R"({"FB":"1","TK":"t","RC":0})");
}

// Every script reads whatever a confused server sends; it may refuse, but nothing worse.
TEST(Messages, EveryScriptReadsOrRefusesOddAnswers) {
  Game game;
  for (const char* name :
       {Protocol::login, Protocol::spin, Protocol::slotlist, Protocol::bonus, Protocol::draw}) {
    const Script* script = Script::find(name);
    ASSERT_TRUE(script) << name;
    // Three ways of refusing: null gives no message, a code with unknown members still gives one,
    // and a text that is no JSON or has a code of the wrong kind throws.
    EXPECT_FALSE(script->read("null")) << name;
    EXPECT_TRUE(script->read(R"({"EC":-1,"NEW":[1,{"a":2}]})")) << name;
    EXPECT_THROW(script->read("<html>"), engine::JsonError) << name;
    EXPECT_THROW(script->read(R"({"EC":[]})"), engine::JsonError) << name;
  }
  // A name without a script gives nothing, so a caller has to look at the result before using it.
  EXPECT_FALSE(Script::find(Protocol::kenoplay));
}

}  // namespace
}  // namespace tessarine
