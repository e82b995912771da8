#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "Authority.h"
#include "Mail.h"

struct Request {
  std::string method, path, query, body;
  std::int64_t gameTime = 0;  // seconds since 1970 as the caller counts them, 0 when it does not say
};

struct Reply {
  unsigned status = 200;
  std::string type = "application/json", body;
  double delay = 0;  // seconds before it is sent
  enum { Send, Silence, Cut } way = Send;
  std::function<void()> sent;  // runs when all of it has left, to somebody who still waited for it
};

// The listeners on 127.0.0.1 and their one thread: HTTP for scripts and files, secure WebSocket for live
// events, and mail.
class Net {
 public:
  struct Handlers {
    std::function<Reply(const Request&)> request;
    std::function<void(int client, const std::string& text)> text;
    std::function<void(int client)> closed;
    std::function<MailTalk()> mail;  // somebody wants to send a letter
  };
  Net(std::uint16_t port, std::uint16_t socketPort, const Authority& authority, Handlers handlers);
  ~Net();

  std::uint16_t port() const;
  std::uint16_t socketPort() const;
  std::uint16_t mailPort() const;
  void send(int client, const std::string& text);  // client 0: everybody
  int liveClients() const;
  void cut();  // everybody's live connection breaks
  void every(double seconds, std::function<void()> action);
  void run();  // until the program is asked to end

 private:
  struct Loop;
  std::unique_ptr<Loop> loop_;
};
