/*
 * Runs one exchange as a coroutine: it sends the request, waits frame by frame, and tries again
 * after a stall or a failed connection. An answer that arrives goes to handle, which reads it and
 * lets it call the callbacks. Any other ending falls through to the single errorCallback at the
 * bottom, except when the asker has lost interest, which ends the routine silently.
 */
#include "protocol/WWWAgent.h"

#include "engine/Clock.h"

#include "foundation/Debug.h"
#include "protocol/PacketText.h"
#include "protocol/ProcQuery.h"
#include "rewards/AnalyticsManager.h"

namespace tessarine {

using engine::WebRequest;

namespace {

// Only where the connection was never made is it worth another attempt.
bool mayTryAgain(const std::string& error) {
  return error.find("Resolving host timed out") != std::string::npos ||
         error.find("connect") != std::string::npos;
}

// An empty form makes a GET, any other a POST. Both a null request and an exception come back as
// null with the reason in error.
std::unique_ptr<WebRequest> start(const std::string& url, const WebRequest::Form& form, std::string& error) {
  try {
    auto www = form.empty() ? WebRequest::get(url, ProcQuery::s_CorsHeader())
                            : WebRequest::post(url, form, ProcQuery::s_CorsHeader());
    if (www) return www;
    error = "the request could not be made";
  } catch (const std::exception& failure) {
    error = failure.what();
  }
  Debug::LogError("WWWAgent.Request():: " + error);
  return nullptr;
}

}  // namespace

// The parameters are taken by value so that they live in the coroutine's frame; references could
// dangle after the first wait.
engine::Routine WWWAgent::Request(WWWAgent agent, std::string url, WebRequest::Form form) {
  std::string errorMessage;
  float delay = 0;
  Debug::Log(fmt::format("[PACKET_SEND] WWWAgent.Request():: Request.(url={}, retry count={})", url,
                         agent.retryCount));
  for (const auto& [name, value] : form) {
    Debug::Log(fmt::format("[PACKET_SEND] WWWAgent.Request():: param:{}={}", name, packetLog(value)));
  }
  while (agent.retryCount > 0) {
    auto www = start(url, form, errorMessage);
    // A request that cannot be made ends the loop without using up an attempt.
    if (!www) break;
    --agent.retryCount;
    float progress = 0;
    delay = 0;
    // The delay counts seconds since the last progress, not since the start: a transfer that moves
    // after 24 seconds gets a fresh 25. A slow one may thus run far longer than TIMEOUT.
    while (!www->done() && www->error().empty() && delay < TIMEOUT) {
      if (www->progress() > progress) {
        progress = www->progress();
        delay = 0;
      }
      delay += engine::Clock::delta();
      co_await engine::nextFrame();
      // Asked after every wait and before the outcome is looked at, so an answer that comes too
      // late is dropped with no callback.
      if (!agent.isWanted()) co_return;
    }
    const bool arrived = www->done() && www->error().empty();
    if (arrived) {
      errorMessage = agent.handle(url, www->bytes());
      if (errorMessage.empty()) co_return;
      // An answer that arrived but could not be used is not requested again.
      break;
    }
    // Neither done nor failed means that the delay ran out. This case goes round again while
    // attempts are left.
    if (www->error().empty()) {
      Debug::LogError(fmt::format(
          "WWWAgent.Request():: client side timed out.(remaining retry count={}, timeout={}, delay={})",
          agent.retryCount, TIMEOUT, delay));
      errorMessage = "Requesting client timed out";
    } else if (mayTryAgain(errorMessage = www->error())) {
      Debug::LogError(
          fmt::format("WWWAgent.Request():: Resolving host timed out. Failed.(remaining retry count={}, "
                      "error={}, url={})",
                      agent.retryCount, errorMessage, url));
    } else {
      Debug::LogError(fmt::format("WWWAgent.Request():: Etc Failed.(error={}, url={})", errorMessage, url));
      break;
    }
  }
  Debug::LogError(
      fmt::format("WWWAgent.Request():: Request finally failed to retry or timed out.(remaining retry "
                  "count={},timeout={},delay={})",
                  agent.retryCount, TIMEOUT, delay));
  agent.errorCallback(errorMessage);
}

std::string WWWAgent::handle(const std::string& url, const std::string& text) const {
  if (*Debug::showDebugMessages) {
    Debug::Log(fmt::format("[PACKET_RECV] WWWAgent.Request():: Response Succeed.(url={}, text={})", url,
                           unescaped(packetLog(text))));
  }
  try {
    const std::unique_ptr<IWebResponse> answer = read(text);
    if (answer) {
      // This runs inside the try, so an exception thrown by a callback is treated like an
      // unreadable answer.
      answer->OnResponse(successCallback, errorCallback);
      return {};
    }
    Debug::LogError("WWWAgent.OnResponse():: JsonReader Failed");
    AnalyticsManager::Instance().SendString("JsonReader Failed");
    return "JsonReader Failed";
  } catch (const std::exception& failure) {
    Debug::LogError(fmt::format("WWWAgent.OnResponse():: JsonReader Exception.({})", failure.what()));
    AnalyticsManager::Instance().SendString(failure.what());
    // The raw text gets a last chance here; if it is taken, the empty result ends the request as a
    // success.
    return takeUnreadable(text) ? "" : failure.what();
  }
}

}  // namespace tessarine
