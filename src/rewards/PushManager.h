#pragma once
#include <string>

#include "foundation/MonoSingleton.h"

namespace tessarine {

struct PushNotification;

// In front of the push service: the device's push id, the subscription, and rewards that arrive with
// notifications.
class PushManager : public MonoSingleton<PushManager> {
 public:
  void Init() override;
  bool GetNotificationState() const;
  void SetNotification(bool on);
  void Set30Notification() {}  // reminders are the service's own business now
  void SetDailyNotification() {}
  void SendNotification(const std::string& text, float delay);

 private:
  void FreeCoin(bool opened, const PushNotification& notification);
};

}  // namespace tessarine
