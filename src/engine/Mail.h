#pragma once
#include <functional>
#include <memory>
#include <string>

namespace engine {

// One letter on its way to a mail server, polled. Dropping it ends the exchange.
class Mail {
 public:
  struct Server {
    std::string host;
    int port = 587;
    std::string user, password;  // of the account that sends
  };
  struct Letter {
    std::string sender, senderName, recipient, subject, text;  // UTF-8
  };
  // Over a safe line or not at all: nobody else learns the password, nor reads the letter.
  static std::unique_ptr<Mail> send(const Server& server, const Letter& letter);
  virtual ~Mail() = default;

  virtual bool done() const = 0;
  virtual const std::string& error() const = 0;  // empty = none; without any number of the server
  virtual int progress() const = 0;              // grows while anything moves

  // Tests put a scripted transport here; none = the real one.
  using Transport = std::function<std::unique_ptr<Mail>(const Server&, const Letter&)>;
  static void setTransport(Transport transport);
  static std::unique_ptr<Mail> begin(const Server& server, const Letter& letter);  // the real one
};

}  // namespace engine
