#pragma once
#include <functional>
#include <memory>

#include "engine/Json.h"
#include "engine/Mail.h"
#include "engine/Web.h"

// The line to the servers on the game's clock: one transfer after the other, each with its answer in the next
// frame however long it took, so that a seed plays the same evening again. A server that is told the game's
// time answers 202 where it would be silent, or late: then the body holds the seconds.
std::unique_ptr<engine::WebRequest> sendInTime(const engine::WebRequest::Order& order);

// The same for a letter. Who says nothing for three seconds is silent for good: then the game's time goes on.
std::unique_ptr<engine::Mail> mailInTime(const engine::Mail::Server& server,
                                         const engine::Mail::Letter& letter);

// And for live sockets: the rooms at their other end go on with the game, and whatever was said has arrived
// on both sides before the next frame. Who says nothing for a second is silent for good.
class LiveLine {
 public:
  using Ask = std::function<engine::Json(const engine::Json& order)>;  // of the server's control script
  explicit LiveLine(Ask ask) : ask_(std::move(ask)) {}
  void lead(double seconds);

 private:
  Ask ask_;
  double passed_ = 0;            // that the rooms don't know of yet
  int sent_ = 0, received_ = 0;  // texts, when both sides were last at rest
};
