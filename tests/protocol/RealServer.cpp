/*
 * Plays the client against a running server, over real connections instead of scripted answers.
 * The fixture starts the server, points the client at it and logs in, so each test begins with an
 * account. Requests go through ask, which runs frames until a callback or a popup tells the
 * outcome, and server.control arranges what the server does next, such as a certain window or a
 * broken line. The tests cover each request in turn, a spin whose answer is lost, accounts that
 * outlive a restart, and the live socket.
 */
#include <chrono>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>
#include <thread>

#include "Game.h"
#include "Screen.h"
#include "foundation/Config.h"
#include "foundation/DataManager.h"
#include "foundation/Deployment.h"
#include "foundation/MyInfo.h"
#include "foundation/VersionSetter.h"
#include "lobby/SocialNetwork.h"
#include "poker/PokerMessages.h"
#include "protocol/BonusMessages.h"
#include "protocol/NetManager.h"
#include "protocol/ProcWebSocket.h"
#include "protocol/SocialMessages.h"
#include "protocol/SpinMessages.h"
#include "server/RunningServer.h"
#include "slot/SlotInfo.h"
#include "slot/SlotList.h"
#include "slot/SpinInfo.h"
#include "store/ShopInfo.h"
#include "store/info_vip.h"

using namespace nlohmann::literals;

namespace tessarine {
namespace {

class RealServer : public ::testing::Test {
 protected:
  using Ask = std::function<void(SuccessCallback, ResponseCallback)>;

