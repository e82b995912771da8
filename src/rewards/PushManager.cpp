/*
 * Ties the push service to the game. Init() registers for notifications and asks for the device's
 * ids; notifications that carry a reward link go through FreeCoin() to ProcReward, which queues
 * and claims them. Outgoing notifications are addressed to this same device and scheduled at the
 * service.
 */
#include "rewards/PushManager.h"

#include "engine/Class.h"
#include "engine/Clock.h"
#include "engine/Json.h"

#include "foundation/Config.h"
#include "foundation/DataManager.h"
#include "foundation/Debug.h"
#include "foundation/Deployment.h"
#include "rewards/ProcReward.h"
#include "rewards/PushSdk.h"

namespace tessarine {

void PushManager::Init() {
  auto& sdk = PushSdk::current();
  sdk.start(Deployment::text("push.app"),
            {this, [this](const PushNotification& notification) { FreeCoin(false, notification); }},
            {this, [this](const PushNotification& notification) { FreeCoin(true, notification); }});
  sdk.showInFocus(false);
  sdk.ids({this, [](const PushSdk::Ids& ids) {
             Debug::Log("PushID = " + ids.userId);
             // PushID is set only when the service answers, so it can't be counted on right after
             // Init().
             DataManager::Instance().PushID = ids.userId;
           }});
  if (Config::Inside_Server()) sdk.tag("QA_USER", "true");
}

bool PushManager::GetNotificationState() const {
  return PushSdk::current().subscribed();
}

void PushManager::SetNotification(bool on) {
  PushSdk::current().subscribe(on);
  Debug::Log(std::string("Message Service : ") + (on ? "True" : "False"));
}

// One that came while the game was away counts only once the player has opened it.
void PushManager::FreeCoin(bool opened, const PushNotification& notification) {
  // One that arrives while the game is in front counts at once, without being opened.
  if (!opened && !notification.appInFocus) return;
  const auto type = notification.data.find("Type"), token = notification.data.find("LinkToken");
  // Both keys are needed; a notification without a reward link is dropped silently.
  if (type == notification.data.end() || token == notification.data.end()) return;
  ProcReward::ReceiveEvent(type->second, token->second, std::nullopt);
}

void PushManager::SendNotification(const std::string& text, float delay) {
  PushSdk::current().ids(
      {this, [=](const PushSdk::Ids& ids) {
         // The ids are asked for anew each time, and without a push token nothing is posted.
         if (ids.pushToken.empty()) return Debug::Log("ERROR: Device is not registered.");
         Debug::Log("userId : " + ids.userId);
         // The service gets a point in time, not a delay: at 12:00:00 UTC a delay of 90 makes it
         // 12:01:30.
         const std::string time =
             engine::Clock::text("yyyy-MM-dd HH:mm:ss", engine::Clock::utcNow() + delay, false);
         const engine::Json notification =
             engine::Json::object({{"contents", engine::Json::object({{"en", text}})},
                                   {"include_player_ids", engine::Json::array({ids.userId})},
                                   {"send_after", time}});
         // Success or failure is only logged; the caller of SendNotification() learns neither.
         PushSdk::current().post(notification.write(), [delay](bool done, const std::string& answer) {
           Debug::Log(
               done ? fmt::format("Notification posted successful!Delayed by about {} secounds", delay) +
                          answer
                    : "Notification failed to post:\n" + answer);
         });
       }});
}

static const engine::Class<PushManager> declared("PushManager");

}  // namespace tessarine
