#pragma once
#include <functional>
#include <string>

#include "engine/Routine.h"
#include "engine/Web.h"

#include "protocol/IWebResponse.h"
#include "protocol/Scripts.h"

namespace tessarine {

// One exchange with the game server, with its attempts. It ends with one of the callbacks, or with none
// when nobody waits for the answer any more.
struct WWWAgent {
  static constexpr float TIMEOUT = 25.0f;  // seconds without progress

  Script::Read read;
  int retryCount;  // attempts left
  std::function<bool()> isWanted;
  SuccessCallback successCallback;
  ErrorCallback errorCallback;
  std::function<bool(const std::string&)> takeUnreadable;  // an answer; false: it counts as an error

  static engine::Routine Request(WWWAgent agent, std::string url, engine::WebRequest::Form form);

 private:
  std::string handle(const std::string& url, const std::string& text) const;  // an error text, or empty
};

}  // namespace tessarine
