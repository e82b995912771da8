/*
 * Turns calls into JSON commands for the phone's side and hands the events that come back to
 * registered handlers. Each handler serves one event and its slot is then emptied, so handlers
 * have to be registered anew before the next purchase.
 */
#include "store/ProciOSPurchase.h"

#include "engine/Json.h"

#include "foundation/Debug.h"
#include "foundation/Def.h"

namespace tessarine {
namespace {

void send(const char* command, engine::Json::Members about = {}) {
  // The command's name is put in front of whatever members the caller gave.
  about.insert(about.begin(), {"cmd", command});
  Def::lumeridgePluginSend(engine::Json::object(std::move(about)).write());
}

// The slot is empty afterwards, also when the handler has filled it anew.
template <class Handler, class... A>
void tell(const char* event, Handler& handler, const A&... about) {
  // An event without a handler is logged and dropped; it is not kept for a handler registered
  // later.
  if (!handler) return Debug::Log(std::string(event) + " = null");
  handler(about...);
  handler = {};
  Debug::Log(event);
}

}  // namespace

void ProciOSPurchase::Init() {
  send("purchase_init");
}

bool ProciOSPurchase::Purchase(const std::string& item) {
  // All three slots must be filled or no command is sent. After EventPurchasing has emptied its
  // slot, for instance, another Purchase just logs until that handler is registered again.
  if (callback_receipt && callback_failed && callback_purchasing) {
    send("purchase_item", {{"item", item}});
  } else {
    Debug::Log("Please RegistCallbacks");
  }
  return false;
}

bool ProciOSPurchase::Finish(const std::string& pid) {
  send("purchase_finish", {{"pid", pid}});
  return true;
}
void ProciOSPurchase::SetLog(bool is_display) {
  send(is_display ? "purchase_log_on" : "purchase_log_off");
}
void ProciOSPurchase::SetAutoFinish(bool is_auto) {
  send(is_auto ? "purchase_auto_finish_on" : "purchase_auto_finish_off");
}

void ProciOSPurchase::EventReceipt(const std::string& receipt, const std::string& tid,
                                   const std::string& pid) {
  tell("EventReceipt", *callback_receipt, receipt, tid, pid);
}
void ProciOSPurchase::EventFailed(const std::string& pid, const std::string& code,
                                  const std::string& reason) {
  tell("EventFailed", *callback_failed, pid, code, reason);
}
void ProciOSPurchase::EventPurchasing() {
  tell("EventPurchasing", *callback_purchasing);
}

}  // namespace tessarine
