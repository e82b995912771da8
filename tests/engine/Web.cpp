/*
 * Checks web requests against a small HTTP server on this machine. The server runs on its own
 * thread and hands each request to a function given by the test, which writes the raw answer,
 * correct or broken. The client side moves only while the test calls WebRequest::step(), mostly
 * through finish(). What the server saw and what the request reports are then compared. Variables
 * captured by an answer function are used on the server's thread, and those touched by both sides
 * at once are atomic.
 */
#include "engine/Web.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

#include "engine/Static.h"

namespace engine {
namespace {

// Answers each connection, one after another, with what the test made of its request.
class LocalServer {
 public:
  using Answer = std::function<void(int connection, const std::string& request)>;
  // The address has port 0, so the system picks a free one; getsockname() then reads it back for
  // the url. The socket listens before the thread starts, so a client can connect as soon as the
  // constructor returns.
  explicit LocalServer(Answer answer) : listening_(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof(address);
    bind(listening_, reinterpret_cast<sockaddr*>(&address), size);
    listen(listening_, 8);
    getsockname(listening_, reinterpret_cast<sockaddr*>(&address), &size);
    url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
    thread_ = std::thread([this, answer = std::move(answer)] {
      for (int connection; (connection = accept(listening_, nullptr, nullptr)) >= 0; close(connection)) {
        answer(connection, readRequest(connection));
      }
    });
  }
  // The shutdown makes a blocked accept() fail, which ends the thread's loop. The descriptor is
  // closed only after the join, so its number cannot be reused while the thread still has it.
  ~LocalServer() {
    shutdown(listening_, SHUT_RDWR);
    thread_.join();
    close(listening_);
  }
  std::string url;

 private:
  static std::string readRequest(int connection) {
    std::string request;
    char bytes[4096];
    // Until the blank line after the headers has come, needed is kept one above what is there, so
    // reading goes on. Then it is fixed: with that line at 100 and "Content-Length: 9", 100 + 4 +
    // 9 = 113 bytes. Without a length the find gives npos, which is not below head, and the body
    // counts as empty.
    std::size_t needed = 1;
    while (request.size() < needed) {
      const ssize_t size = recv(connection, bytes, sizeof(bytes), 0);
      if (size <= 0) break;
      request.append(bytes, static_cast<std::size_t>(size));
      const std::size_t head = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
      needed = head == request.npos
                   ? request.size() + 1
                   : head + 4 + (length < head ? std::stoul(request.substr(length + 16)) : 0);
    }
    return request;
  }

