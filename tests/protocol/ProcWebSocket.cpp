/*
 * Plays the far end of a socket by hand: each Connect adds an entry to lines, and the tests fire
 * its events and look at what was sent. Texts that arrive are kept until Recv takes them, oldest
 * first, and the two callbacks tell how the attempt to connect ended.
 */
#include "protocol/ProcWebSocket.h"

#include <gtest/gtest.h>

#include "Game.h"
#include "protocol/Lines.h"

namespace tessarine {
namespace {

class ProcWebSocketTest : public ::testing::Test {
 protected:
  void connect() {
    socket.Connect(
        "127.0.0.1", 9000, [this] { outcome += "ok "; }, [this] { outcome += "no "; });
  }

  Game game;
  Lines lines;
  std::string outcome;
  ProcWebSocket socket;
};

TEST_F(ProcWebSocketTest, TextsWaitUntilTheyAreTaken) {
  EXPECT_FALSE(socket.Recv());
  connect();
  // Dropped rather than kept, since the line is not open yet: only "hello" is found in sent below.
  socket.Send("too early");
  lines[0].events.opened();
  EXPECT_EQ(outcome, "ok ");
  EXPECT_EQ(lines[0].url, "wss://127.0.0.1:9000");
  // The empty text in the middle is never handed out, so Recv goes from "one" to "two".
  for (const char* text : {"one", "", "two"}) lines[0].events.text(text);
  EXPECT_EQ(socket.Recv(), "one");
  EXPECT_EQ(socket.Recv(), "two");
  EXPECT_FALSE(socket.Recv());
  socket.Send("hello");
  EXPECT_EQ(lines[0].sent, std::vector<std::string>{"hello"});
  socket.Close();
  EXPECT_EQ(lines[0].closedWith, 1000);
  lines[0].events.closed(1000);
  EXPECT_FALSE(socket.is_connect);
  EXPECT_EQ(outcome, "ok ");
}

TEST_F(ProcWebSocketTest, AConnectionThatNeverOpensFailsOnce) {
  connect();
  // An error alone is not the end. The failure is told on the first closing, and the second
  // closing adds nothing.
  lines[0].events.error("refused");
  EXPECT_EQ(outcome, "");
  lines[0].events.closed(1006);
  lines[0].events.closed(1006);
  EXPECT_EQ(outcome, "no ");
}

TEST_F(ProcWebSocketTest, ForgottenSocketsAreNotHeard) {
  connect();
  lines[0].events.opened();
  connect();
  lines[1].events.opened();
  lines[0].events.text("old");
  lines[1].events.text("new");
  EXPECT_EQ(socket.Recv(), "new");
  // The old line closes after a new one took its place, and must not mark the new one as closed.
  lines[0].events.closed(1000);
  EXPECT_TRUE(socket.is_connect);
  socket.CloseNull();
  lines[1].events.text("late");
  EXPECT_FALSE(socket.Recv());
  connect();
  // This line was given up by CloseNull, so its closing must not count as a failure of the third
  // attempt.
  lines[1].events.closed(1000);
  EXPECT_EQ(outcome, "ok ok ") << "the third still tries";
  lines[2].events.opened();
  EXPECT_EQ(outcome, "ok ok ok ");
}

}  // namespace
}  // namespace tessarine
