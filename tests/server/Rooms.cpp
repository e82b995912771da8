/*
 * Plays in the live rooms through a real web socket while ordinary requests and server.control
 * work on the same account. Each packet is filed by its type in last, where a newer one replaces
 * the older, so a test reads the latest state from there. Room time moves only as far as pass()
 * tells the server, and pass() then waits until the frames sent have been received. A line belongs
 * to no room at first: after connecting or reconnecting, enter() has to come before anything about
 * the room.
 */
#include <chrono>
#include <gtest/gtest.h>
#include <thread>

#include "Game.h"
#include "server/RunningServer.h"

namespace tessarine {
namespace {

using Json = RunningServer::Json;

// The server's side of a room, seen by one player at its socket.
class LiveRooms : public testing::Test {
 protected:
  LiveRooms() {
    server.signIn();
    game.enter();  // an engine of its own; its web is the test's
    engine::WebRequest::setAuthority(server.authority());
    pass(0);
    connect();
  }
  void connect() {
    socket = engine::WebSocket::open("wss://127.0.0.1:" + std::to_string(server.socketPort()),
                                     {.text = [this](const std::string& text) {
                                       const Json packet = Json::parse(text);
                                       last[packet["PT"]] = packet;
                                     }});
    until([&] { return socket->isOpen(); });
  }
  // Tries up to 5000 times with a pause of a millisecond. The socket is stepped nowhere else, so
  // every wait for a packet, an opening or a closing has to go through here.
  template <class F>
  void until(const F& done) {
    for (int i = 0; i < 5000 && !done(); ++i) {
      engine::WebSocket::step();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ASSERT_TRUE(done());
  }
  // The old answer is erased before sending, so that a packet from earlier is not taken for the
  // new one. If none comes, the test has failed and the result is null.
  Json ask(const char* type, const char* answer, Json message = Json::object()) {
    message.update({{"ID", server.id}, {"PT", type}, {"CK", server.certificateKey}});
    last.erase(answer);
    socket->send(message.dump());
    until([&] { return last.contains(answer); });
    return last[answer];
  }
  // The server answers how many frames it has sent, and the sum is compared with all that were
  // received. When this returns, last is up to date; with 0 seconds it only catches up.
  void pass(double seconds) {
    frames += server.control({{"do", "live"}, {"value", seconds}})["frames"].get<int>();
    until([&] { return engine::WebSocket::traffic().received >= frames; });
  }
  // With back set to 1 the player asks for the place that he had before his line broke.
  Json enter(int level = 1, int number = 1, int back = 0) {
    const Json answer =
        ask("C2G_room_enter", "G2C_room_enter", {{"BK", level}, {"RN", number}, {"RC", back}});
    pass(0);
    return answer;
  }
  // Waits for the old socket to close before it opens another; the new line still has to enter the
  // room.
  void breakLine() {
    server.control({{"do", "cut live"}});
    until([&] { return !socket->isOpen(); });
    connect();
  }
  // Changes the first room of level 1 directly. The text in lands decides where the wheel stops,
  // "player" being one of this player's places.
  void arrange(const Json& set, const char* lands = "") {
    server.control({{"do", "room"}, {"level", 1}, {"number", 1}, {"set", set}, {"lands", lands}});
  }
  std::int64_t balance() { return server.control({{"do", "account"}})["balance"]; }

  RunningServer server;
  Game game;
  std::unique_ptr<engine::WebSocket> socket;
  std::map<std::string, Json> last;
  int frames = 0;  // that have left the server
};

// Progress 100 starts the wheel, and a billion coins won make him first, which gives seven picks.
// He makes one himself and the server the other six when the time is up.
TEST_F(LiveRooms, TheFirstOfTheRankingTurnsTheWheelAndFindsThePrizeInTheInbox) {
  EXPECT_EQ(ask("C2L_slot_list", "L2C_slot_list")["SL"][0], 1);
  EXPECT_EQ(ask("C2L_room_list2", "L2C_room_list2")["BRN"].size(), 3u);
  EXPECT_EQ(enter()["WP"], 30);
  arrange({{"progress", 100}, {"jackpot", 3000000}, {"won", 1000000000}}, "player");
  pass(2);
  const Json info = last["G2C_room_info"];
  EXPECT_EQ(info["RS"], "wheel_pick");
  EXPECT_EQ(info["PN"][0], 7);
  EXPECT_EQ(info["NK"][0], "Guest");
  ask("C2G_wheel_pick", "G2C_wheel_pick", {{"PK", 13}});
  EXPECT_EQ(last["G2C_wheel_pick"]["PL"][13], info["FC"][0]);
  pass(30);
  const Json picks = last["G2C_wheel_pick"];
  EXPECT_EQ(picks["PC"], 1);
  EXPECT_EQ(std::count(picks["PL"].begin(), picks["PL"].end(), info["FC"][0]), 7)
      << "the server picks the rest";
  const Json result = ask("C2G_wheel_spin", "G2C_wheel_spin");
  EXPECT_EQ(result["FC"], info["FC"][0]);
  // PK is the place where the wheel stopped, and whoever holds it in PL has won.
  EXPECT_EQ(picks["PL"][result["PK"].get<std::size_t>()], result["FC"]);

  const std::int64_t before = balance();
  // The spin alone pays nothing: the prize lies in the inbox under the number IB until it is
  // collected.
  server.send("inbox.php", {{"IB", result["IB"]}, {"AL", 0}});
  const std::int64_t prize = result["JC"];
  EXPECT_GE(prize, 3000000);
  EXPECT_EQ(balance(), before + prize);
}

TEST_F(LiveRooms, ASharedPrizeIsPaidWithTheShareAndLeavesTheInbox) {
  enter();
  arrange({{"progress", 100}, {"won", 1000000000}}, "player");
  pass(2);
  // 99 is no place on the wheel; it asks the server to choose all his places at once.
  const Json picks = ask("C2G_wheel_pick", "G2C_wheel_pick", {{"PK", 99}})["PL"];
  EXPECT_EQ(std::count(picks.begin(), picks.end(), last["G2C_room_info"]["FC"][0]), 7)
      << "by chance, for all chances";
  int seconds = 0;
  // Moves on in steps of two seconds to see when picking ends. Stopping before 28 shows that the
  // full 30 seconds were not used.
  for (; seconds < 30 && last["G2C_wheel_pick"]["PC"] == 0; seconds += 2) pass(2);
  EXPECT_LT(seconds, 28) << "nobody is waited for once all have picked";
  const Json result = ask("C2G_wheel_spin", "G2C_wheel_spin");
  const std::int64_t before = balance(), prize = result["JC"];
  // Pays the prize together with the reward for sharing, so it must be gone from the inbox and
  // cannot be collected again.
  const Json shared = server.send("facebook_share_reward.php", {{"LK", "link"}, {"BT", 10}});
  EXPECT_EQ(balance(), before + prize + shared["RC"].get<std::int64_t>());
  EXPECT_EQ(server.control({{"do", "account"}})["inbox"].size(), 0u);
}

// Ten people make a room full, which is -203, and a running wheel refuses newcomers with -204.
// Only who was there before may come back during the wheel, and the seats keep their order.
TEST_F(LiveRooms, RefusesWhoComesTooLateOrTooManyAndTakesBackWhoWasThere) {
  arrange({{"people", 10}});
  EXPECT_EQ(enter()["EC"], -203);
  arrange({{"people", 5}});
  EXPECT_EQ(enter()["EC"], 0);
  arrange({{"progress", 100}});
  pass(2);
  const Json seats = last["G2C_room_info"]["FC"];
  breakLine();
  EXPECT_EQ(enter(1, 1, 1)["EC"], 0) << "while the wheel runs his place waits for him";
  EXPECT_EQ(last["G2C_wheel_pick"]["PC"], 0) << "what has been picked meanwhile";
  pass(2);
  EXPECT_EQ(last["G2C_room_info"]["FC"], seats);

  server.control({{"do", "room"}, {"level", 1}, {"number", 2}, {"set", {{"progress", 100}}}});
  pass(2);
  EXPECT_EQ(enter(1, 2)["EC"], -204);
}

// A list in place of an id, broken JSON and a bare number are sent on one line, which must stay
// open, as the ping after them uses the same socket.
TEST_F(LiveRooms, ASenselessTextEndsNothing) {
  for (const char* text : {R"({"PT":"C2G_room_enter","ID":[1]})", "[", "7"}) socket->send(text);
  EXPECT_EQ(ask("C2G_ping", "G2C_pong")["EC"], 0);
  EXPECT_EQ(enter()["EC"], 0);
}

TEST_F(LiveRooms, ALostLineCostsNoPlaceInTheRanking) {
  // With nobody else in the room the first row of the ranking is his own.
  arrange({{"people", 0}});
  enter();
  server.send("slot_select.php", {{"SI", 1}, {"BT", 100}});
  server.control({{"do", "next window"}, {"machine", 1}, {"value", "win"}});
  server.send("slot_spin.php", {{"SI", 1}, {"BT", 100}});
  // Lets two seconds pass first, so that the figure comes from a new packet and not from one
  // before the line broke.
  const auto won = [&] {
    pass(2);
    return last["G2C_room_info"]["WC"][0].get<std::int64_t>();
  };
  const std::int64_t before = won();
  EXPECT_GT(before, 0);
  breakLine();
  enter(1, 1, 1);
  EXPECT_EQ(won(), before);
  breakLine();
  enter();
  EXPECT_EQ(won(), 0) << "he begins anew";
}

}  // namespace
}  // namespace tessarine
