#include "protocol/ProcWebSocket.h"

#include <gtest/gtest.h>

#include "Game.h"

namespace tessarine {
namespace {

// Keeps the other end of every socket that is opened.
struct Line {
  engine::WebSocket::Events events;
  std::string url, sent;
  int closedWith = 0;
};

class ProcWebSocketTest : public ::testing::Test {
 protected:
  struct Socket : engine::WebSocket {
    explicit Socket(Line& line) : line(line) {}
    bool isOpen() const override { return true; }
    void send(const std::string& text) override { line.sent += text; }
    void close(int code, const std::string&) override { line.closedWith = code; }
    Line& line;
  };
  ProcWebSocketTest() {
    engine::WebSocket::setTransport([this](const std::string& url, engine::WebSocket::Events events) {
      lines.push_back(std::make_unique<Line>(Line{std::move(events), url}));
      return std::make_unique<Socket>(*lines.back());
    });
  }
  ~ProcWebSocketTest() override { engine::WebSocket::setTransport({}); }
  void connect() {
    socket.Connect(
        "127.0.0.1", 9000, [this] { outcome += "ok "; }, [this] { outcome += "no "; });
  }

  Game game;
  std::vector<std::unique_ptr<Line>> lines;
  std::string outcome;
  ProcWebSocket socket;
};

TEST_F(ProcWebSocketTest, TextsWaitUntilTheyAreTaken) {
  EXPECT_FALSE(socket.Recv());
  connect();
  socket.Send("too early");
  lines[0]->events.opened();
  EXPECT_EQ(outcome, "ok ");
  EXPECT_EQ(lines[0]->url, "wss://127.0.0.1:9000");
  for (const char* text : {"one", "", "two"}) lines[0]->events.text(text);
  EXPECT_EQ(socket.Recv(), "one");
  EXPECT_EQ(socket.Recv(), "two");
  EXPECT_FALSE(socket.Recv());
  socket.Send("hello");
  EXPECT_EQ(lines[0]->sent, "hello");
  socket.Close();
  EXPECT_EQ(lines[0]->closedWith, 1000);
  lines[0]->events.closed(1000);
  EXPECT_FALSE(socket.is_connect);
  EXPECT_EQ(outcome, "ok ");
}

TEST_F(ProcWebSocketTest, AConnectionThatNeverOpensFailsOnce) {
  connect();
  lines[0]->events.error("refused");
  EXPECT_EQ(outcome, "");
  lines[0]->events.closed(1006);
  lines[0]->events.closed(1006);
  EXPECT_EQ(outcome, "no ");
}

TEST_F(ProcWebSocketTest, TextsOfForgottenSocketsAreDropped) {
  connect();
  lines[0]->events.opened();
  connect();
  lines[1]->events.opened();
  lines[0]->events.text("old");
  lines[1]->events.text("new");
  EXPECT_EQ(socket.Recv(), "new");
  socket.CloseNull();
  lines[1]->events.text("late");
  EXPECT_FALSE(socket.Recv());
}

}  // namespace
}  // namespace tessarine
