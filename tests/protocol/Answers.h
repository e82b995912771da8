#pragma once
#include <string>

#include "Game.h"
#include "protocol/IWebResponse.h"

namespace tessarine {

// Hands an answer to its message: "ok", an error key, or "" when the message calls nobody.
template <class Web>
std::string respond(const std::string& json, typename Web::Response* read = nullptr) {
  typename Web::Response answer;
  engine::readJson(json, answer);
  std::string outcome;
  const auto hear = [&](const std::string& what) { outcome += outcome.empty() ? what : " and " + what; };
  answer.OnResponse(SuccessCallback([&](IWebResponse&) { hear("ok"); }), ErrorCallback(hear));
  if (read) *read = answer;
  return outcome;
}

}  // namespace tessarine
