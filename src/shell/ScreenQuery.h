#pragma once
#include <string>

#include "engine/Value.h"

namespace tessarine {

struct IWebResponse;

// One container query that a screen waits for.
class ScreenQuery {
 public:
  enum State { Waiting, Answered, Failed };

  explicit ScreenQuery(std::string script) : script_(std::move(script)) {}
  void send(engine::Arguments arguments = {});
  State poll();  // once a frame; an answer with an error code has failed too
  const std::string& script() const { return script_; }
  bool answered() const { return answered_ && *answered_; }

 private:
  std::string script_;
  std::shared_ptr<bool> answered_;  // shared with the answer's callback, which may come after this
};

}  // namespace tessarine