  int listening_;
  std::thread thread_;
};

// MSG_NOSIGNAL turns writing to a closed connection into a failed expectation instead of a signal
// that ends the whole test program.
void say(int connection, std::string_view text) {
  EXPECT_EQ(::send(connection, text.data(), text.size(), MSG_NOSIGNAL), static_cast<ssize_t>(text.size()));
}

std::string answered(std::string_view body, const char* status = "200 OK") {
  return fmt::format("HTTP/1.1 {}\r\nContent-Length: {}\r\nConnection: close\r\n\r\n{}", status, body.size(),
                     body);
}

class Web : public ::testing::Test {
 protected:
  // Hooks and settings given to WebRequest are shared by the whole process, and some hooks hold
  // references to a test's locals, so they must not reach the next test.
  ~Web() override { StaticValue::resetAll(); }
  static void finish(const WebRequest& request) {
    // The bound on the steps makes a stuck transfer fail the test instead of hanging it.
    for (int i = 0; i < 500 && !request.done(); ++i) WebRequest::step(20);
    EXPECT_TRUE(request.done());
  }
};

TEST_F(Web, PostsFormsAndBytesWithHeaders) {
  std::string seen;
  const LocalServer server([&](int connection, const std::string& request) {
    seen = request;
    say(connection, answered("{\"EC\":0}"));
  });
  std::string told;
  WebRequest::always([] { return WebRequest::Headers{{"Game-Time", "77"}}; });
  // The listener is called without an answer when the request goes out and with one when it is
  // finished, so told holds the form, a space and the reply.
  WebRequest::listen([&](const WebRequest::Order& order, const WebRequest* answer) {
    told += answer ? answer->bytes() : order.body + " ";
  });
  auto request =
      WebRequest::post(server.url + "slot spin.php?ex", {{"params", "{\"a\":1} &\xC3\xA9"}, {"b", ""}},
                       {{"Cache-Control", "no-cache"}});
  EXPECT_EQ(WebRequest::open(), 1);
  finish(*request);
  EXPECT_EQ(WebRequest::open(), 0);
  EXPECT_EQ(request->error(), "");
  EXPECT_EQ(request->status(), 200);
  EXPECT_EQ(request->progress(), 1);
  EXPECT_EQ(request->bytes(), "{\"EC\":0}");
  // Spaces become %20, not a plus sign, é is escaped as its two UTF-8 bytes, and the empty field b
  // still appears as "b=".
  const std::string form = "params=%7B%22a%22%3A1%7D%20%26%C3%A9&b=";
  EXPECT_EQ(told, form + " {\"EC\":0}");
  for (const std::string& part :
       {std::string("POST /slot%20spin.php?ex HTTP"), std::string("Game-Time: 77\r\n"),
        std::string("Content-Type: application/x-www-form-urlencoded\r\n"),
        std::string("Cache-Control: no-cache\r\n"), "\r\n\r\n" + form}) {
    EXPECT_NE(seen.find(part), seen.npos) << part << " in " << seen;
  }
  // The length is given because a plain literal would end at the zero byte; the body must arrive
  // with all 9 bytes.
  finish(*WebRequest::post(server.url, std::string("raw\0bytes", 9)));
  EXPECT_TRUE(seen.ends_with(std::string("raw\0bytes", 9))) << seen;
  finish(*WebRequest::get(server.url));
  EXPECT_TRUE(seen.starts_with("GET / ")) << seen;
}

TEST_F(Web, FailuresSayWhatWentWrongWithoutStrayNumbers) {
  std::string answer;
  const LocalServer server([&](int connection, const std::string&) { say(connection, answer); });
  const auto failureOf = [](const std::string& url) {
    const auto request = WebRequest::get(url);
    finish(*request);
    return request->error();
  };
  // The server's own wording, such as "No such file 500", is dropped for the standard phrase of
  // the code; 599 has none and gets the name of its class. The last three break off early, are not
  // HTTP, or send nothing.
  const std::pair<std::string, const char*> answers[] = {
      {answered("gone", "404 No such file 500"), "404 Not Found"},
      {answered("", "503 x"), "503 Service Unavailable"},
      {answered("", "599 x"), "599 Server Error"},
      {"HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\ncut", "Failed to receive data"},
      {"not what was asked for\r\n\r\n", "Failed to receive data"},
      {"", "Failed to receive data"},
  };
  for (const auto& [text, error] : answers) {
    answer = text;
    EXPECT_EQ(failureOf(server.url), error);
  }
  // Nothing is expected to listen on port 1, and names under .invalid are reserved never to
  // resolve. A file url must fail even where the file exists.
  EXPECT_EQ(failureOf("http://127.0.0.1:1/"), "couldn't connect to host");
  EXPECT_EQ(failureOf("http://nowhere.invalid/"), "could not resolve host");
  EXPECT_EQ(failureOf("file:///etc/passwd"), "Failed to receive data");
}

TEST_F(Web, ProgressMovesWhileBytesDoAndSilenceEndsTheTransfer) {
  WebRequest::setPatience(1);
  // Counts the parts the client has seen. The server waits for it before sending more, so that
  // parts cannot run together and progress stops at exactly 0.25, 0.5 and 0.75.
  std::atomic<int> parts = 0;
  const LocalServer server([&](int connection, const std::string&) {
    say(connection, "HTTP/1.1 200 OK\r\nContent-Length: 4000\r\n\r\n");
    for (int part = 1; part <= 3; ++part) {
      say(connection, std::string(1000, 'x'));
      while (parts < part) std::this_thread::yield();
    }
    char none;
    recv(connection, &none, 1, 0);  // silence until the client has had enough
  });
  const auto request = WebRequest::get(server.url);
  for (int part = 1; part <= 3; ++part) {
    while (request->progress() < 0.25f * static_cast<float>(part)) WebRequest::step(10);
    EXPECT_FLOAT_EQ(request->progress(), 0.25f * static_cast<float>(part));
    parts = part;
  }
  // At three quarters the request is still open; it is the silence after that which ends it, once
  // the patience set above runs out.
  EXPECT_FALSE(request->done());
  finish(*request);
  EXPECT_EQ(request->error(), "Requesting client timed out");
}

TEST_F(Web, DroppingARequestEndsItAndForgettingDoesNot) {
  std::atomic<int> closed = 0;
  const LocalServer server([&](int connection, const std::string& request) {
    if (request.starts_with("POST")) return say(connection, answered(""));
    char none;
    // A result of 0 means that the client closed its end, which is how the server notices the
    // dropped request.
    if (recv(connection, &none, 1, 0) == 0) ++closed;
  });
  auto request = WebRequest::get(server.url);
  for (int i = 0; i < 10; ++i) WebRequest::step(5);
  // Letting go of the last reference cancels the transfer, whereas forget() below keeps it going
  // with no owner until it is finished.
  request = nullptr;
  EXPECT_EQ(WebRequest::open(), 0);
  while (closed == 0) std::this_thread::yield();
  WebRequest::forget(WebRequest::post(server.url, "report"));
  EXPECT_EQ(WebRequest::open(), 1);
  for (int i = 0; i < 500 && WebRequest::open(); ++i) WebRequest::step(20);
  EXPECT_EQ(WebRequest::open(), 0);
  request = WebRequest::get(server.url);
  StaticValue::resetAll();  // a request may outlive the run
}

}  // namespace
}  // namespace engine