  RealServer() {
    // Takes away the scripted transport, so requests really leave. This and the address have to be
    // set before the login below.
    engine::WebRequest::setTransport({});
    Deployment::set("game", address());
    Config::a().urlType = UrlType::LOCAL_QA_DEV;
    VersionSetter::instance = engine::Object::create("Version")->add<VersionSetter>();
    slotInfo().PayLines = 25;
    slotInfo().ReelSets = 1;
    // The login fills the account and the shop, which the later requests and checks rely on.
    EXPECT_EQ(ask([&](auto success, auto) { net.LoginREQ(success); }), "ok");
    myInfo().SlotIndex = 2;
    myInfo().MinBet = 100;
  }
  std::string address() const {
    const std::string root = server.address("");
    // Cuts off the last character of the server's root address.
    return root.substr(0, root.size() - 1);
  }
  // Frames pass until `done`; false after ten seconds.
  bool until(const std::function<bool()>& done) {
    // The limit is in real time, because the server works in real time. Frames move the game by
    // 0.01 seconds but take little more than a millisecond, so the game's own timeouts can pass
    // sooner than a watch would show.
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    while (!done()) {
      if (std::chrono::steady_clock::now() > end) return false;
      game.frame(0.01f);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
  }
  // "ok", or what went wrong.
  std::string ask(const Ask& request) {
    std::string heard;
    request(
        [&](IWebResponse& answer) { heard = answer.EC == 0 ? "ok" : "code " + std::to_string(answer.EC); },
        [&](ResponseType) { heard = "error " + screen.code(); });
    // A popup counts as an outcome as well, because several requests are made without an error
    // callback and would otherwise seem silent.
    if (!until([&] { return !heard.empty() || screen.popup() != PopupType::None; })) return "silence";
    if (heard.empty()) heard = "popup " + screen.code() + screen.text();
    // Only hides the popup. Its type can still be read after ask returns, which the test of
    // another device does.
    screen.gui.uiPopup->setActive(false);
    // A failed request would stay in front of the queue and block the next one asked.
    if (heard != "ok") net.AllClearRequest();
    return heard;
  }

  Game game;
  std::shared_ptr<SocialNetwork> social = SocialNetwork::use();
  Screen screen;
  RunningServer server;
  NetManager& net = NetManager::Instance();
};

TEST_F(RealServer, AnswersEveryScript) {
  EXPECT_NE(myInfo().Id(), 0u);
  EXPECT_FALSE(myInfo().CertKey().empty());
  EXPECT_GE(*info_vip::total_lv, 16);
  EXPECT_FALSE(DataManager::Instance().GetShopInfo().GetShopItemList().empty());
  // A purchase needs a product that this server really sells, so it is taken from the list that
  // came with the login.
  const std::string product = DataManager::Instance().GetShopInfo().GetShopItemList().at(0)->ProductID;

  // The order matters, since all rows play on one account and build on each other: a select fills
  // the bets for the spin after it, the free spin needs the free games just won, the pick needs
  // the wheel, and the draw needs a dealt hand. Move a row only together with those it depends on.
  const std::pair<const char*, Ask> requests[] = {
      {"slot list", [&](auto s, auto) { net.SlotListREQ(s); }},
      {"slot select", [&](auto s, auto r) { net.SlotSelectREQ(s, r); }},
      {"spin",
       [&](auto s, auto r) {
         // Runs when the row's turn comes, not when the table is built, so the arranged window
         // meets this very spin and betList already belongs to the selected machine.
         server.control(R"({"do":"next window","machine":2,"value":"free games"})"_json);
         slotInfo().Bet = slotInfo().betList.at(0);
         net.SpinREQ(s, r);
       }},
      {"free spin", [&](auto s, auto r) { net.FreeSpinREQ(s, r); }},
      {"wheel machine",
       [&](auto s, auto r) {
         myInfo().SlotIndex = 1;
         net.SlotSelectREQ(s, r);
       }},
      {"wheel spin",
       [&](auto s, auto r) {
         server.control(R"({"do":"next window","machine":1,"value":"wheel"})"_json);
         slotInfo().Bet = slotInfo().betList.at(0);
         net.SpinREQ(s, r);
       }},
      {"pick", [&](auto s, auto r) { net.PickREQ(s, r); }},
      {"poker table",
       [&](auto s, auto r) {
         myInfo().SlotIndex = 901;
         net.SlotSelectREQ(s, r);
       }},
      {"poker deal",
       [&](auto s, auto r) {
         slotInfo().Bet = slotInfo().betList.at(0);
         // Five hands are asked for here, and the check at the end expects five to have been
         // received.
         slotInfo().Hands = 5;
         net.DealREQ(s, r);
       }},
      {"poker draw", [&](auto s, auto r) { net.DrawREQ(s, r); }},
      {"bonus", [&](auto s, auto r) { net.BonusREQ(1, s, r); }},
      {"video bonus", [&](auto s, auto r) { net.BonusREQReward(10, "p0", 2, 1, s, r); }},
      {"ad reward", [&](auto s, auto) { net.AdReward(1, 2, s); }},
      {"link", [&](auto s, auto) { net.LinkRewardREQ(R"({"Type":"fan","LinkToken":"t1"})", s); }},
      {"social login", [&](auto s, auto r) { net.FacebookLogin("100000", "t", 0, 2, s, r); }},
      {"share", [&](auto s, auto r) { net.FacebookShareReward("t2", 7, s, r); }},
      {"friends",
       [&](auto s, auto r) {
         net.FacebookFriends("100000", "t", {"100001", "200001"}, s, r);
       }},
      {"user info", [&](auto s, auto r) { net.FacebookUserInfo("100001", s, r); }},
      {"invite", [&](auto s, auto r) { net.FacebookFriendsInvite({"200001"}, s, r); }},
      {"gift", [&](auto s, auto) { net.SendGiftREQ({100001}, s); }},
      {"player info", [&](auto s, auto) { net.PlayerInfoREQ(0, s); }},
      {"rank", [&](auto s, auto) { net.RankREQ(2, {}, s); }},
      {"thumbnail", [&](auto s, auto r) { net.ThumbnailREQ(s, r); }},
      {"inbox list", [&](auto s, auto) { net.InBoxListREQ(0, s); }},
      {"notice list", [&](auto s, auto) { net.NoticeListREQ(s); }},
      {"notice", [&](auto s, auto) { net.NoticeREQ(1, s); }},
      {"purchase", [&](auto s, auto r) { net.SendReceipt(product, 2, 0, s, r); }},
      {"purchase log", [&](auto s, auto r) { net.SendReceiptLog(product, 0, {}, s, r); }},
      {"check info", [&](auto s, auto r) { net.CheckInfoREQ(s, r); }},
      {"statistics", [&](auto s, auto) { net.StatisticsREQ(s); }},
      {"client ip", [&](auto s, auto) { net.ClientIP(s); }},
      {"ping", [&](auto s, auto r) { net.PingREQ(s, r); }},
      {"client log", [&](auto s, auto) { net.ClientLogREQ("k", "v", s); }},
  };
  for (const auto& [name, request] : requests) EXPECT_EQ(ask(request), "ok") << name;

  // These two give ask no callback to wait for, so the emptied queue is taken as the sign that
  // both were answered.
  net.GameOptionREQ();
  net.ResumeREQ({});
  EXPECT_TRUE(until([&] { return net.requestList.empty(); }));

  EXPECT_GT(DataManager::Instance().slotList->m_listSlotInfo.size(), 2u);
  // These values are left over from the rows above, so they show that the answers were stored and
  // not only accepted.
  EXPECT_EQ(slotInfo().betList.size(), 10u);
  EXPECT_EQ(DataManager::Instance().GetFirstSpinInfo().symbolList.size(), 15u);
  EXPECT_EQ(DataManager::Instance().GetFirstSpinInfo().m_listRecvHandsInfo.size(), 5u);
  // The whole run, login included, must not have written either key to the log.
  game.expectNoLog(myInfo().AccessKey);
  game.expectNoLog(myInfo().CertKey());
}

// The line breaks after the server has dealt; the player's Retry brings the same window, and one bet.
TEST_F(RealServer, ABrokenSpinIsPaidOnce) {
  ASSERT_EQ(ask([&](auto s, auto r) { net.SlotSelectREQ(s, r); }), "ok");
  slotInfo().Bet = slotInfo().betList[0];
  const std::uint64_t before = myInfo().Chip();
  server.control(R"({"do":"fault","script":"slot_spin.php","kind":"drop","times":2})"_json);
  std::string heard;
  net.SpinREQ([&](IWebResponse&) { heard += "ok"; },
              [&](ResponseType type) { heard += type == ResponseType::Error ? "error " : "retry "; });
  ASSERT_TRUE(until([&] { return screen.popup() != PopupType::None; }));
  // Removes any drops that are still unused, so that the retry after the tap gets its answer.
  server.control(R"({"do":"no faults"})"_json);
  screen.tapFirst();
  ASSERT_TRUE(until([&] { return heard.ends_with("ok"); }));
  // Exactly one error and one retry: the player is asked once, and the second try succeeds.
  EXPECT_EQ(heard, "error retry ok");
  const SpinInfo& result = DataManager::Instance().GetFirstSpinInfo();
  // The bet is charged for 25 lines, and the win is counted in units of the same bet. With a bet
  // of 100 and a Dividend of 30, the chips change by -2500 + 3000 = +500. Charging the repeated
  // spin again would leave 2500 too few.
  EXPECT_EQ(myInfo().Chip(), before - 25 * slotInfo().Bet + result.Dividend * slotInfo().Bet);
}

TEST_F(RealServer, TheSameGuestComesBackAndAnotherDeviceIsTold) {
  const std::uint32_t id = myInfo().Id();
  const std::uint64_t chips = myInfo().Chip();
  ASSERT_EQ(ask([&](auto s, auto) { net.LoginREQ(s); }), "ok");
  EXPECT_EQ(myInfo().Id(), id);
  EXPECT_EQ(myInfo().Chip(), chips);
  server.kill();
  server.start();
  // The address is read again after the restart, since the new run need not have the old one.
  Deployment::set("game", address());
  ASSERT_EQ(ask([&](auto s, auto) { net.LoginREQ(s); }), "ok");
  EXPECT_EQ(myInfo().Id(), id) << "accounts survive the server's end";
  EXPECT_EQ(myInfo().Chip(), chips);

  server.control(R"({"do":"sign in elsewhere"})"_json);
  // The result of ask is not used: the failure is intended, and the type of the popup tells which
  // one it was. A sign-in elsewhere must end this login, while forgotten keys must only ask the
  // player to join again.
  ask([&](auto s, auto r) { net.BonusREQ(1, s, r); });
  EXPECT_EQ(screen.gui.uiPopup->type, PopupType::LoginInvalid);
  server.control(R"({"do":"forget keys"})"_json);
  ask([&](auto s, auto r) { net.BonusREQ(1, s, r); });
  EXPECT_EQ(screen.gui.uiPopup->type, PopupType::ReJoin);
}

TEST_F(RealServer, SpeaksOverTheLiveSocketToWhoTrustsIt) {
  std::string heard;
  ProcWebSocket stranger, guest;
  const auto connect = [&](ProcWebSocket& socket) {
    // Cleared first, so that the outcome of the socket before is not taken for this one's.
    heard.clear();
    socket.Connect(
        "127.0.0.1", server.socketPort(), [&] { heard = "open"; }, [&] { heard = "failed"; });
    until([&] { return !heard.empty(); });
    return heard;
  };
  EXPECT_EQ(connect(stranger), "failed") << "its certificate is nobody's yet";
  // Has to come after the stranger's attempt, which must fail for want of a known authority, and
  // before the guest's, which needs it.
  engine::WebRequest::setAuthority(server.authority());
  ASSERT_EQ(connect(guest), "open");
  guest.Send(R"({"PT":"C2L_ping","EC":0,"DS":""})");
  std::optional<std::string> answer;
  // Recv hands each text out once, so the answer is stored in the condition itself and not fetched
  // again afterwards.
  ASSERT_TRUE(until([&] { return (answer = guest.Recv()).has_value(); }));
  EXPECT_NE(answer->find("L2C_pong"), std::string::npos) << *answer;
}

}  // namespace
}  // namespace tessarine
