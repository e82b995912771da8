#pragma once

#include <deque>
#include <optional>

#include "Game.h"
#include "Mail.h"
#include "Rooms.h"

// Switches for tests and for play with mishaps, turned by POST /control.php; a player's own server has none.
class Control {
 public:
  Control(Game& game, const Mailbox& mailbox, Rooms& rooms) : game_(game), mailbox_(mailbox), rooms_(rooms) {}

  Json order(const Json& order, std::int64_t now);  // answers what it did
  std::int64_t now(const Request& request) const;
  void note(const Request& request, std::int64_t now);

  // A fault takes the place of an answer, or befalls it on its way back.
  std::optional<Reply> instead(const std::string& script);
  std::optional<Reply> insteadOfFile(const std::string& path);  // for faults that name it, or the package
  void befall(const Request& request, const std::string& script, Reply& reply);
  std::string faultOfMail();  // the kind of one that names "mail"; empty = none

  Net* net = nullptr;  // carries the live events

 private:
  struct Fault {
    std::string script, kind;
    Json value;
  };
  Fault take(const std::string& script, bool onTheWay);  // one without a kind: none
  Json billing(const std::string& value);
  static Reply replyOf(const Fault& fault);
  Account& account(const Json& order);
  Dealer& dealer(const Json& order);  // of the machine it names, else of the open one

  Game& game_;
  const Mailbox& mailbox_;
  Rooms& rooms_;
  std::deque<Fault> faults_;
  double rate_ = 0;
  std::int64_t clockOffset_ = 0;
  std::deque<Json> requests_;
};
