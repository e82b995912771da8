/*
 * Takes text messages from the phone side and hands each to the part of the game that deals with
 * it: links, start values and purchase states. Messages in JSON are read inside engine::guarded,
 * because a malformed text can throw. The record at the end of the code ties the message names to
 * the methods.
 */
#include "rewards/LumeridgePlugin.h"

#include "engine/Class.h"
#include "engine/Json.h"
#include "engine/Log.h"

#include "foundation/Debug.h"
#include "foundation/ProcUtil.h"
#include "foundation/info_game.h"
#include "protocol/ProcGameNetwork.h"
#include "rewards/ProcDeepLink.h"
#include "rewards/ProcReward.h"
#include "store/ProciOSPurchase.h"

namespace tessarine {

using engine::Json;

void LumeridgePlugin::started() {
  // Other kinds of log entries are passed over. The number that comes back is kept, since
  // destroyed() needs it to end the subscription.
  log_ = engine::Log::subscribe([](const std::string& text, const std::string& stack, engine::LogKind kind) {
    if (kind == engine::LogKind::Error) ProcUtil::ClientLog(text, stack);
  });
}
void LumeridgePlugin::destroyed() {
  engine::Log::unsubscribe(log_);
}

void LumeridgePlugin::UniLink(const std::string& query) {
  Debug::Log("Unilink - " + query);
  if (!query.empty()) ProcDeepLink::Unilink(query);
}

void LumeridgePlugin::RealLink(const std::string& json) {
  Debug::Log("RealLink - " + json);
  engine::guarded("RealLink", [&] {
    const Json link = Json::parse(json);
    if (link.size() != 2 && link.size() != 3) return;
    // A missing third entry and a null one both mean no sequence: ["a","b"] and ["a","b",null]
    // give nullopt, ["a","b","3"] gives "3".
    ProcReward::ReceiveEvent(
        link.at(0).asText(), link.at(1).asText(),
        link.size() == 3 && !link.at(2).isNull() ? std::optional(link.at(2).asText()) : std::nullopt);
  });
}

void LumeridgePlugin::GetUrlArgument(const std::string& link) {
  Debug::Log("GetUrlArgument - " + link);
  ProcGameNetwork::QryLinkReward(link);
}

void LumeridgePlugin::SetAppStartTime(const std::string& time) {
  info_game::start_time = time;
}
void LumeridgePlugin::is_full(int on) {
  info_game::is_full = on == 1;
}

void LumeridgePlugin::Command(const std::string& json) {
  engine::guarded("Command", [&] {
    const Json command = Json::parse(json);
    // Keys are read only in the branch that uses them, so a "failed" message needs no receipt and
    // a "purchasing" one no product.
    const auto text = [&](const char* key) { return command.at(key).asText(); };
    const std::string what = text("cmd");
    if (what == "log") return Debug::Log("purchase log - " + text("log"));
    if (what != "purchase") return;
    const std::string state = text("state");
    if (state == "success") ProciOSPurchase::EventReceipt(text("receipt"), text("tid"), text("pid"));
    if (state == "purchasing") ProciOSPurchase::EventPurchasing();
    if (state == "failed") ProciOSPurchase::EventFailed(text("pid"), text("code"), text("reason"));
  });
}

// Runs when the program's static objects are built. A new message needs a line here besides its
// method, and the quoted name is what the sender has to use.
static const engine::Class<LumeridgePlugin> declared("LumeridgePlugin", [](auto& c) {
  c.method("UniLink", &LumeridgePlugin::UniLink);
  c.method("UniLink2", &LumeridgePlugin::UniLink2);
  c.method("RealLink", &LumeridgePlugin::RealLink);
  c.method("GetUrlArgument", &LumeridgePlugin::GetUrlArgument);
  c.method("SetAppStartTime", &LumeridgePlugin::SetAppStartTime);
  c.method("is_full", &LumeridgePlugin::is_full);
  c.method("Command", &LumeridgePlugin::Command);
});

}  // namespace tessarine
